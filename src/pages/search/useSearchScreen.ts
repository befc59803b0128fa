// What the two layouts of the search page share. None of it changes with a letter: what shows the query reads it itself.
import { useDeferredValue, useEffect, useState } from 'react'
import { searchStore, useSearchStore } from '../../app/stores/searchStore'
import { getSuggestions, isSearchable } from '../../content/catalogue/search/localSearch'
import { useSearchSelector } from '../../content/catalogue/search/useSearch'
import { refreshTodaysGuide } from '../../content/guide/epgBundles'
import { addSearchToHistory } from '../../profiles/service/lists/searchHistory'
import { useSearchApiFetch } from './useSearchApiFetch'
import { useSearchResultEvaluation } from './useSearchResultEvaluation'

export const setValue = (query: string) => searchStore.getState().setQuery(query)

/**
 * For the keys of a page that has just opened, which still shows what was last looked for: the first letter begins a new
 * search. "del" and a space go on with the old one.
 */
export function replaceQueryOnFirstLetter(): (text: string) => void {
  let { query: old } = searchStore.getState()
  return text => {
    const added = searchStore.getState().query === old && text.startsWith(old) ? text.slice(old.length) : ''
    setValue(/^\S/.test(added) ? added : text)
    old = ''
  }
}

export const saveSearchToHistory = () => addSearchToHistory(searchStore.getState().query)

export function useSearchScreen() {
  useSearchApiFetch()
  // Channels are found by what they show now.
  useEffect(() => void refreshTodaysGuide(), [])
  const evaluation = useSearchResultEvaluation()
  // The third letter is drawn before the list of elements changes.
  const showsResults = useDeferredValue(useSearchStore(({ query }) => isSearchable(query)))
  return { ...evaluation, showsResults }
}

/** They follow the arrival of results, not each letter. */
export function useSuggestions() {
  const [read] = useState(suggestionsOfResults)
  return useSearchSelector(read)
}

/** Each page has its own: the next one may be another viewer's. */
function suggestionsOfResults() {
  let last: { searchData: object; people: object; suggestions: ReturnType<typeof getSuggestions> } | undefined
  return () => {
    const { query, searchData, people } = searchStore.getState()
    if (last?.searchData !== searchData || last.people !== people) {
      last = { searchData, people, suggestions: getSuggestions(query) }
    }
    return last.suggestions
  }
}
