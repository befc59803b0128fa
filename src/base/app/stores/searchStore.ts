import type { ContentItem, ContentTypeName } from '../../schemas/contentItem'
import { CONTENT_TYPE_CONFIG, CONTENT_TYPES, type ContentTypeConfig } from '../items/contentTypes'
import { createStore } from './createStore'

export const isSearchableType = (type: ContentTypeName) => type !== 'Playlists' && type !== 'Recordings'

export type SearchDataKey = ContentTypeConfig['profileKey'] | 'radio'

/** The key of a type's results in `SearchData`. */
export const searchDataKeyOf = (type: ContentTypeName): SearchDataKey =>
  type === 'Radios' ? 'radio' : CONTENT_TYPE_CONFIG[type].profileKey

export type SearchData = Record<SearchDataKey, ContentItem[]>

const NO_RESULTS = Object.fromEntries(
  CONTENT_TYPES.filter(isSearchableType).map(type => [searchDataKeyOf(type), []]),
) as unknown as SearchData

export type SearchPeople = Record<string, Record<string, unknown>[]>
export type SearchSong = Record<string, unknown>
// A chosen suggestion: the kind of item, and its text.
type SearchType = { search: 'Title' | 'Actor'; type: string; autocomplete: string }

type SearchState = {
  query: string
  searchType: SearchType | undefined
  searchData: SearchData
  people: SearchPeople
  songs: SearchSong[]
  searchLoading: boolean
  /** The text key of the error in the last search; an empty string without an error. */
  searchFault: string
  /** Without `suggestion`, the query no longer belongs to the last chosen suggestion. */
  setQuery(query: string, suggestion?: SearchType): void
  setSearchResults(results: Partial<SearchData>, people: SearchPeople, songs?: SearchSong[]): void
  setSearchLoading(searchLoading: boolean): void
  resetSearchData(): void
  reset(): void
}

const initial = {
  query: '',
  searchType: undefined,
  searchData: NO_RESULTS,
  people: {},
  songs: [],
  searchLoading: false,
  searchFault: '',
}

export const searchStore = createStore<SearchState>(set => ({
  ...initial,
  setQuery: (query, searchType) => set({ query, searchType }),
  setSearchResults: (results, people, songs = []) => set({ searchData: { ...NO_RESULTS, ...results }, people, songs }),
  setSearchLoading: searchLoading => set({ searchLoading }),
  resetSearchData: () => set({ searchData: NO_RESULTS, people: {}, songs: [], searchLoading: false, searchFault: '' }),
  reset: () => set(initial),
}))

export const useSearchStore = searchStore
