// The row of slots that a swipe moves along: the whole queue where that has two ends, else what lies to either side.
import { aspectFor, audioSlotShape, resolveAudioImage } from '../../content/catalogue/audioImages'
import type { PlaybackQueueEntry } from '../../content/playback/PlaybackQueue'
import type { AudioContentState, AudioPlayerType, AudioUnit, PlaylistUnit } from '../service/audioTypes'
import { playlistEntryPlayerType } from '../service/kinds'
import { type NowPlayingImageOptions, type NowPlayingSlot, slotKey, unitName } from './nowPlaying'

/** Slots beyond the queue's ends: another album, or this one's other end. */
export const BOUNDARY_PREV = '__swipe_boundary_prev__'
export const BOUNDARY_NEXT = '__swipe_boundary_next__'

export type AdjacentSlots = { current: NowPlayingSlot; prev?: NowPlayingSlot | null; next?: NowPlayingSlot | null }
export type SwipeWindow = { slots: NowPlayingSlot[]; currentIndex: number }
export type QueueWindow = SwipeWindow & {
  entryIds: string[]
  /** Changes whenever an index would come to mean another slot. */
  orderKey: string
}

type Playing = { type: AudioPlayerType; contentState: AudioContentState; imageOptions: NowPlayingImageOptions }

/** Just after a step, a neighbour that hasn't been looked up again is what plays now. */
function neighboursOf({ current, prev, next }: AdjacentSlots) {
  const other = (slot: AdjacentSlots['prev']) => (slot && slotKey(slot) !== slotKey(current) ? slot : undefined)
  return { prev: other(prev), next: other(next) }
}

/** Thousands of episodes bear the cover of their podcast, whose address is put together once. */
function slotsOf({ type, contentState, imageOptions }: Playing): (entry: PlaybackQueueEntry) => NowPlayingSlot {
  const covers = new Map<unknown, Pick<NowPlayingSlot, 'image' | 'imageShape' | 'aspect'>>()
  function coverOf(kind: AudioPlayerType, collection: AudioContentState['item']) {
    const imageShape = audioSlotShape(kind, imageOptions.context)
    const { uri: image } = resolveAudioImage({ ...imageOptions, type: kind, collection })
    return { image, imageShape, aspect: aspectFor(imageShape) }
  }
  return ({ id, item }) => {
    const mixed = type === 'Playlist' ? (item as PlaylistUnit) : undefined
    const collection = mixed ? mixed.parent : contentState.item
    const cover =
      covers.get(collection) ?? coverOf(mixed ? (playlistEntryPlayerType(mixed) ?? 'Albums') : type, collection)
    covers.set(collection, cover)
    return {
      _id: collection?._id ?? '',
      trackId: id,
      title: unitName(mixed ? mixed.item : (item as AudioUnit)),
      subtitle: collection?.name ?? '',
      ...cover,
    }
  }
}

/** Nothing for a station, a queue that goes round, and one with nothing else to play. */
export function buildQueueWindow(playing: Playing & AdjacentSlots): QueueWindow | null {
  const { queue, item } = playing.contentState
  if (playing.type === 'Radio' || !queue || queue.isWrapping()) return null
  const currentId = queue.current()?.id
  const entries = queue.entries().filter(({ id, playable }) => playable || id === currentId)
  const place = entries.findIndex(({ id }) => id === currentId)
  if (entries.length < 2 || place < 0) return null

  const { prev, next } = neighboursOf(playing)
  const near = [prev, playing.current, next]
  const slotOf = slotsOf(playing)
  const row = entries.map((entry, at) => ({ id: entry.id, slot: near[at - place + 1] ?? slotOf(entry) }))
  if (next && place === entries.length - 1) row.push({ id: BOUNDARY_NEXT, slot: next })
  if (prev && place === 0) row.unshift({ id: BOUNDARY_PREV, slot: prev })
  const entryIds = row.map(({ id }) => id)
  return {
    slots: row.map(({ slot }) => slot),
    entryIds,
    currentIndex: row[0]?.id === BOUNDARY_PREV ? 1 : place,
    orderKey: `${item?._id ?? ''}::${entryIds.join('|')}`,
  }
}

/** Keeps the slots in their places where it can, so that a step glides. `reset`: they have other places now. */
export function reconcileWindow(
  held: SwipeWindow | undefined,
  around: AdjacentSlots,
): { window: SwipeWindow; reset: boolean } {
  const { current } = around
  const { prev, next } = neighboursOf(around)
  const fresh = {
    window: { slots: [prev, current, next].filter(slot => slot !== undefined), currentIndex: prev ? 1 : 0 },
    reset: true,
  }
  if (!held) return fresh
  const { slots, currentIndex: at } = held
  const holds = (index: number, slot: NowPlayingSlot) => slotKey(slots[index]) === slotKey(slot)
  const patched = (changed: NowPlayingSlot[], currentIndex = at) => ({
    window: { slots: changed, currentIndex },
    reset: false,
  })

  if (!holds(at, current)) {
    if (holds(at + 1, current)) return patched(withSlot(slots, at + 2, next), at + 1)
    return holds(at - 1, current) && !(prev && at === 1) ? patched(slots, at - 1) : fresh
  }
  if (Boolean(prev) !== at > 0) return fresh
  const isInStep = (!prev || holds(at - 1, prev)) && (next ? holds(at + 1, next) : at === slots.length - 1)
  if (isInStep) return { window: held, reset: false }
  return patched(withSlot(next ? withSlot(slots, at + 1, next) : slots.slice(0, at + 1), at - 1, prev))
}

const withSlot = (slots: NowPlayingSlot[], index: number, slot: NowPlayingSlot | undefined) =>
  slot ? [...slots.slice(0, index), slot, ...slots.slice(index + 1)] : slots

type SettleAction = { kind: 'none' | 'boundary-next' | 'boundary-prev' } | { kind: 'entry'; entryId: string }

/** What a swipe that has come to rest asks for. */
export function resolveSettleAction(entryIds: readonly string[], restsAt: number, committed: number): SettleAction {
  const entryId = entryIds[restsAt]
  if (restsAt === committed || entryId === undefined) return { kind: 'none' }
  if (entryId === BOUNDARY_NEXT) return { kind: 'boundary-next' }
  return entryId === BOUNDARY_PREV ? { kind: 'boundary-prev' } : { kind: 'entry', entryId }
}
