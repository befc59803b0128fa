import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { mount } from '../../base/app/mount.fixture'
import { deviceStore } from '../../base/app/stores/deviceStore'
import type { Reel, ReelsFeedItem } from './reel'
import { verticalReelsStore } from './reelsStore'
import { useEpisodeResume } from './useEpisodeResume'
import { useVerticalsFeed } from './useVerticalsFeed'

const fetchDetails = vi.hoisted(() => vi.fn())
vi.mock('../../base/app/items/contentAdapters', async actual => ({
  ...(await actual<object>()),
  getContentAdapter: () => ({ fetchDetails }),
}))
vi.mock('../downloads/cachedItems', () => ({ isCached: (id: string) => id === 'e2' }))
vi.mock('../profiles/lists/watchings', () => ({ watchingStatus: () => undefined }))

const contentItems = [1, 2, 3].map(number => ({ _id: `e${number}`, number }))
const series = { _id: 'r', _contentType: 'Verticals', contentItems } as Reel

beforeEach(verticalReelsStore.getState().reset)

let key = ''
let playing: string | undefined

function Cell({ item }: { item: ReelsFeedItem }) {
  key = item.key
  playing = useEpisodeResume({ item, isActive: true }).episode?._id
  return null
}

function Feed() {
  const { items } = useVerticalsFeed(series, 'single')
  return items.map(item => <Cell key={item.key} item={item} />)
}

test.each(['e2', 'e3'])(
  'episode %s keeps playing when the connection is lost, although only the second one is downloaded',
  chosen => {
    fetchDetails.mockReturnValue(new Promise(() => {}))
    deviceStore.setState({ isConnectedToNetwork: true })
    mount(<Feed />)
    act(() => verticalReelsStore.getState().setEpisode(key, chosen))
    const cell = key
    for (const isConnectedToNetwork of [true, false, true]) {
      act(() => deviceStore.setState({ isConnectedToNetwork }))
      expect([playing, key]).toEqual([chosen, cell])
    }
  },
)

const listed = { ...series, contentItems: undefined } as Reel
let item: ReelsFeedItem | undefined

function Bare({ reel = listed }) {
  item = useVerticalsFeed(reel, 'single').items[0]
  return null
}

test('the playing reel stays when the connection is lost, but a feed that starts offline has no reels', () => {
  fetchDetails.mockReturnValue(new Promise(() => {}))
  const reel = { ...series, contentItems: contentItems.slice(0, 1) }
  const unmount = mount(<Bare reel={reel} />)
  const playing = item
  act(() => deviceStore.setState({ isConnectedToNetwork: false }))
  expect(item).toBe(playing)
  expect(item?.episodes).toHaveLength(1)
  unmount()
  mount(<Bare reel={reel} />)
  expect(item).toBeUndefined()
  act(() => deviceStore.setState({ isConnectedToNetwork: true }))
})

test.each([
  ['fails if its details could not be loaded', undefined, true],
  ['fails if its details have no episode', { contentItems: [] }, true],
  ['can play if its details have one', { contentItems: contentItems.slice(1) }, false],
])('a reel without episodes of its own %s', async (_, details, fails) => {
  fetchDetails.mockResolvedValue(details && { ...series, ...details })
  await act(async () => void mount(<Bare />))
  expect(item?.hasFailed).toBe(fails)
})
