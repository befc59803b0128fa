// Types of a parsed feed. All texts are plain text. URLs are http or https, but an image may also be the name of one of
// the operator's files.

/** The catalogue's data of a feed that is needed to load it. */
export type FeedSource = {
  url: string
  type?: string
  images?: { square?: string; widescreen?: string; background?: string } | null
}

type FeedFacts = {
  title: string
  description: string
  image?: string
  /** Without duplicates, in the feed's order. */
  categories: string[]
  /** Unix seconds. */
  updatedAt?: number
}

export type FeedPodcast = FeedFacts & { author: string; episodes: FeedEpisode[] }
export type FeedNews = FeedFacts & { newsItems: NewsItem[] }
export type ParsedFeed = FeedPodcast | FeedNews

export type FeedEpisode = {
  /** Key of the episode's saved progress. In an RSS feed, episodes with the same URL share it. */
  uid: string
  /** Like `uid`, but unique within the feed. */
  entryId: string
  title: string
  description: string
  /** As written in the feed. If that is a number of seconds, it is formatted as a time. */
  duration?: string
  /** Empty if the feed contains no URL for the episode. */
  url: string
  thumbnail?: string
  author: string
  mimeType?: string
  /** Unix seconds. */
  release_date?: number
}

export type NewsItem = {
  title: string
  description: string
  image?: string
  author: string
  genres: string[]
  /** Unix seconds. */
  publishedAt?: number
}
