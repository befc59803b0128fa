// The search text and what was last found.
import type { ContentItem, ContentTypeName } from '../../schemas/contentItem'
import { CONTENT_TYPE_CONFIG, CONTENT_TYPES, type ContentTypeConfig } from '../items/contentTypes'
import { createStore } from './createStore'

export const isSearchableType = (type: ContentTypeName) => type !== 'Playlists' && type !== 'Recordings'

export type SearchSlot = ContentTypeConfig['profileKey'] | 'radio'

/** Where the hits of a type go. */
export const searchSlotOf = (type: ContentTypeName): SearchSlot =>
  type === 'Radios' ? 'radio' : CONTENT_TYPE_CONFIG[type].profileKey

export type SearchData = Record<SearchSlot, ContentItem[]>

const nothingFound = Object.fromEntries(
  CONTENT_TYPES.filter(isSearchableType).map(type => [searchSlotOf(type), []]),
) as unknown as SearchData

export type SearchPeople = Record<string, Record<string, unknown>[]>
export type SearchSong = Record<string, unknown>
// A chosen suggestion: which kind of item, and its text.
type SearchType = { search: 'Title' | 'Actor'; type: string; autocomplete: string }

type SearchState = {
  query: string
  searching: boolean
  searchType: SearchType | undefined
  searchData: SearchData
  people: SearchPeople
  songs: SearchSong[]
  searchLoading: boolean
  /** The key of the text that says why the last search found nothing out; else empty. */
  searchFault: string
  /** Whatever is searched for after a suggestion is no longer that suggestion. */
  setQuery(query: string, suggestion?: SearchType): void
  setSearchResults(results: Partial<SearchData>, people: SearchPeople, songs?: SearchSong[]): void
  setSearchLoading(searchLoading: boolean): void
  resetSearchData(): void
  /** For another viewer. */
  reset(): void
}

const initial = {
  query: '',
  searching: false,
  searchType: undefined,
  searchData: nothingFound,
  people: {},
  songs: [],
  searchLoading: false,
  searchFault: '',
}

export const searchStore = createStore<SearchState>(set => ({
  ...initial,
  setQuery: (query, searchType) => set({ searching: true, query, searchType }),
  setSearchResults: (results, people, songs = []) =>
    set({ searchData: { ...nothingFound, ...results }, people, songs }),
  setSearchLoading: searchLoading => set({ searchLoading }),
  resetSearchData: () =>
    set({ searchData: nothingFound, people: {}, songs: [], searchLoading: false, searchFault: '' }),
  reset: () => set(initial),
}))

export const useSearchStore = searchStore
