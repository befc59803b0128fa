import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { Navigation, startNavigation } from '../../app/routes/navigation'
import { contentStore } from '../../app/stores/contentStore'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { resumeSeries } from './resume'

const fetchContentData = vi.hoisted(() => vi.fn())
vi.mock('../../details/service/fetchContentData', () => ({ fetchContentData }))

beforeAll(registerAdapters)
beforeEach(() => {
  contentStore.getState().setNavigationState('Series', { item: { _id: 'earlier' }, subItem: { _id: 'old' } })
  return startNavigation('Home')
})

const series = { _id: 's', _contentType: 'Series', seasons: [{ episodes: [{ _id: 'new' }] }, { episodes: [] }] }

test.each([
  ['a series that stands in no category plays', series, '', 'Series_Player', 'new'],
  ["one that can't be read leads to its details", undefined, '', 'Seasons', 'old'],
  ['an answer that nobody waited for changes nothing', undefined, 'Home', 'Home', 'old'],
  ['nor does it in the player of the next series', series, 'Series_Player', 'Series_Player', 'old'],
])('%s', async (_, details, leavesFor, route, episode) => {
  fetchContentData.mockResolvedValue(details)
  Navigation.push('Series_Player')
  const resuming = resumeSeries('s')
  if (leavesFor) Navigation.goBack()
  if (leavesFor === 'Series_Player') Navigation.push(leavesFor)
  await resuming
  expect([Navigation.getCurrentRoute()?.name, contentStore.getState().seriesNav.subItem?._id]).toEqual([route, episode])
})
