import { act, type ComponentProps } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { onSwipeCommit, onSwipeStep } from '../../../services/audio/skip'
import { AudioSwipeTrack } from './AudioSwipeTrack'
import type { NowPlayingSlot } from './nowPlaying'
import type { Pager } from './Pager'
import { BOUNDARY_NEXT } from './swipeWindow'

let pager: ComponentProps<typeof Pager>
vi.mock('./Pager', () => ({
  GLIDE_MS: 200,
  Pager(props: typeof pager) {
    pager = props
    return null
  },
}))
vi.mock('../../../services/audio/skip', () => ({ onSwipeStep: vi.fn(async () => true), onSwipeCommit: vi.fn() }))
let isPaused: boolean
vi.mock('../../../services/audio/transport', () => ({ createPauseCheck: () => () => isPaused }))
beforeEach(() => {
  vi.useFakeTimers()
  isPaused = false
})
afterEach(() => {
  vi.useRealTimers()
  vi.resetAllMocks()
})

/** The first of three songs plays, and another album follows them. */
function renderTrack() {
  const entryIds = ['a', 'b', 'c', BOUNDARY_NEXT]
  const slots = entryIds.map(trackId => ({ _id: 'album', trackId }) as NowPlayingSlot)
  const row = { current: slots[0]!, queueWindow: { slots, entryIds, currentIndex: 0, orderKey: 'album' } }
  const onDrag = vi.fn()
  const unmount = mount(<AudioSwipeTrack slots={row} renderSlot={() => null} onDragStateChange={onDrag} />)
  return { unmount, onDrag }
}

const swipeTo = (index: number) =>
  act(() => {
    pager.onDragStart()
    pager.onDragEnd(index)
  })
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))

test.each([
  ['a song that is refused', 1],
  ['an album that fails to load', 3],
])('the track glides back from %s', async (_, index) => {
  vi.mocked(onSwipeCommit).mockReturnValue(false)
  vi.mocked(onSwipeStep).mockRejectedValue(new Error('offline'))
  const { onDrag } = renderTrack()
  swipeTo(index)
  expect(pager.index).toBe(index)
  await wait(1000)
  expect(pager.index).toBe(0)
  expect(onDrag).toHaveBeenLastCalledWith(false)
})

test('of two quick swipes only the last one starts its song, even if the player closes right after it', async () => {
  const { unmount } = renderTrack()
  swipeTo(1)
  await wait(400)
  swipeTo(2)
  await wait(400)
  expect(onSwipeCommit).not.toHaveBeenCalled()
  unmount()
  await wait(1000)
  expect(vi.mocked(onSwipeCommit).mock.calls).toEqual([['c', false]])
})

test.each([
  ['song', 1, onSwipeCommit, 'b'],
  ['album', 3, onSwipeStep, 1],
])('a pause right after a swipe keeps the next %s paused', async (_, index, startNext, argument) => {
  renderTrack()
  swipeTo(index)
  isPaused = true
  await wait(1000)
  expect(vi.mocked(startNext).mock.calls).toEqual([[argument, true]])
})
