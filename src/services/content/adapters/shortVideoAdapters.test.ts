import { beforeEach, expect, test, vi } from 'vitest'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation } from '../../../base/app/routes/navigation'
import { authStore } from '../../../base/app/stores/authStore'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../../base/app/stores/contentStore'
import type { FullProfile } from '../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { registerAdapters } from './registerAdapters'

registerAdapters()
const shorts = getContentAdapter('Short_Player')
const reels = getContentAdapter('Vertical')

const opened: unknown[] = []
beforeEach(() => {
  contentStore.getState().reset()
  opened.length = 0
  for (const step of ['navigate', 'push'] as const)
    vi.spyOn(Navigation, step).mockImplementation((...to: unknown[]) => void opened.push(to.filter(Boolean)))
})

const short = (_id: string) => ({ _id, _contentType: 'Shorts', name: _id }) as ContentItem

test('a short opens and plays with the other shorts of its category', () => {
  setCategories(shorts.type, [{ items: [short('a')] }, { items: [short('b'), short('c')] }])
  shorts.navigateToDetails(short('c'))
  const navState = () => {
    const { item, categoryIndex, itemIndex, itemList } = contentStore.getState().shortNav
    return [item?._id, categoryIndex, itemIndex, itemList.length]
  }
  expect(navState()).toEqual(['c', 1, 1, 2])
  shorts.onGridItemPress(short('b'), 0, 'Shorts')
  expect(navState()).toEqual(['b', 1, 0, 2])
  shorts.play(short('b'), { startType: 'continue' })
  shorts.navigateToDetails(short('gone'))
  expect(navState()).toEqual(['gone', -1, -1, 0])
  expect(opened).toEqual([
    ['Short', { contentId: 'c' }],
    ['Short_Player'],
    ['Short_Player', { startType: 'continue' }],
    ['Short', { contentId: 'gone' }],
  ])
})

test('shorts that the profile may not see are left out of the list, also when a short plays directly', () => {
  const ended = { schedules: [{ iso3: 'NLD', start: '', end: '1' }] }
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  const hidden = { ...short('b'), releaseschedules: ended } as ContentItem
  setCategories(shorts.type, [{ items: [short('a'), hidden, short('c')] }])
  const listed = () => contentStore.getState().shortNav.itemList.map(({ _id }) => _id)
  shorts.play(short('a'))
  expect([listed(), contentStore.getState().shortNav.itemIndex]).toEqual([['a', 'c'], 0])
  // The open short stays in the list, even if it is hidden elsewhere.
  shorts.navigateToDetails(hidden)
  expect(listed()).toEqual(['a', 'b', 'c'])
})

test('a press on a reel opens the feed, but play() plays the reel alone', () => {
  const reel = { _id: 'r', _contentType: 'Verticals' } as ContentItem
  const mode = () => contentStore.getState().verticalsNav.playMode
  reels.onItemPress(reel, 'details')
  expect(mode()).toBe('feed')
  reels.play(reel)
  expect(mode()).toBe('single')
  expect(opened).toEqual([['Vertical_Player'], ['Vertical_Player']])
})

test('a grid of reels shows either single reels or series', () => {
  const items = [
    { _id: 'a' },
    { _id: 'b', contentItems: [{}, {}] },
    { _id: 'c', type: 'short', contentItems: [{}, {}] },
    { _id: 'd', type: 'series', contentItems: [{}] },
  ] as ContentItem[]
  const shown = () => reels.filterGridItems(items).map(({ _id }) => _id)
  expect(shown()).toEqual(['a', 'c'])
  contentStore.getState().setVerticalsNav({ browseType: 'series' })
  expect(shown()).toEqual(['b', 'd'])
})

test('the progress of each episode of a reel is stored, the last seen one at the end', () => {
  const newProfile: FullProfile = {}
  const watch = (id: string, childIndex: number, position: number) =>
    reels.handleWatching({
      newProfile,
      data: { _id: 'r', name: 'Reel' },
      isWatching: false,
      duration: 60,
      position,
      props: { verticalsEpisode: { _id: id, childIndex } },
    })
  watch('e1', 1, 10)
  watch('e2', 2, 20)
  watch('e1', 1, 30)
  expect(newProfile.watchings?.verticals).toMatchObject([
    {
      _id: 'r',
      kind: 'children',
      children: [
        { _id: 'e2', childIndex: 2, position: 20 },
        { _id: 'e1', childIndex: 1, position: 30 },
      ],
    },
  ])
})
