import { BACKEND_ENDPOINTS, getGlobals } from '../../base/app/deployment/globals'
import { withStallTimeout } from '../content/fetchJson'
import type { FeedEpisode, FeedSource, NewsItem, ParsedFeed } from './feed'
import type { FeedRequest } from './reading/fetchFeed'
import type { FeedWorkerMessage } from './reading/worker'

/** This limit also ends a load whose worker has failed without any message. */
const LOAD_TIMEOUT_MS = 45_000

function startWorker(): Worker | undefined {
  try {
    return new Worker(new URL('./reading/worker.ts', import.meta.url), { type: 'module' })
  } catch {
    return undefined
  }
}

async function loadInPage(request: FeedRequest, pageSignal: AbortSignal): Promise<ParsedFeed> {
  const { fetchFeed } = await import('./reading/fetchFeed')
  return fetchFeed(request, pageSignal)
}

function loadInWorker(worker: Worker, request: FeedRequest, pageSignal: AbortSignal): Promise<ParsedFeed> {
  let hasStarted = false
  const entries: (FeedEpisode | NewsItem)[] = []
  return new Promise<ParsedFeed>((resolve, reject) => {
    const fail = () => reject(new Error('The feed could not be loaded'))
    pageSignal.addEventListener('abort', fail)
    // A feed that crashes a worker after its start isn't loaded in the page, which could crash too.
    worker.onerror = () => (hasStarted ? fail() : resolve(loadInPage(request, pageSignal)))
    worker.onmessage = ({ data }: MessageEvent<FeedWorkerMessage>) => {
      if (data === 'ready') {
        hasStarted = true
        worker.postMessage(request)
      } else if (data === 'failed') fail()
      else if ('entries' in data) entries.push(...data.entries)
      else resolve({ ...data.feed, ['episodes' in data.feed ? 'episodes' : 'newsItems']: entries })
    }
  }).finally(() => worker.terminate())
}

type Options = Pick<FeedRequest, 'retriesWithoutUserAgent'> & {
  /** Cancels the load, such as when the page closes. */
  pageSignal: AbortSignal
}

/** Loads a feed in a worker, or in the page if starting one fails. */
export function loadFeed(source: FeedSource, { pageSignal, ...options }: Options): Promise<ParsedFeed> {
  const request = { source, proxy: BACKEND_ENDPOINTS.production.proxy || getGlobals().ProxyUrl, ...options }
  const worker = startWorker()
  return withStallTimeout(
    loading => (worker ? loadInWorker(worker, request, loading) : loadInPage(request, loading)),
    pageSignal,
    LOAD_TIMEOUT_MS,
  )
}
