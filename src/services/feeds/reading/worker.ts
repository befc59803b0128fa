/*
 * Loads a feed for each message from the page and posts the result back in parts. The entries go
 * first, in batches, and the feed itself follows with an empty list, which marks the end. If
 * loading fails, "failed" is posted instead.
 */
import type { FeedEpisode, NewsItem, ParsedFeed } from '../feed'
import { type FeedRequest, fetchFeed } from './fetchFeed'

/** The entries come in batches, because receiving a long feed at once would block the page. */
export type FeedWorkerMessage = 'ready' | { entries: (FeedEpisode | NewsItem)[] } | { feed: ParsedFeed } | 'failed'

const BATCH_SIZE = 100

const postToPage = (message: FeedWorkerMessage): void => postMessage(message)

function postFeed(feed: ParsedFeed): void {
  const entries = 'episodes' in feed ? feed.episodes : feed.newsItems
  // 250 entries are sent as 100, 100 and 50; an empty list sends no batch.
  for (let at = 0; at < entries.length; at += BATCH_SIZE) {
    postToPage({ entries: entries.slice(at, at + BATCH_SIZE) })
  }
  postToPage({ feed: 'episodes' in feed ? { ...feed, episodes: [] } : { ...feed, newsItems: [] } })
}

addEventListener('message', ({ data }: MessageEvent<FeedRequest>) => {
  fetchFeed(data).then(postFeed, () => postToPage('failed'))
})
// Comes last, so that the listener exists when the page sends its request.
postToPage('ready')
