import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { Navigation, startNavigation } from '../../../base/app/routes/navigation'
import { contentStore } from '../../../base/app/stores/contentStore'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { resumeSeries } from './resume'

const fetchContentData = vi.hoisted(() => vi.fn())
vi.mock('../../../services/details/fetchContentData', () => ({ fetchContentData }))

beforeAll(registerAdapters)
beforeEach(() => {
  contentStore.getState().setNavigationState('Series', { item: { _id: 'earlier' }, subItem: { _id: 'old' } })
  return startNavigation('Home')
})

const series = { _id: 's', _contentType: 'Series', seasons: [{ episodes: [{ _id: 'new' }] }, { episodes: [] }] }

test.each([
  ['a series outside all categories plays', series, '', 'Series_Player', 'new'],
  ["a series that can't be loaded opens its page", undefined, '', 'Seasons', 'old'],
  ['a response after the player was closed changes nothing', undefined, 'Home', 'Home', 'old'],
  ["a late response doesn't change the player of another series", series, 'Series_Player', 'Series_Player', 'old'],
])('%s', async (_, details, leavesFor, route, episode) => {
  fetchContentData.mockResolvedValue(details)
  Navigation.push('Series_Player')
  const resuming = resumeSeries('s')
  if (leavesFor) Navigation.goBack()
  if (leavesFor === 'Series_Player') Navigation.push(leavesFor)
  await resuming
  expect([Navigation.getCurrentRoute()?.name, contentStore.getState().seriesNav.subItem?._id]).toEqual([route, episode])
})
