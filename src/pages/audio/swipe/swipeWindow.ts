// The slots through which a swipe moves: those of the playing queue, or those around the playing unit.

import { playlistEntryPlayerType } from '../../../services/audio/typeConfig'
import type { AudioContentState, AudioPlayerType, AudioUnit, PlaylistUnit } from '../../../services/audio/types'
import { aspectFor, audioSlotShape, resolveAudioImage } from '../../../services/content/catalogue/audioImages'
import type { PlaybackQueueEntry } from '../../../services/content/playback/PlaybackQueue'
import { type NowPlayingImageOptions, type NowPlayingSlot, slotKey, unitName } from './nowPlaying'

/** The ids of the slots beyond the ends of the queue. */
export const BOUNDARY_PREV = '__swipe_boundary_prev__'
export const BOUNDARY_NEXT = '__swipe_boundary_next__'

export type SlotWithNeighbours = { current: NowPlayingSlot; prev?: NowPlayingSlot | null; next?: NowPlayingSlot | null }
export type SwipeWindow = { slots: NowPlayingSlot[]; currentIndex: number }
export type QueueWindow = SwipeWindow & {
  entryIds: string[]
  /** Identifies the entries and their order. */
  orderKey: string
}

type Playing = { type: AudioPlayerType; contentState: AudioContentState; imageOptions: NowPlayingImageOptions }

/** Omits a neighbour that equals the current slot: right after a skip, the neighbours may be outdated. */
function neighboursOf({ current, prev, next }: SlotWithNeighbours) {
  const other = (slot: SlotWithNeighbours['prev']) => (slot && slotKey(slot) !== slotKey(current) ? slot : undefined)
  return { prev: other(prev), next: other(next) }
}

/** Resolves one cover for each collection: a podcast may have thousands of episodes. */
function slotsOf({ type, contentState, imageOptions }: Playing): (entry: PlaybackQueueEntry) => NowPlayingSlot {
  const covers = new Map<unknown, Pick<NowPlayingSlot, 'image' | 'imageShape' | 'aspect'>>()
  function coverOf(unitType: AudioPlayerType, collection: AudioContentState['item']) {
    const imageShape = audioSlotShape(unitType, imageOptions.context)
    const { uri: image } = resolveAudioImage({ ...imageOptions, type: unitType, collection })
    return { image, imageShape, aspect: aspectFor(imageShape) }
  }
  return ({ id, item }) => {
    const playlistEntry = type === 'Playlist' ? (item as PlaylistUnit) : undefined
    const collection = playlistEntry ? playlistEntry.parent : contentState.item
    const cover =
      covers.get(collection) ??
      coverOf(playlistEntry ? (playlistEntryPlayerType(playlistEntry) ?? 'Albums') : type, collection)
    covers.set(collection, cover)
    return {
      _id: collection?._id ?? '',
      trackId: id,
      title: unitName(playlistEntry ? playlistEntry.item : (item as AudioUnit)),
      subtitle: collection?.name ?? '',
      ...cover,
    }
  }
}

/** The slots of the queue, or null if it starts again after its last entry or has nothing else to play. */
export function buildQueueWindow(playing: Playing & SlotWithNeighbours): QueueWindow | null {
  const { queue, item } = playing.contentState
  if (playing.type === 'Radio' || !queue || queue.isWrapping()) return null
  const currentId = queue.current()?.id
  const entries = queue.entries().filter(({ id, playable }) => playable || id === currentId)
  const queueIndex = entries.findIndex(({ id }) => id === currentId)
  if (entries.length < 2 || queueIndex < 0) return null

  const { prev, next } = neighboursOf(playing)
  const adjacent = [prev, playing.current, next]
  const slotOf = slotsOf(playing)
  const row = entries.map((entry, at) => ({ id: entry.id, slot: adjacent[at - queueIndex + 1] ?? slotOf(entry) }))
  if (next && queueIndex === entries.length - 1) row.push({ id: BOUNDARY_NEXT, slot: next })
  if (prev && queueIndex === 0) row.unshift({ id: BOUNDARY_PREV, slot: prev })
  const entryIds = row.map(({ id }) => id)
  return {
    slots: row.map(({ slot }) => slot),
    entryIds,
    currentIndex: row[0]?.id === BOUNDARY_PREV ? 1 : queueIndex,
    orderKey: `${item?._id ?? ''}::${entryIds.join('|')}`,
  }
}

/** Updates the slots around the playing unit. `reset` is true if the track has to jump instead of gliding. */
export function reconcileWindow(
  previous: SwipeWindow | undefined,
  around: SlotWithNeighbours,
): { window: SwipeWindow; reset: boolean } {
  const { current } = around
  const { prev, next } = neighboursOf(around)
  const fresh = {
    window: { slots: [prev, current, next].filter(slot => slot !== undefined), currentIndex: prev ? 1 : 0 },
    reset: true,
  }
  if (!previous) return fresh
  const { slots, currentIndex: at } = previous
  const holds = (index: number, slot: NowPlayingSlot) => slotKey(slots[index]) === slotKey(slot)
  const updated = (changed: NowPlayingSlot[], currentIndex = at) => ({
    window: { slots: changed, currentIndex },
    reset: false,
  })

  if (!holds(at, current)) {
    if (holds(at + 1, current)) return updated(withSlot(slots, at + 2, next), at + 1)
    return holds(at - 1, current) && !(prev && at === 1) ? updated(slots, at - 1) : fresh
  }
  if (Boolean(prev) !== at > 0) return fresh
  const isUnchanged = (!prev || holds(at - 1, prev)) && (next ? holds(at + 1, next) : at === slots.length - 1)
  if (isUnchanged) return { window: previous, reset: false }
  return updated(withSlot(next ? withSlot(slots, at + 1, next) : slots.slice(0, at + 1), at - 1, prev))
}

const withSlot = (slots: NowPlayingSlot[], index: number, slot: NowPlayingSlot | undefined) =>
  slot ? [...slots.slice(0, index), slot, ...slots.slice(index + 1)] : slots

type SettleAction = { kind: 'none' | 'boundary-next' | 'boundary-prev' } | { kind: 'entry'; entryId: string }

/** Maps the slot where a swipe has settled to what should play. */
export function resolveSettleAction(
  entryIds: readonly string[],
  settledIndex: number,
  currentIndex: number,
): SettleAction {
  const entryId = entryIds[settledIndex]
  if (settledIndex === currentIndex || entryId === undefined) return { kind: 'none' }
  if (entryId === BOUNDARY_NEXT) return { kind: 'boundary-next' }
  return entryId === BOUNDARY_PREV ? { kind: 'boundary-prev' } : { kind: 'entry', entryId }
}
