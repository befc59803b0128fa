// Types of a feed, in which images are URLs or names of the operator's files.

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
  /** Key of the episode's saved progress. */
  uid: string
  /** Distinguishes episodes with the same `uid`. */
  entryId: string
  title: string
  description: string
  /** A number of seconds in the feed is formatted as a time. */
  duration?: string
  /** An episode with an empty URL can't be played. */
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
