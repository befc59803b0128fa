// The playlist of the viewer's own that a player goes through, from film to episode to short.
import { pickTitleImage } from '../../../app/items/pickImage'
import { contentStore } from '../../../app/stores/contentStore'
import { mustBeBought } from '../../../commerce/service/entitlements'
import type { PlaybackQueue, PlaybackQueueEntry } from '../../../content/playback/PlaybackQueue'
import type { PlaylistUnit } from '../../../playlists/service/hydration'
import { applyUnitToNavState } from '../../../playlists/service/unitNavState'
import type { Neighbour, Step } from './neighbours'
import type { PlayableUnit } from './videoTitle'

export type VideoPlaylistEntry = PlaybackQueueEntry<PlaylistUnit>

export const videoPlaylistQueue = () =>
  contentStore.getState().playlistNav.queue as PlaybackQueue<PlaylistUnit> | undefined

export const isVideoPlaylistLoop = (): boolean => videoPlaylistQueue()?.isWrapping() ?? false
export const setVideoPlaylistLoop = (isLoop: boolean): void => videoPlaylistQueue()?.setWrap(isLoop)

/** Nothing happens when it can't play now. */
export function jumpToVideoPlaylistEntry(id: string): void {
  const entry = videoPlaylistQueue()?.jumpTo(id)
  if (!entry) return
  applyUnitToNavState(entry.item)
  // The queue changes in place: a new record tells that it did.
  contentStore.setState(({ playlistNav }) => ({ playlistNav: { ...playlistNav } }))
}

const isOpen = ({ playable, item: { parent } }: VideoPlaylistEntry & { playable: boolean }) =>
  playable && !mustBeBought(parent)

/** What can't play now or isn't paid for is passed over. Alone in a loop, an entry follows itself, if `mayRepeat`. */
export function playlistNeighbour(
  step: Step,
  mayRepeat = false,
): (Neighbour & { entry: VideoPlaylistEntry }) | undefined {
  const queue = videoPlaylistQueue()
  const entries = queue?.entries() ?? []
  const at = entries.findIndex(({ id }) => id === queue?.current()?.id)
  const after = step > 0 ? entries.slice(at + 1) : entries.slice(0, at).reverse()
  const around = step > 0 ? entries.slice(0, at) : entries.slice(at + 1).reverse()
  const itself = mayRepeat ? entries.slice(at, at + 1) : []
  const next = [...after, ...(queue?.isWrapping() ? [...around, ...itself] : [])].find(isOpen)
  return next && { entry: next, unit: next.item.item as PlayableUnit, choose: () => jumpToVideoPlaylistEntry(next.id) }
}

/** How an entry is presented. A film stands for itself, an episode has its series. */
export function resolvePlaylistEntryInfo({ item: { item: unit, parent, type } }: VideoPlaylistEntry) {
  return {
    title: unit.name || unit.title || parent.name || '',
    subtitle: unit._id === parent._id ? undefined : parent.name || undefined,
    image: pickTitleImage(unit, parent as typeof unit),
    parentImage: pickTitleImage(parent as typeof unit),
    type,
  }
}
