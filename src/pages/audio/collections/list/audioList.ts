// Filters and sorts the units on the page of a collection or a feed, and adds their progress.
import { useMemo, useRef } from 'react'
import { SEARCH_MIN_QUERY_LENGTH } from '../../../../base/app/constants'
import type { AudioDetailConfig } from '../../../../base/app/items/adapterTypes'
import { findTranslation } from '../../../../base/app/items/itemNames'
import { foldText, isFoundIn } from '../../../../base/app/texts/foldText'
import type { WatchingEntry } from '../../../../base/schemas/watchings'
import { childList } from '../../../../services/content/playback/watchingEntries'

export type AudioSortMode = AudioDetailConfig['sortModes'][number]

export type AudioListItem = {
  _id: string
  item_id?: string
  name?: string
  number?: number | string | null
  guests?: string
  producer?: string
  writer?: string
  description?: string
  translations?: readonly { l?: string; t?: string }[]
  /** Unix seconds. */
  release_date?: number | string | null
  duration?: number | string
  images?: Record<string, string | undefined> | null
  thumbnail?: string
  streams?: object
}

export type AudioListOptions = {
  query: string
  searchFields: readonly string[]
  /** If undefined, the items keep the sequence of the collection. */
  sort: AudioSortMode | undefined
  sortField?: string
}

/**
 * Keyed by the names used in `searchFields`; a name that isn't listed here matches no text. A
 * description is searched in its translation first, and in the item's own text only if there is
 * none.
 */
const searchableText: Record<string, (item: AudioListItem) => string | undefined> = {
  title: item => item.name,
  guests: item => item.guests,
  producer: item => item.producer,
  writer: item => item.writer,
  description: item => findTranslation(item.translations) ?? item.description,
}

/**
 * Numeric comparison puts 'Tide 2' before 'Tide 10', which a comparison by character would
 * reverse.
 */
const titleCollator = new Intl.Collator(undefined, { numeric: true })

/**
 * Drops empty entries, then applies the search and finally the sort. The result is a new array, so
 * sorting in place leaves the caller's items untouched.
 */
export function filterAndSortAudioItems<Item extends AudioListItem>(
  items: readonly (Item | null | undefined)[],
  { query, searchFields, sort, sortField }: AudioListOptions,
): Item[] {
  const foldedQuery = foldText(query.trim())
  // A query below the minimum length filters nothing, so the full list stays visible while the
  // first letters are typed.
  const isSearched = foldedQuery.length >= SEARCH_MIN_QUERY_LENGTH
  const matches = (item: Item) =>
    searchFields.some(field => isFoundIn(foldedQuery, searchableText[field]?.(item) ?? ''))
  const found = items.filter((item): item is Item => Boolean(item) && (!isSearched || matches(item as Item)))
  if (!sort) return found

  const isByTitle = sort === 'title-asc' || sort === 'title-desc'
  // In feed order the given sequence counts as newest first: 'date-desc' keeps it and 'date-asc'
  // reverses it. Sorting by title ignores the feed order.
  if (sortField === 'feed-order' && !isByTitle) return sort === 'date-asc' ? found.reverse() : found

  const sign = sort.endsWith('-asc') ? 1 : -1
  if (isByTitle) return found.sort((one, other) => sign * titleCollator.compare(one.name ?? '', other.name ?? ''))
  // Items without a numeric sort key come last in both directions.
  const last = sign * Number.MAX_VALUE
  // Strings and null don't count as keys. Descending, the sign is -1 and the substitute key is the
  // lowest number, so a date of 300 against a missing one gives a negative result and comes first.
  // Two items without a key differ by 0 and keep their sequence, as the sort is stable.
  const keyOf = (item: Item) => {
    const key = sortField === 'number' ? item.number : item.release_date
    return typeof key === 'number' && !Number.isNaN(key) ? key : last
  }
  return found.sort((one, other) => sign * (keyOf(one) - keyOf(other)))
}

export function useAudioItemList<Item extends AudioListItem>(
  items: readonly (Item | null | undefined)[] | null | undefined,
  { query, searchFields, sort, sortField }: AudioListOptions,
): Item[] {
  // The options are listed one by one because callers may pass a new object on each render.
  // `searchFields` is compared by reference, so an array created while rendering causes a new sort
  // each time.
  return useMemo(
    () => filterAndSortAudioItems(items ?? [], { query, searchFields, sort, sortField }),
    [items, query, searchFields, sort, sortField],
  )
}

/**
 * The `unknown` key type allows looking up undefined, which yields no label.
 */
const SORT_LABELS = new Map<unknown, string>([
  ['date-desc', 'sort_newest'],
  ['date-asc', 'sort_oldest'],
  ['title-asc', 'sort_az'],
  ['title-desc', 'sort_za'],
])

export const sortModeLabelKey = (mode: AudioSortMode | undefined): string | undefined => SORT_LABELS.get(mode)

const AUDIO_LIST_EMPTY_SENTINEL_ID = '__audio_list_empty_sentinel__'

export type EmptySentinel = { _id: string; __empty: true; __query: string }

/** A list without rows gets a placeholder row, which shows that there are none. */
export const withEmptySentinel = <Row extends object>(
  rows: readonly Row[],
  query: string,
): readonly (Row | EmptySentinel)[] =>
  rows.length > 0 ? rows : [{ _id: AUDIO_LIST_EMPTY_SENTINEL_ID, __empty: true, __query: query }]

/**
 * Goes by the flag, not by the id, and narrows the type so that `__query` can be read.
 */
export const isEmptySentinel = (row: object): row is EmptySentinel => '__empty' in row && row.__empty === true

/** In seconds. */
export type AudioResumeProgress = { position: number; duration: number }
export type WithResume<Item> = Item & { __resumeProgress?: AudioResumeProgress }

/**
 * Makes shallow copies, so the items get new identities on each call. Units that weren't started
 * have `__resumeProgress` set to undefined.
 */
export const attachResumeProgress = <Item extends AudioListItem>(
  items: readonly Item[],
  progress: ReadonlyMap<string, AudioResumeProgress>,
): WithResume<Item>[] => items.map(item => ({ ...item, __resumeProgress: progress.get(item._id) }))

/** The progress of the units that were started, by `_id`. */
export function resumeProgressById(entry: WatchingEntry | undefined): Map<string, AudioResumeProgress> {
  const progressById = new Map<string, AudioResumeProgress>()
  // Only an entry with children tells the units apart; a single progress for the whole item gives
  // an empty map.
  if (entry?.kind !== 'children') return progressById
  for (const { _id, position, duration } of childList(entry)) {
    // Leaves out 0, missing values and text that isn't a number. This also means that a duration
    // taken from the map can be divided by.
    if (Number(position) && Number(duration))
      progressById.set(_id, { position: Number(position), duration: Number(duration) })
  }
  return progressById
}

/** Returns `value`, or undefined once the search was opened. */
export function useSearchGatedInitialFocus<Value>(value: Value, isSearchOpen: boolean): Value | undefined {
  // A ref keeps its value between renders, so closing the search doesn't bring the initial focus
  // back. It is set while rendering, so the very render that opens the search already returns
  // undefined.
  const wasOpened = useRef(false)
  if (isSearchOpen) wasOpened.current = true
  return wasOpened.current ? undefined : value
}
