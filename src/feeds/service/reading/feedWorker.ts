// The worker's own script. It says that it runs, loads one feed, and is ended by who asked.
import type { FeedEpisode, NewsItem, ParsedFeed } from '../feed'
import { type FeedRequest, fetchFeed } from './fetchFeed'

/** A long feed comes in parts: taking it at once would hold up the page. The last answer has all but its entries. */
export type FeedWorkerMessage = 'ready' | { entries: (FeedEpisode | NewsItem)[] } | { feed: ParsedFeed } | 'failed'

const ENTRIES_AT_ONCE = 100

const answer = (message: FeedWorkerMessage): void => postMessage(message)

function send(feed: ParsedFeed): void {
  const entries = 'episodes' in feed ? feed.episodes : feed.newsItems
  for (let at = 0; at < entries.length; at += ENTRIES_AT_ONCE) {
    answer({ entries: entries.slice(at, at + ENTRIES_AT_ONCE) })
  }
  answer({ feed: 'episodes' in feed ? { ...feed, episodes: [] } : { ...feed, newsItems: [] } })
}

addEventListener('message', ({ data }: MessageEvent<FeedRequest>) => {
  fetchFeed(data).then(send, () => answer('failed'))
})
answer('ready')
