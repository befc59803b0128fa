// What comes before and after: the unit, the album, the station. Looking changes nothing.
import type { DetailsFetchResult } from '../../app/items/adapterTypes'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { deviceStore } from '../../app/stores/deviceStore'
import { mustBeBought } from '../../commerce/service/entitlements'
import { isFinalResponse } from '../../content/fetchJson'
import { findCurrentRadioProgram } from '../../content/guide/radioProgram'
import type { PlaybackQueueEntry } from '../../content/playback/PlaybackQueue'
import { createVisibilityFilter } from '../../content/visibleItems'
import type { ContentItem } from '../../schemas/contentItem'
import { audioStore } from './audioStore'
import type { AudioContentState } from './audioTypes'
import { buildQueueForType, stateForEntry } from './queue'

export type SkipDirection = 1 | -1

// By the catalogue's record, so a catalogue that is loaded anew has its details fetched anew.
const details = new WeakMap<ContentItem, Promise<DetailsFetchResult>>()

/** The screens ask at every new song, and the step asks again. */
async function withSongs(item: ContentItem): Promise<DetailsFetchResult> {
  if (item.songs?.length) return { kind: 'ok', item }
  const fetching =
    details.get(item) ??
    getContentAdapter('Albums')
      .fetchDetailsClassified(item._id)
      .catch(() => ({ kind: 'error' }) as const)
  details.set(item, fetching)
  const answer = await fetching
  if (answer.kind !== 'ok') {
    details.delete(item)
    return answer
  }
  const { item: full } = answer
  return { kind: 'ok', item: { ...full, parental: full.parental ?? item.parental } as ContentItem }
}

/** One file may be broken. After two, hundreds would be asked for in vain: the next song or press begins anew. */
const MOST_FAILURES = 2

/** Those that the profile may see and has paid for, the nearest first. */
function siblings({ item, itemList = [] }: AudioContentState, step: SkipDirection, wraps = false): ContentItem[] {
  const place = itemList.findIndex(({ _id }) => _id === item?._id)
  if (place < 0) return []
  const [before, after] = [itemList.slice(0, place), itemList.slice(place + 1)]
  const [ahead, behind] = step > 0 ? [after, before] : [before.reverse(), after.reverse()]
  const isVisible = createVisibilityFilter()
  return (wraps ? [...ahead, ...behind] : ahead).filter(one => isVisible(one) && !mustBeBought(one))
}

/** Stations go round. */
export function adjacentStation(state: AudioContentState, step: SkipDirection): AudioContentState | undefined {
  const [item] = siblings(state, step, true)
  return item && { ...state, item, itemIndex: state.itemList?.indexOf(item), ...findCurrentRadioProgram(item._id) }
}

/** Those of which nothing can play now are passed over, and so is one whose details don't come. */
export async function adjacentAlbum(step: SkipDirection): Promise<AudioContentState | undefined> {
  const { contentState: state } = audioStore.getState()
  if (!state) return undefined
  let failures = 0
  for (const sibling of siblings(state, step)) {
    const answer = await withSongs(sibling)
    // Without a connection nobody is asked, and the next one may be on the device.
    const hasFailed = !isFinalResponse(answer) && deviceStore.getState().isConnectedToNetwork
    if (hasFailed && ++failures === MOST_FAILURES) return undefined
    // A price may stand in the details alone.
    if (answer.kind !== 'ok' || mustBeBought(answer.item)) continue
    const { item } = answer
    const found = { ...state, item, itemIndex: state.itemList?.indexOf(sibling), subItems: item.songs ?? [] }
    const queue = buildQueueForType('Albums', found)
    const entry = step > 0 ? queue?.firstPlayable() : queue?.lastPlayable()
    if (entry) return stateForEntry('Albums', found, entry)
  }
  return undefined
}

/** The entry of the queue that is next, or whether the way leads on into another album. */
export function adjacentQueueEntry(step: SkipDirection): PlaybackQueueEntry | 'another album' | undefined {
  const { type, contentState, onRepeat } = audioStore.getState()
  const { queue, itemList = [] } = contentState ?? {}
  const entry = step > 0 ? queue?.peekNextPlayable() : queue?.peekPreviousPlayable()
  if (entry || type !== 'Albums' || !queue) return entry
  // A step ends the repeating of one song first.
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
