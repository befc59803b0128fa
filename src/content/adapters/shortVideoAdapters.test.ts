import { beforeEach, expect, test, vi } from 'vitest'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { Navigation } from '../../app/routes/navigation'
import { authStore } from '../../app/stores/authStore'
import { contentStore } from '../../app/stores/contentStore'
import type { FullProfile } from '../../app/stores/profileStore'
import type { ContentItem } from '../../schemas/contentItem'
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

test("a short opens with the list that it stands in, and plays with its details' list", () => {
  shorts.setHydratedBundles({ categories: [{ items: [short('a')] }, { items: [short('b'), short('c')] }] })
  shorts.navigateToDetails(short('c'))
  const place = () => {
    const { item, categoryIndex, itemIndex, itemList } = contentStore.getState().shortNav
    return [item?._id, categoryIndex, itemIndex, itemList.length]
  }
  expect(place()).toEqual(['c', 1, 1, 2])
  shorts.onGridItemPress(short('b'), 0, 'Shorts')
  expect(place()).toEqual(['b', 1, 0, 2])
  shorts.play(short('b'), { startType: 'continue' })
  shorts.navigateToDetails(short('gone'))
  expect(place()).toEqual(['gone', -1, -1, 0])
  expect(opened).toEqual([
    ['Short', { contentId: 'c' }],
    ['Short_Player'],
    ['Short_Player', { startType: 'continue' }],
    ['Short', { contentId: 'gone' }],
  ])
})

test('no short that the profile may not see comes next, also where one is played at once', () => {
  const ended = { schedules: [{ iso3: 'NLD', start: '', end: '1' }] }
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  const hidden = { ...short('b'), releaseschedules: ended } as ContentItem
  shorts.setHydratedBundles({ categories: [{ items: [short('a'), hidden, short('c')] }] })
  const listed = () => contentStore.getState().shortNav.itemList.map(({ _id }) => _id)
  shorts.play(short('a'))
  expect([listed(), contentStore.getState().shortNav.itemIndex]).toEqual([['a', 'c'], 0])
  // The parental code has opened it.
  shorts.navigateToDetails(hidden)
  expect(listed()).toEqual(['a', 'b', 'c'])
})

test('a pressed reel begins a feed, whatever its rail says; one that is played stands alone', () => {
  const reel = { _id: 'r', _contentType: 'Verticals' } as ContentItem
  const mode = () => contentStore.getState().verticalsNav.playMode
  reels.getDetailsScreen(reel, { content: { play_directly: true } })
  expect(mode()).toBe('feed')
  reels.play(reel)
  expect(mode()).toBe('single')
  expect(opened).toEqual([['Vertical_Player'], ['Vertical_Player']])
})

test('a grid of reels shows one kind at a time', () => {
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

test('of a reel each episode keeps its place, the one seen last at the end', () => {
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
