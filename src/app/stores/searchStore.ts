// The search text and what was last found.
import type { ContentItem } from '../../schemas/contentItem'
import { createStore } from './createStore'

const nothingFound = {
  channels: [] as ContentItem[],
  radio: [] as ContentItem[],
  cams: [] as ContentItem[],
  movies: [] as ContentItem[],
  series: [] as ContentItem[],
  music: [] as ContentItem[],
  courses: [] as ContentItem[],
  podcasts: [] as ContentItem[],
  games: [] as ContentItem[],
  shorts: [] as ContentItem[],
  audiobooks: [] as ContentItem[],
  feeds: [] as ContentItem[],
  verticals: [] as ContentItem[],
}

export type SearchData = typeof nothingFound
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
  /** The service gave no answer to the last search. */
  searchFailed: boolean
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
  searchFailed: false,
}

export const searchStore = createStore<SearchState>(set => ({
  ...initial,
  setQuery: (query, searchType) => set({ searching: true, query, searchType }),
  setSearchResults: (results, people, songs = []) =>
    set({ searchData: { ...nothingFound, ...results }, people, songs }),
  setSearchLoading: searchLoading => set({ searchLoading }),
  resetSearchData: () =>
    set({ searchData: nothingFound, people: {}, songs: [], searchLoading: false, searchFailed: false }),
  reset: () => set(initial),
}))

export const useSearchStore = searchStore
