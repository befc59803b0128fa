// The text of a page's filter bar.
import { createStore } from './createStore'

type FilterState = {
  query: string
  setQuery(query: string): void
  clear(): void
}

export const filterStore = createStore<FilterState>(set => ({
  query: '',
  setQuery: query => set({ query }),
  clear: () => set({ query: '' }),
}))

export const useFilterStore = filterStore
