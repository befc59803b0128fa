import { expect, test } from 'vitest'
import { Navigation, startNavigation } from '../../base/app/routes/navigation'
import { currentStack } from '../../base/app/routes/routeTree'
import { setCategories } from '../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../base/app/stores/contentStore'
import { openProgram } from './openProgram'

test('each programme opens a page of its own, even above the page of another one', () => {
  startNavigation('Home')
  setCategories('Channels', [{ items: [{ _id: 'one' }] }])
  const epg = ['early', 'late'].map((i, hour) => ({ i, s: hour * 3600, e: (hour + 1) * 3600 }))
  openProgram({ i: 'one', epg }, 0)
  Navigation.push('Movie', { contentId: 'm1' })
  openProgram({ i: 'one', epg }, 1)
  openProgram({ i: 'gone', epg }, 0)
  expect(contentStore.getState().channelNav.program).toBe(epg[1])
  const { routes } = currentStack(Navigation.getState()!)
  expect(routes.map(({ name }) => name)).toEqual(['Program', 'Movie', 'Program'])
})
