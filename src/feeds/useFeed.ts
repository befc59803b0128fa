import { useCallback, useEffect, useState } from 'react'
import { onRetryTrigger } from '../app/routes/retryTriggers'
import type { CatalogueFeed } from './feedNavigation'
import type { FeedSource, ParsedFeed } from './service/feed'
import { loadFeed } from './service/loadFeed'

type FeedState = { loadingState: 'loading' | 'error' | 'finished'; parsedFeed?: ParsedFeed }

export const toFeedSource = ({ url = '', type, images }: CatalogueFeed): FeedSource => ({ url, type, images })

/** Loads the feed anew for each page, for each call of `refreshFeed`, and after a failure with the next occasion. */
export function useFeed(item: CatalogueFeed): FeedState & { refreshFeed: () => void; isRefreshed: boolean } {
  const [state, setState] = useState<FeedState>({ loadingState: 'loading' })
  const [attempt, setAttempt] = useState(0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt loads again
  useEffect(() => {
    const closing = new AbortController()
    const show = (next: FeedState) => closing.signal.aborted || setState(next)
    loadFeed(toFeedSource(item), { closing: closing.signal, triesWithoutName: true }).then(
      parsedFeed => show({ loadingState: 'finished', parsedFeed }),
      () => show({ loadingState: 'error' }),
    )
    return () => closing.abort()
  }, [item, attempt])
  const refreshFeed = useCallback(() => {
    setState({ loadingState: 'loading' })
    setAttempt(count => count + 1)
  }, [])
  // A page without its feed has no button for that.
  const hasFailed = state.loadingState === 'error'
  useEffect(() => (hasFailed ? onRetryTrigger(refreshFeed) : undefined), [hasFailed, refreshFeed])
  return { ...state, refreshFeed, isRefreshed: attempt > 0 }
}
