// What comes before and after: the unit, the album, the station. Looking changes nothing.
import { getContentAdapter } from '../../app/items/contentAdapters'
import { mustBeBought } from '../../commerce/service/entitlements'
import { findCurrentRadioProgram } from '../../content/guide/radioProgram'
import type { PlaybackQueueEntry } from '../../content/playback/PlaybackQueue'
import { createVisibilityFilter } from '../../content/visibleItems'
import type { ContentItem } from '../../schemas/contentItem'
import { audioStore } from './audioStore'
import type { AudioContentState } from './audioTypes'
import { buildQueueForType, stateAt } from './queue'

export type Step = 1 | -1

// By the catalogue's record, so a catalogue that is loaded anew has its details fetched anew.
const details = new WeakMap<ContentItem, Promise<ContentItem | undefined>>()

/** The screens ask at every new song, and the step asks again. */
async function withSongs(item: ContentItem): Promise<ContentItem | undefined> {
  if (item.songs?.length) return item
  const fetching =
    details.get(item) ??
    getContentAdapter('Albums')
      .fetchDetails(item._id)
      .catch(() => undefined)
  details.set(item, fetching)
  const full = await fetching
  if (!full) details.delete(item)
  return full && ({ ...full, parental: full.parental ?? item.parental } as ContentItem)
}

/** Those that the profile may see and has paid for, the nearest first. */
function siblings({ item, itemList = [] }: AudioContentState, step: Step, wraps = false): ContentItem[] {
  const place = itemList.findIndex(({ _id }) => _id === item?._id)
  if (place < 0) return []
  const [before, after] = [itemList.slice(0, place), itemList.slice(place + 1)]
  const [ahead, behind] = step > 0 ? [after, before] : [before.reverse(), after.reverse()]
  const isVisible = createVisibilityFilter()
  return (wraps ? [...ahead, ...behind] : ahead).filter(one => isVisible(one) && !mustBeBought(one))
}

/** Stations go round. */
export function stationBeside(state: AudioContentState, step: Step): AudioContentState | undefined {
  const [item] = siblings(state, step, true)
  return item && { ...state, item, itemIndex: state.itemList?.indexOf(item), ...findCurrentRadioProgram(item._id) }
}

/** Those of which nothing can play now, and those whose details don't come, are passed over. */
export async function albumBeside(step: Step): Promise<AudioContentState | undefined> {
  const { contentState: state } = audioStore.getState()
  if (!state) return undefined
  for (const sibling of siblings(state, step)) {
    const item = await withSongs(sibling)
    // A price may stand in the details alone.
    if (!item || mustBeBought(item)) continue
    const found = { ...state, item, itemIndex: state.itemList?.indexOf(sibling), subItems: item.songs ?? [] }
    const queue = buildQueueForType('Albums', found)
    const entry = step > 0 ? queue?.firstPlayable() : queue?.lastPlayable()
    if (entry) return stateAt('Albums', found, entry)
  }
  return undefined
}

/** The entry of the queue that is next, or whether the way leads on into another album. */
export function entryBeside(step: Step): PlaybackQueueEntry | 'another album' | undefined {
  const { type, contentState, onRepeat } = audioStore.getState()
  const { queue, itemList = [] } = contentState ?? {}
  const entry = step > 0 ? queue?.peekNextPlayable() : queue?.peekPreviousPlayable()
  if (entry || type !== 'Albums' || !queue) return entry
  // A step ends the repeating of one song first.
  if (onRepeat !== 'on' && itemList.length > 1) return 'another album'
  const otherEnd = step > 0 ? queue.firstPlayable() : queue.lastPlayable()
  return otherEnd === queue.current() ? undefined : otherEnd
}

async function unitBeside(step: Step): Promise<AudioContentState | undefined> {
  const { type, contentState: state } = audioStore.getState()
  if (!type || !state) return undefined
  if (type === 'Radio') return stationBeside(state, step)
  const entry = entryBeside(step)
  return entry === 'another album' ? albumBeside(step) : entry && stateAt(type, state, entry)
}

export const getNextAudio = () => unitBeside(1)
export const getPreviousAudio = () => unitBeside(-1)
