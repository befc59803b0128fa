import { useEffect } from 'react'
import { backoffDelay } from '../../app/clocks/jitter'
import { SEARCH_DEBOUNCE_MS } from '../../app/constants'
import { searchStore } from '../../app/stores/searchStore'
import { isSearchable } from '../../content/catalogue/search/localSearch'
import { fetchContentSearch } from '../../content/catalogue/search/search'
import { onReachable } from '../../host/reachability'

/** Asks the service once the viewer pauses. Only the answer to what stands in the field now is kept. */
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
  if (!isSearchable(text)) {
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
  // Another failure changes nothing, and would only have the page drawn anew.
  if (!fault || failures === 0) {
    searchStore.getState().setSearchResults(slots, people, songs)
    searchStore.setState({ searchFault: fault, searchLoading: false })
  }
  // Nothing else tells that the service answers again, and the viewer has no button for it.
  if (fault) setTimeout(() => signal.aborted || void search(text, signal, failures + 1), backoffDelay(failures))
}
