import { expect, test } from 'vitest'
import { Navigation, startNavigation } from '../../app/routes/navigation'
import { currentStack } from '../../app/routes/routeTree'
import { contentStore } from '../../app/stores/contentStore'
import type { ContentItem } from '../../schemas/contentItem'
import { openProgram } from './openProgram'

test('each programme gets a page of its own, also above that of another', () => {
  startNavigation('Home')
  const channels = [{ _id: 'one', _contentType: 'Channels' } as ContentItem]
  const epg = ['early', 'late'].map((i, hour) => ({ i, s: hour * 3600, e: (hour + 1) * 3600 }))
  openProgram(channels, { i: 'one', epg }, 0)
  Navigation.push('Movie', { contentId: 'm1' })
  openProgram(channels, { i: 'one', epg }, 1)
  openProgram(channels, { i: 'gone', epg }, 0)
  expect(contentStore.getState().channelNav.program).toBe(epg[1])
  const { routes } = currentStack(Navigation.getState()!)
  expect(routes.map(({ name }) => name)).toEqual(['Program', 'Movie', 'Program'])
})
