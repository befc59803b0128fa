// When the search page says that nothing was found, and when that it is still looking.
import { useEffect, useState } from 'react'
import { searchStore, useSearchStore } from '../../app/stores/searchStore'
import { isSearchable } from '../../content/catalogue/search/localSearch'
import { useSearchSelector } from '../../content/catalogue/search/useSearch'

/** `evaluatedQuery`: the last one for which all rails have told what they hold. */
export type Evaluation = { hasContent: boolean; evaluatedQuery: string | undefined }

const filledQuery = () => {
  const { query, searchLoading } = searchStore.getState()
  return searchLoading ? undefined : query
}

export function useSearchResultEvaluation() {
  const [hasContent, handleHasContentChange] = useState(false)
  const [evaluatedQuery, setEvaluatedQuery] = useState<string>()
  const filled = useSearchSelector(filledQuery)
  // The rails are filled in the same moment, and have told what they hold before this runs.
  useEffect(() => setEvaluatedQuery(filled), [filled])
  return { hasContent, evaluatedQuery, handleHasContentChange }
}

type Search = { isSearchActive: boolean; hasContent: boolean; searchLoading: boolean; resultsEvaluated: boolean }

export const shouldShowSearchEmptyState = (search: Search): boolean =>
  search.isSearchActive && !search.hasContent && !search.searchLoading && search.resultsEvaluated

export const shouldShowSearchLoadingIndicator = (search: Search): boolean =>
  search.isSearchActive && !search.hasContent && (search.searchLoading || !search.resultsEvaluated)

export const hasSearchResults = (search: Search): boolean =>
  search.isSearchActive && search.hasContent && search.resultsEvaluated

/** Whether such a predicate holds now. The caller is drawn again only when that changes, not for each letter. */
export const useSearchState = (
  { hasContent, evaluatedQuery }: Evaluation,
  holds: (search: Search) => boolean,
): boolean =>
  useSearchStore(({ query, searchLoading }) =>
    holds({
      isSearchActive: isSearchable(query),
      hasContent,
      searchLoading,
      resultsEvaluated: !searchLoading && evaluatedQuery === query,
    }),
  )
