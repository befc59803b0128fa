// What the viewer has typed into the filter bars of the open pages. Each narrows its own page alone.
import { createStore } from './createStore'

type FilterState = {
  /** By the key of the page's route, which no later page has. */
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
