// The playlist that the video player plays.
import { pickTitleImage } from '../../../base/app/items/pickImage'
import { contentStore } from '../../../base/app/stores/contentStore'
import { lacksAccess } from '../../commerce/entitlements'
import type { PlaybackQueue, PlaybackQueueEntry } from '../../content/playback/PlaybackQueue'
import type { PlaylistUnit } from '../../playlists/hydration'
import { applyUnitToNavState } from '../../playlists/unitNavState'
import type { Neighbour, Step } from './neighbours'
import type { PlayableUnit } from './videoTitle'

export type VideoPlaylistEntry = PlaybackQueueEntry<PlaylistUnit>

export const videoPlaylistQueue = () =>
  contentStore.getState().playlistNav.queue as PlaybackQueue<PlaylistUnit> | undefined

export const isVideoPlaylistLoop = (): boolean => videoPlaylistQueue()?.isWrapping() ?? false
export const setVideoPlaylistLoop = (isLoop: boolean): void => videoPlaylistQueue()?.setWrap(isLoop)

/** Does nothing if the entry can't be played now. */
export function jumpToVideoPlaylistEntry(id: string): void {
  const entry = videoPlaylistQueue()?.jumpTo(id)
  if (!entry) return
  applyUnitToNavState(entry.item)
  // The queue is changed in place: a new object notifies the store's subscribers.
  contentStore.setState(({ playlistNav }) => ({ playlistNav: { ...playlistNav } }))
}

const isOpen = ({ playable, item: { parent } }: VideoPlaylistEntry & { playable: boolean }) =>
  playable && !lacksAccess(parent)

/** With `mayRepeat`, an entry of a loop may follow itself. */
export function playlistNeighbour(
  step: Step,
  mayRepeat = false,
): (Neighbour & { entry: VideoPlaylistEntry }) | undefined {
  const queue = videoPlaylistQueue()
  const entries = queue?.entries() ?? []
  const index = entries.findIndex(({ id }) => id === queue?.current()?.id)
  const after = step > 0 ? entries.slice(index + 1) : entries.slice(0, index).reverse()
  const wrapped = step > 0 ? entries.slice(0, index) : entries.slice(index + 1).reverse()
  const itself = mayRepeat ? entries.slice(index, index + 1) : []
  const next = [...after, ...(queue?.isWrapping() ? [...wrapped, ...itself] : [])].find(isOpen)
  return next && { entry: next, unit: next.item.item as PlayableUnit, choose: () => jumpToVideoPlaylistEntry(next.id) }
}

/** For an episode, the subtitle is the name of its series. */
export function resolvePlaylistEntryInfo({ item: { item: unit, parent, type } }: VideoPlaylistEntry) {
  return {
    title: unit.name || unit.title || parent.name || '',
    subtitle: unit._id === parent._id ? undefined : parent.name || undefined,
    image: pickTitleImage(unit, parent as typeof unit),
    parentImage: pickTitleImage(parent as typeof unit),
    type,
  }
}
