// The results of a search, for rails and suggestions: the hits of the service, and live channels, stations and cameras,
// which are searched on the device.
import { SEARCH_MIN_QUERY_LENGTH, SEARCH_RAIL_RESULT_LIMIT } from '../../../../base/app/constants'
import { createAgeRatingFilter } from '../../../../base/app/items/ageRating'
import { getContentAdapter, hasContentAdapter } from '../../../../base/app/items/contentAdapters'
import { getLiveProgramByChannelId } from '../../../../base/app/stores/epgStore'
import { type SearchData, searchStore } from '../../../../base/app/stores/searchStore'
import { foldText, foldTextForQuery, isFoundIn, matchesIgnoringSpaces } from '../../../../base/app/texts/foldText'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { createVisibilityFilter } from '../../visibleItems'
import { toCatalogueItem } from '../catalogueItems'
import { DEVICE_SEARCH_TYPES, SERVICE_SEARCH_TYPES } from './searchTypes'

export type SearchSuggestion = { name: string; type: string }

const liveItems = (type: string): ContentItem[] =>
  hasContentAdapter(type) ? [...getContentAdapter(type).getFlatList().values()] : []

export const normalizeQuery = (query: string): string => foldText(query.trim())
/** Whether the text is long enough for a search. Spaces around it don't count. */
export const isQueryLongEnough = (text: string): boolean => text.trim().length >= SEARCH_MIN_QUERY_LENGTH

/** Each name appears once. */
export function getSuggestions(query: string): SearchSuggestion[] {
  const text = normalizeQuery(query)
  if (!isQueryLongEnough(query)) return []
  const { searchData, songs, people } = searchStore.getState()
  const isVisible = createVisibilityFilter()
  const isForThisAge = createAgeRatingFilter()
  const found = new Map<string, SearchSuggestion>()
  const add = (name: unknown, type: string) => {
    if (typeof name === 'string' && name && !found.has(name)) found.set(name, { name, type })
  }

  for (const { slot, suggestion } of SERVICE_SEARCH_TYPES) {
    if (!suggestion) continue
    for (const hit of searchData[slot]) if (isVisible(toCatalogueItem(hit))) add(hit.name, suggestion)
  }
  for (const song of songs) add(song.name, 'Song')
  for (const person of Object.values(people).flat()) add(person.name, 'Actor')
  for (const { type, suggestion } of DEVICE_SEARCH_TYPES) {
    for (const item of liveItems(type)) {
      if (isFoundIn(text, item.name ?? '') && isForThisAge(item)) add(item.name, suggestion)
    }
  }
  return [...found.values()]
}

export function searchInContentData(slot: string): ContentItem[] {
  const { query, searchData } = searchStore.getState()
  const text = normalizeQuery(query)
  if (!isQueryLongEnough(text)) return []
  const live = DEVICE_SEARCH_TYPES.find(kind => kind.slot === slot)
  if (live) return findLive(live.type, text).slice(0, SEARCH_RAIL_RESULT_LIMIT)

  const isVisible = createVisibilityFilter()
  const hits = searchData[slot as keyof SearchData] ?? []
  return hits.map(toCatalogueItem).filter(isVisible).slice(0, SEARCH_RAIL_RESULT_LIMIT)
}

const lettersOf = (name: string) => name.replace(/[^a-z0-9 ]/gi, '').toLowerCase()

type Text = { t?: string }
const textOf = (texts: readonly Text[] = []) => texts.map(({ t }) => t).join(', ')

function findLive(type: string, text: string): ContentItem[] {
  const isVisible = createVisibilityFilter()
  const onAir = type === 'Channels' ? getLiveProgramByChannelId() : undefined
  const matchesOtherFields = ({ _id, ...item }: ContentItem) => {
    const { tags, genres } = item as { tags?: Text[]; genres?: Text[][] }
    return (
      isFoundIn(text, textOf(tags)) ||
      isFoundIn(text, (genres ?? []).map(textOf).join(', ')) ||
      isFoundIn(text, onAir?.get(_id) ?? '')
    )
  }
  const ranked: [ContentItem[], ContentItem[], ContentItem[]] = [[], [], []]
  for (const item of liveItems(type)) {
    const rank = rankTitleMatch(item.name, text)
    if ((rank < 2 || matchesOtherFields(item)) && isVisible(item)) ranked[rank].push(item)
  }
  return ranked.flat()
}

/** 0 if the title begins with the text, 1 if it contains the text, otherwise 2. */
export function rankTitleMatch(title: string | undefined, text: string): 0 | 1 | 2 {
  const name = foldTextForQuery(text, title ?? '')
  const letters = lettersOf(title ?? '')
    .replace(/\s+/g, ' ')
    .trim()
  if (name.startsWith(text) || letters.startsWith(text)) return 0
  return name.includes(text) || letters.includes(text) || matchesIgnoringSpaces(text, name) ? 1 : 2
}
