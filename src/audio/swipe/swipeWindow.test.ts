import { describe, expect, test } from 'vitest'
import { PlaybackQueue } from '../../content/playback/PlaybackQueue'
import type { AudioContentState, AudioPlayerType } from '../service/audioTypes'
import { deriveNowPlaying, type NowPlayingSlot, THUMBNAIL } from './nowPlaying'
import { BOUNDARY_NEXT, BOUNDARY_PREV, buildQueueWindow, reconcileWindow, resolveSettleAction } from './swipeWindow'

const slot = (trackId: string) => ({ _id: 'album', trackId, title: `given ${trackId}` }) as NowPlayingSlot
/** "abc": b plays, between a and c. "-" is no neighbour. */
function around([prev, current, next]: string) {
  const beside = (id = '-') => (id === '-' ? null : slot(id))
  return { prev: beside(prev), current: slot(current!), next: beside(next) }
}
const item = { _id: 'album', name: 'Harbour' } as AudioContentState['item']

describe('the row over a queue', () => {
  function windowOf(near: string, { playable = 'abcd', wrap = false, type = 'Albums' as AudioPlayerType } = {}) {
    const entries = [...'abcd'].map((id, originalIndex) => ({ id, originalIndex, item: { name: `song ${id}` } }))
    const queue = new PlaybackQueue(entries, near[1], { wrap }, ({ id }) => playable.includes(id))
    return buildQueueWindow({ type, contentState: { item, queue }, imageOptions: THUMBNAIL, ...around(near) })
  }

  test.each([
    ['abc', 'abcd', ['a', 'b', 'c', 'd'], 1],
    ['-ab', 'abcd', ['a', 'b', 'c', 'd'], 0],
    ['xab', 'abcd', [BOUNDARY_PREV, 'a', 'b', 'c', 'd'], 1],
    ['cdx', 'abcd', ['a', 'b', 'c', 'd', BOUNDARY_NEXT], 3],
    // The neighbour of the song before, which hasn't been looked up again.
    ['bdd', 'abcd', ['a', 'b', 'c', 'd'], 3],
    ['xbd', 'd', [BOUNDARY_PREV, 'b', 'd'], 1],
  ])('%s, of which %s can play', (near, playable, entryIds, currentIndex) => {
    expect(windowOf(near, { playable })).toMatchObject({ entryIds, currentIndex })
  })

  test('near slots are the given ones, and a step inside the album keeps the row', () => {
    expect(windowOf('abc')?.slots.map(({ title }) => title)).toEqual(['given a', 'given b', 'given c', 'song d'])
    expect(windowOf('bcd')?.orderKey).toBe(windowOf('abc')?.orderKey)
    expect(windowOf('xab')?.orderKey).not.toBe(windowOf('abc')?.orderKey)
  })

  test.each([{ type: 'Radio' as const }, { wrap: true }, { playable: 'b' }])('there is none for %o', options => {
    expect(windowOf('abc', options)).toBeNull()
  })

  test.each([
    [0, 1, { kind: 'boundary-prev' }],
    [2, 1, { kind: 'entry', entryId: 'b' }],
    [3, 1, { kind: 'boundary-next' }],
    [3, 3, { kind: 'none' }],
    [4, 1, { kind: 'none' }],
  ])('resting at %i, coming from %i', (restsAt, committed, action) => {
    expect(resolveSettleAction([BOUNDARY_PREV, 'a', 'b', BOUNDARY_NEXT], restsAt, committed)).toEqual(action)
  })
})

describe('the row of neighbours', () => {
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
  ])('%s, told of %s, becomes %s (anew: %s)', (held, near, expected, reset) => {
    expect(reconcileWindow(windowOf(held), around(near))).toEqual({ window: windowOf(expected), reset })
  })

  test('stays the same record while nothing changes', () => {
    const held = windowOf('aBcd')
    expect(reconcileWindow(held, around('abc')).window).toBe(held)
  })
})

test.each<[AudioPlayerType, AudioContentState, object]>([
  // The index counts in the shuffled list, and says nothing of the album.
  ['Albums', { subItem: { _id: 's3', name: 'Home Port' }, subItemIndex: 0 }, { trackId: 's3', subtitle: 'Home Port' }],
  ['Feed', { subItem: { uid: 'f1', title: 'News' } }, { trackId: 'f1', subtitle: 'News' }],
  ['Radio', { programIndex: -1 }, { trackId: 'album', subtitle: '' }],
])('the slot of %s', (type, state, expected) => {
  expect(deriveNowPlaying(type, { item, ...state })).toMatchObject({ title: 'Harbour', ...expected })
})
