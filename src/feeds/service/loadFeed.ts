import { BACKEND_ENDPOINTS } from '../../app/deployment/globals'
import { withStallTimeout } from '../../content/fetchJson'
import type { FeedEpisode, FeedSource, NewsItem, ParsedFeed } from './feed'
import type { FeedWorkerMessage } from './reading/feedWorker'
import type { FeedRequest } from './reading/fetchFeed'

/** For all requests and the reading together. A worker may never say anything, so its own clock would be none. */
const LONGEST_LOADING_MS = 45_000

function startWorker(): Worker | undefined {
  try {
    return new Worker(new URL('./reading/feedWorker.ts', import.meta.url), { type: 'module' })
  } catch {
    return undefined
  }
}

async function loadInPage(request: FeedRequest, closing: AbortSignal): Promise<ParsedFeed> {
  const { fetchFeed } = await import('./reading/fetchFeed')
  return fetchFeed(request, closing)
}

function loadInWorker(worker: Worker, request: FeedRequest, closing: AbortSignal): Promise<ParsedFeed> {
  let isRunning = false
  const entries: (FeedEpisode | NewsItem)[] = []
  return new Promise<ParsedFeed>((resolve, reject) => {
    const fail = () => reject(new Error('The feed could not be loaded'))
    closing.addEventListener('abort', fail)
    // One that has started and then breaks down would take the page with it.
    worker.onerror = () => (isRunning ? fail() : resolve(loadInPage(request, closing)))
    worker.onmessage = ({ data }: MessageEvent<FeedWorkerMessage>) => {
      if (data === 'ready') {
        isRunning = true
        worker.postMessage(request)
      } else if (data === 'failed') fail()
      else if ('entries' in data) entries.push(...data.entries)
      else resolve({ ...data.feed, ['episodes' in data.feed ? 'episodes' : 'newsItems']: entries })
    }
  }).finally(() => worker.terminate())
}

type Options = Pick<FeedRequest, 'triesWithoutName'> & {
  /** The page that asks has closed. */
  closing: AbortSignal
}

/** Loads a feed beside the page, which a long one would hold up; in the page itself only where there are no workers. */
export function loadFeed(source: FeedSource, { closing, ...options }: Options): Promise<ParsedFeed> {
  const request = { source, proxy: BACKEND_ENDPOINTS.production.proxy, ...options }
  const worker = startWorker()
  return withStallTimeout(
    loading => (worker ? loadInWorker(worker, request, loading) : loadInPage(request, loading)),
    closing,
    LONGEST_LOADING_MS,
  )
}
