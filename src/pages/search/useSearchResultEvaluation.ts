// Decides when the search page shows that it is loading, and when that nothing was found.
import { useEffect, useState } from 'react'
import { searchStore, useSearchStore } from '../../base/app/stores/searchStore'
import { isQueryLongEnough } from '../../services/content/catalogue/search/localSearch'
import { useSearchSelector } from '../../services/content/catalogue/search/useSearch'

/** `evaluatedQuery` is the query for which the rails have reported whether they have results. */
export type SearchResultState = { hasContent: boolean; evaluatedQuery: string | undefined }

const getLoadedQuery = () => {
  const { query, searchLoading } = searchStore.getState()
  return searchLoading ? undefined : query
}

export function useSearchResultEvaluation() {
  const [hasContent, handleHasContentChange] = useState(false)
  const [evaluatedQuery, setEvaluatedQuery] = useState<string>()
  const loadedQuery = useSearchSelector(getLoadedQuery)
  // The rails that update in the same render have already reported whether they have results, because their effects
  // run first.
  useEffect(() => setEvaluatedQuery(loadedQuery), [loadedQuery])
  return { hasContent, evaluatedQuery, handleHasContentChange }
}

type Search = { isSearchActive: boolean; hasContent: boolean; searchLoading: boolean; resultsEvaluated: boolean }

export const shouldShowSearchEmptyState = (search: Search): boolean =>
  search.isSearchActive && !search.hasContent && !search.searchLoading && search.resultsEvaluated

export const shouldShowSearchLoadingIndicator = (search: Search): boolean =>
  search.isSearchActive && !search.hasContent && (search.searchLoading || !search.resultsEvaluated)

export const hasSearchResults = (search: Search): boolean =>
  search.isSearchActive && search.hasContent && search.resultsEvaluated

/** Applies a predicate to the current state of the search. */
export const useSearchCondition = (
  { hasContent, evaluatedQuery }: SearchResultState,
  predicate: (search: Search) => boolean,
): boolean =>
  useSearchStore(({ query, searchLoading }) =>
    predicate({
      isSearchActive: isQueryLongEnough(query),
      hasContent,
      searchLoading,
      resultsEvaluated: !searchLoading && evaluatedQuery === query,
    }),
  )
