// A feed as its pages know it. All texts are plain and all addresses are http or https.

/** What the catalogue says of a feed, as far as reading it needs that. */
export type FeedSource = {
  url: string
  type?: string
  images?: { square?: string; widescreen?: string; background?: string } | null
}

type FeedFacts = {
  title: string
  description: string
  image?: string
  /** Each once, in the feed's order. */
  categories: string[]
  /** Unix seconds. */
  updatedAt?: number
}

export type FeedPodcast = FeedFacts & { author: string; episodes: FeedEpisode[] }
export type FeedNews = FeedFacts & { newsItems: NewsItem[] }
export type ParsedFeed = FeedPodcast | FeedNews

export type FeedEpisode = {
  /** The key of its progress. Episodes with the same address share it. */
  uid: string
  /** The same, but its own. */
  entryId: string
  title: string
  description: string
  /** As the feed writes it, or made of its seconds. */
  duration?: string
  /** Empty where the feed has none. */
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
