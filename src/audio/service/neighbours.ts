// What comes before and after: the unit, and the album, podcast or station. Looking changes nothing.
import { getContentAdapter } from '../../app/items/contentAdapters'
import { mustBeBought } from '../../commerce/service/entitlements'
import { sortEpisodesNewestFirst } from '../../content/adapters/audio/subItems'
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
async function withUnits(item: ContentItem, type: 'Albums' | 'Podcasts'): Promise<ContentItem | undefined> {
  if ((type === 'Albums' ? item.songs : item.episodes)?.length) return item
  const fetching = details.get(item) ?? getContentAdapter(type).fetchDetails(item._id)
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

/** A station is a unit and a collection at once; only as a unit does it go round. */
export function stationBeside(state: AudioContentState, step: Step, wraps: boolean): AudioContentState | undefined {
  const [item] = siblings(state, step, wraps)
  return item && { ...state, item, itemIndex: state.itemList?.indexOf(item), ...findCurrentRadioProgram(item._id) }
}

/** Those of which nothing can play now, and those whose details don't come, are passed over. */
export async function collectionBeside(step: Step): Promise<AudioContentState | undefined> {
  const { type, contentState: state } = audioStore.getState()
  if (state && type === 'Radio') return stationBeside(state, step, false)
  if (!state || (type !== 'Albums' && type !== 'Podcasts')) return undefined
  for (const sibling of siblings(state, step)) {
    const full = await withUnits(sibling, type)
    // A price may stand in the details alone.
    if (!full || mustBeBought(full)) continue
    const episodes = sortEpisodesNewestFirst(full.episodes)
    const item = (episodes ? { ...full, episodes } : full) as ContentItem
    const subItems = (type === 'Albums' ? full.songs : episodes) ?? []
    const found = { ...state, item, itemIndex: state.itemList?.indexOf(sibling), subItems }
    const queue = buildQueueForType(type, found)
    // The newest episode, with which a podcast begins, is the last of its queue.
    const entry = type === 'Albums' && step > 0 ? queue?.firstPlayable() : queue?.lastPlayable()
    if (entry) return stateAt(type, found, entry)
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
  if (type === 'Radio') return stationBeside(state, step, true)
  const entry = entryBeside(step)
  return entry === 'another album' ? collectionBeside(step) : entry && stateAt(type, state, entry)
}

export const getNextAudio = () => unitBeside(1)
export const getPreviousAudio = () => unitBeside(-1)
