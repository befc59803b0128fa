import { describe, expect, test } from 'vitest'
import type { AudioContentState, AudioPlayerType } from '../../../services/audio/types'
import { PlaybackQueue } from '../../../services/content/playback/PlaybackQueue'
import { deriveNowPlaying, type NowPlayingSlot, THUMBNAIL_OPTIONS } from './nowPlaying'
import { BOUNDARY_NEXT, BOUNDARY_PREV, buildQueueWindow, reconcileWindow, resolveSettleAction } from './swipeWindow'

const slot = (trackId: string) => ({ _id: 'album', trackId, title: `given ${trackId}` }) as NowPlayingSlot
/** "abc": b plays, between a and c. "-" stands for a missing neighbour. */
function around([prev, current, next]: string) {
  const neighbour = (id = '-') => (id === '-' ? null : slot(id))
  return { prev: neighbour(prev), current: slot(current!), next: neighbour(next) }
}
const item = { _id: 'album', name: 'Harbour' } as AudioContentState['item']

describe('the slots of a queue', () => {
  function windowOf(near: string, { playable = 'abcd', wrap = false, type = 'Albums' as AudioPlayerType } = {}) {
    const entries = [...'abcd'].map((id, originalIndex) => ({ id, originalIndex, item: { name: `song ${id}` } }))
    const queue = new PlaybackQueue(entries, near[1], { wrap }, ({ id }) => playable.includes(id))
    return buildQueueWindow({ type, contentState: { item, queue }, imageOptions: THUMBNAIL_OPTIONS, ...around(near) })
  }

  test.each([
    ['abc', 'abcd', ['a', 'b', 'c', 'd'], 1],
    ['-ab', 'abcd', ['a', 'b', 'c', 'd'], 0],
    ['xab', 'abcd', [BOUNDARY_PREV, 'a', 'b', 'c', 'd'], 1],
    ['cdx', 'abcd', ['a', 'b', 'c', 'd', BOUNDARY_NEXT], 3],
    // Right after a skip from c to d, the neighbours are still those of c.
    ['bdd', 'abcd', ['a', 'b', 'c', 'd'], 3],
    ['xbd', 'd', [BOUNDARY_PREV, 'b', 'd'], 1],
  ])(
    'around %s, with %s playable, include what follows the ends of the queue',
    (near, playable, entryIds, currentIndex) => {
      expect(windowOf(near, { playable })).toMatchObject({ entryIds, currentIndex })
    },
  )

  test('include the given adjacent slots, and keep their order key when a skip stays within the album', () => {
    expect(windowOf('abc')?.slots.map(({ title }) => title)).toEqual(['given a', 'given b', 'given c', 'song d'])
    expect(windowOf('bcd')?.orderKey).toBe(windowOf('abc')?.orderKey)
    expect(windowOf('xab')?.orderKey).not.toBe(windowOf('abc')?.orderKey)
  })

  test.each([{ type: 'Radio' as const }, { wrap: true }, { playable: 'b' }])('don’t exist for %o', options => {
    expect(windowOf('abc', options)).toBeNull()
  })

  test.each([
    [0, 1, { kind: 'boundary-prev' }],
    [2, 1, { kind: 'entry', entryId: 'b' }],
    [3, 1, { kind: 'boundary-next' }],
    [3, 3, { kind: 'none' }],
    [4, 1, { kind: 'none' }],
  ])('map a swipe that settles at %i, coming from %i, to an action', (settledIndex, currentIndex, action) => {
    expect(resolveSettleAction([BOUNDARY_PREV, 'a', 'b', BOUNDARY_NEXT], settledIndex, currentIndex)).toEqual(action)
  })
})

describe('the slots of adjacent units', () => {
  /** The capital letter plays. */
  const windowOf = (row: string) => ({ slots: [...row.toLowerCase()].map(slot), currentIndex: row.search(/[A-Z]/) })

  test.each([
    ['aBc', 'acc', 'abC', false],
    ['abC', 'bcd', 'abCd', false],
    ['abCd', 'bbd', 'aBcd', false],
    ['aBc', 'aac', 'Abc', false],
    ['Abc', 'zab', 'zAb', true],
    ['aBc', 'zab', 'zAb', true],
    ['aBc', 'wxy', 'wXy', true],
    ['aBc', '-bc', 'Bc', true],
    ['aBcd', 'xb-', 'xB', false],
    ['aBcd', 'abx', 'aBxd', false],
  ])(
    'change from %s, when the previous, current and next unit are %s, to %s (reset: %s)',
    (previous, near, expected, reset) => {
      expect(reconcileWindow(windowOf(previous), around(near))).toEqual({ window: windowOf(expected), reset })
    },
  )

  test('stay the same object while nothing changes', () => {
    const previous = windowOf('aBcd')
    expect(reconcileWindow(previous, around('abc')).window).toBe(previous)
  })
})

test.each<[AudioPlayerType, AudioContentState, object]>([
  // `subItemIndex` doesn't identify the song: if the album was started shuffled, it is an index in the shuffled list.
  ['Albums', { subItem: { _id: 's3', name: 'Home Port' }, subItemIndex: 0 }, { trackId: 's3', subtitle: 'Home Port' }],
  ['Feed', { subItem: { uid: 'f1', title: 'News' } }, { trackId: 'f1', subtitle: 'News' }],
  ['Radio', { programIndex: -1 }, { trackId: 'album', subtitle: '' }],
])('the slot of %s shows the collection and its unit', (type, state, expected) => {
  expect(deriveNowPlaying(type, { item, ...state })).toMatchObject({ title: 'Harbour', ...expected })
})
