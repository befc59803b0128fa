// Finds the next and the previous unit, album or station, without changing what plays.
import type { DetailsFetchResult } from '../../base/app/items/adapterTypes'
import { getContentAdapter } from '../../base/app/items/contentAdapters'
import { deviceStore } from '../../base/app/stores/deviceStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import { lacksAccess } from '../commerce/entitlements'
import { isFinalResponse } from '../content/fetchJson'
import { findCurrentRadioProgram } from '../content/guide/radioProgram'
import type { PlaybackQueueEntry } from '../content/playback/PlaybackQueue'
import { createVisibilityFilter } from '../content/visibleItems'
import { audioStore } from './audioStore'
import { buildQueueForType, stateForEntry } from './queue'
import type { AudioContentState } from './types'

export type SkipDirection = 1 | -1

const details = new WeakMap<ContentItem, Promise<DetailsFetchResult>>()

async function withSongs(item: ContentItem): Promise<DetailsFetchResult> {
  if (item.songs?.length) return { kind: 'ok', item }
  const fetching =
    details.get(item) ??
    getContentAdapter('Albums')
      .fetchDetailsClassified(item._id)
      .catch(() => ({ kind: 'error' }) as const)
  details.set(item, fetching)
  const response = await fetching
  if (response.kind !== 'ok') {
    details.delete(item)
    return response
  }
  const { item: detailed } = response
  return { kind: 'ok', item: { ...detailed, parental: detailed.parental ?? item.parental } as ContentItem }
}

/** After so many failed requests the search ends: the service is probably down. */
const MAX_FAILURES = 2

/** The accessible items in the direction of `step`, nearest first. */
function siblings({ item, itemList = [] }: AudioContentState, step: SkipDirection, wraps = false): ContentItem[] {
  const index = itemList.findIndex(({ _id }) => _id === item?._id)
  if (index < 0) return []
  const [before, after] = [itemList.slice(0, index), itemList.slice(index + 1)]
  const [ahead, behind] = step > 0 ? [after, before] : [before.reverse(), after.reverse()]
  const isVisible = createVisibilityFilter()
  return (wraps ? [...ahead, ...behind] : ahead).filter(one => isVisible(one) && !lacksAccess(one))
}

/** The next or previous station of the list, which continues at its other end. */
export function adjacentStation(state: AudioContentState, step: SkipDirection): AudioContentState | undefined {
  const [item] = siblings(state, step, true)
  return item && { ...state, item, itemIndex: state.itemList?.indexOf(item), ...findCurrentRadioProgram(item._id) }
}

/** Skips albums without a playable song. */
export async function adjacentAlbum(step: SkipDirection): Promise<AudioContentState | undefined> {
  const { contentState: state } = audioStore.getState()
  if (!state) return undefined
  let failures = 0
  for (const sibling of siblings(state, step)) {
    const response = await withSongs(sibling)
    // A missing connection is no failure: the next album may be on the device.
    const hasFailed = !isFinalResponse(response) && deviceStore.getState().isConnectedToNetwork
    if (hasFailed && ++failures === MAX_FAILURES) return undefined
    // Access is checked again, as some albums contain their price just in the details.
    if (response.kind !== 'ok' || lacksAccess(response.item)) continue
    const { item } = response
    const found = { ...state, item, itemIndex: state.itemList?.indexOf(sibling), subItems: item.songs ?? [] }
    const queue = buildQueueForType('Albums', found)
    const entry = step > 0 ? queue?.firstPlayable() : queue?.lastPlayable()
    if (entry) return stateForEntry('Albums', found, entry)
  }
  return undefined
}

/** The next or previous playable entry of the queue, or "another album" if a skip leaves this one. */
export function adjacentQueueEntry(step: SkipDirection): PlaybackQueueEntry | 'another album' | undefined {
  const { type, contentState, onRepeat } = audioStore.getState()
  const { queue, itemList = [] } = contentState ?? {}
  const entry = step > 0 ? queue?.peekNextPlayable() : queue?.peekPreviousPlayable()
  if (entry || type !== 'Albums' || !queue) return entry
  // Repeating a single song doesn't prevent a skip to another album.
  if (onRepeat !== 'on' && itemList.length > 1) return 'another album'
  const otherEnd = step > 0 ? queue.firstPlayable() : queue.lastPlayable()
  return otherEnd === queue.current() ? undefined : otherEnd
}

async function adjacentUnit(step: SkipDirection): Promise<AudioContentState | undefined> {
  const { type, contentState: state } = audioStore.getState()
  if (!type || !state) return undefined
  if (type === 'Radio') return adjacentStation(state, step)
  const entry = adjacentQueueEntry(step)
  return entry === 'another album' ? adjacentAlbum(step) : entry && stateForEntry(type, state, entry)
}

export const getNextAudio = () => adjacentUnit(1)
export const getPreviousAudio = () => adjacentUnit(-1)
