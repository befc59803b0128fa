import { useCallback, useEffect, useState } from 'react'
import { onRetryTrigger } from '../../base/app/routes/retryTriggers'
import type { FeedSource, ParsedFeed } from '../../services/feeds/feed'
import { loadFeed } from '../../services/feeds/loadFeed'
import type { CatalogueFeed } from './navigation'

type FeedState = { loadingState: 'loading' | 'error' | 'finished'; parsedFeed?: ParsedFeed }

export const toFeedSource = ({ url = '', type, images }: CatalogueFeed): FeedSource => ({ url, type, images })

/** Loads the feed, and after a failure again at the next retry trigger. */
export function useFeed(item: CatalogueFeed): FeedState & { refreshFeed: () => void; isRefreshed: boolean } {
  const [state, setState] = useState<FeedState>({ loadingState: 'loading' })
  const [attempt, setAttempt] = useState(0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt loads again
  useEffect(() => {
    const controller = new AbortController()
    const show = (next: FeedState) => controller.signal.aborted || setState(next)
    loadFeed(toFeedSource(item), { pageSignal: controller.signal, retriesWithoutUserAgent: true }).then(
      parsedFeed => show({ loadingState: 'finished', parsedFeed }),
      () => show({ loadingState: 'error' }),
    )
    return () => controller.abort()
  }, [item, attempt])
  const refreshFeed = useCallback(() => {
    setState({ loadingState: 'loading' })
    setAttempt(count => count + 1)
  }, [])
  // A page without its feed has no refresh button, so the feed is loaded again at the next retry trigger.
  const hasFailed = state.loadingState === 'error'
  useEffect(() => (hasFailed ? onRetryTrigger(refreshFeed) : undefined), [hasFailed, refreshFeed])
  return { ...state, refreshFeed, isRefreshed: attempt > 0 }
}
