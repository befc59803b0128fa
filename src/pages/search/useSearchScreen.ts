import { useDeferredValue, useEffect, useState } from 'react'
import { searchStore, useSearchStore } from '../../base/app/stores/searchStore'
import { getSuggestions, isQueryLongEnough } from '../../services/content/catalogue/search/localSearch'
import { useSearchSelector } from '../../services/content/catalogue/search/useSearch'
import { refreshTodaysGuide } from '../../services/content/guide/epgBundles'
import { addSearchToHistory } from '../../services/profiles/lists/searchHistory'
import { useSearchApiFetch } from './useSearchApiFetch'
import { useSearchResultEvaluation } from './useSearchResultEvaluation'

/** Sets the text of the search. */
export const setValue = (query: string) => searchStore.getState().setQuery(query)

/**
 * Returns the text handler for a page that opens with the previous query. If the first key types a character other than
 * a space, that character replaces the query.
 */
export function replaceQueryOnFirstLetter(): (text: string) => void {
  let { query: previous } = searchStore.getState()
  return text => {
    const added =
      searchStore.getState().query === previous && text.startsWith(previous) ? text.slice(previous.length) : ''
    setValue(/^\S/.test(added) ? added : text)
    previous = ''
  }
}

export const saveSearchToHistory = () => addSearchToHistory(searchStore.getState().query)

export function useSearchScreen() {
  useSearchApiFetch()
  // Refreshes the guide, because the search also finds channels by their current programme.
  useEffect(() => void refreshTodaysGuide(), [])
  const evaluation = useSearchResultEvaluation()
  // The typed letter is rendered before the list of elements changes.
  const showsResults = useDeferredValue(useSearchStore(({ query }) => isQueryLongEnough(query)))
  return { ...evaluation, showsResults }
}

/** Names from the search results. */
export function useSuggestions() {
  const [read] = useState(createSuggestionsReader)
  return useSearchSelector(read)
}

/** Creates a function that caches the suggestions. */
function createSuggestionsReader() {
  let last: { searchData: object; people: object; suggestions: ReturnType<typeof getSuggestions> } | undefined
  return () => {
    const { query, searchData, people } = searchStore.getState()
    if (last?.searchData !== searchData || last.people !== people) {
      last = { searchData, people, suggestions: getSuggestions(query) }
    }
    return last.suggestions
  }
}
