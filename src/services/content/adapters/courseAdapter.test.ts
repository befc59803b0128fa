import { beforeEach, expect, test, vi } from 'vitest'
import type { ItemWithLatestEntry } from '../../../base/app/items/adapterTypes'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation } from '../../../base/app/routes/navigation'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { PlaybackQueue } from '../playback/PlaybackQueue'
import { files, stubStorage } from '../storage.fixture'
import type { CourseAdapter } from './courseAdapter'
import { registerAdapters } from './registerAdapters'

registerAdapters()
const courses = getContentAdapter('Courses') as CourseAdapter
const lessons = [{ _id: 'l1' }, { _id: 'l2' }, { _id: 'l3' }]
const course = { _id: 'co', _contentType: 'Courses', lessons } as ContentItem

const opened: unknown[] = []
beforeEach(() => {
  stubStorage()
  contentStore.getState().reset()
  opened.length = 0
  for (const step of ['navigate', 'push'] as const)
    vi.spyOn(Navigation, step).mockImplementation((...to: unknown[]) => void opened.push(to.filter(Boolean)))
})

const playing = () => {
  const { subItem, subItemIndex, queue } = contentStore.getState().courseNav
  return [subItem?._id, subItemIndex, (queue as PlaybackQueue | undefined)?.current()?.id]
}

test('a lesson plays with a queue of all lessons, from a tile, a grid and the whole course', () => {
  courses.play(course, { index: 2, startType: 'continue' })
  expect([playing(), opened.pop()]).toEqual([
    ['l3', 2, 'l3'],
    ['Course_Player', { startType: 'continue' }],
  ])
  courses.onGridItemPress(course, 1, 'Course')
  expect([playing(), opened.pop()]).toEqual([['l2', 1, 'l2'], ['Course_Player']])
  courses.playSubItem(undefined, 9)
  expect(opened).toEqual([])
  courses.play(course, { index: 3 })
  expect(opened.pop()).toEqual(['Course', { contentId: 'co' }])
  courses.onGridItemPress(course, 1, 'Courses')
  expect([playing(), opened.pop()]).toEqual([['l1', 0, 'l1'], ['Course_Player']])
})

test.each([
  ['l2', 'player', 'Course_Player', undefined],
  ['l2', 'details', 'Course', { contentId: 'co', episodeId: 'l2' }],
  ['gone', 'player', 'Course', { contentId: 'co' }],
] as const)('the newest lesson "%s" (%s) opens %s', async (_id, target, ...to) => {
  files.set('courses/details/co_details.json', course)
  await courses.navigateToLatest({ ...course, _latest: { _id } } as ItemWithLatestEntry, target)
  expect(opened).toEqual([to.filter(Boolean)])
})

test('a game opens with the other games of its grid, and alone from a tile', () => {
  const games = getContentAdapter('Games')
  const items = ['g1', 'g2'].map(_id => ({ _id, _contentType: 'Games' }) as ContentItem)
  setCategories(games.type, [{ items }] as never)
  games.onGridItemPress(items[1]!, 1, 'Games')
  expect(games.getNavState()).toMatchObject({ item: items[1], itemIndex: 1, itemList: items })
  games.navigateToDetails(items[0]!)
  expect(games.getNavState()).toMatchObject({ item: items[0], itemIndex: 0, itemList: [] })
  expect(opened).toEqual([['Game_Webview'], ['Game_Webview']])
})
