// The texts in the pages' filter bars.
import { createStore } from './createStore'

type FilterState = {
  /** Queries by the key of the page's route. */
  queries: Readonly<Record<string, string>>
  setQuery(page: string, query: string): void
  clear(): void
}

export const filterStore = createStore<FilterState>(set => ({
  queries: {},
  setQuery: (page, query) =>
    set(({ queries: { [page]: _before, ...others } }) => ({ queries: query ? { ...others, [page]: query } : others })),
  clear: () => set({ queries: {} }),
}))

export const useFilterStore = filterStore
