import { useEffect } from 'react'
import { backoffDelay } from '../../base/app/clocks/jitter'
import { SEARCH_DEBOUNCE_MS } from '../../base/app/constants'
import { searchStore } from '../../base/app/stores/searchStore'
import { onReachable } from '../../base/host/reachability'
import { isQueryLongEnough } from '../../services/content/catalogue/search/localSearch'
import { fetchContentSearch } from '../../services/content/catalogue/search/search'

/** Sends the query to the service once the viewer pauses typing. */
export function useSearchApiFetch(): void {
  useEffect(() => {
    const textOf = ({ query }: { query: string }) => query.trim()
    let text = textOf(searchStore.getState())
    let cancel = startSearch(text)
    const stopListening = searchStore.subscribe(state => {
      if (textOf(state) === text) return
      text = textOf(state)
      cancel()
      cancel = startSearch(text)
    })
    const stopWaiting = onReachable(() => {
      if (!searchStore.getState().searchFault) return
      cancel()
      cancel = startSearch(text)
    })
    return () => {
      stopListening()
      stopWaiting()
      cancel()
    }
  }, [])
}

function startSearch(text: string): () => void {
  const { resetSearchData, setSearchLoading } = searchStore.getState()
  if (!isQueryLongEnough(text)) {
    resetSearchData()
    return () => {}
  }
  const request = new AbortController()
  setSearchLoading(true)
  const timer = setTimeout(() => void search(text, request.signal), SEARCH_DEBOUNCE_MS)
  return () => {
    clearTimeout(timer)
    request.abort()
  }
}

async function search(text: string, signal: AbortSignal, failures = 0): Promise<void> {
  const { slots, people, songs, fault = '' } = await fetchContentSearch(text, signal)
  if (signal.aborted) return
  // A failed retry leaves the store as it is, because the first failure is already stored.
  if (!fault || failures === 0) {
    searchStore.getState().setSearchResults(slots, people, songs)
    searchStore.setState({ searchFault: fault, searchLoading: false })
  }
  // Retries automatically: the page has no retry button.
  if (fault) setTimeout(() => signal.aborted || void search(text, signal, failures + 1), backoffDelay(failures))
}
