// Converts the bytes of a feed into the data for its pages.
import hashes from 'murmurhash3js-revisited'
import type { FeedEpisode, FeedNews, FeedPodcast, FeedSource, NewsItem, ParsedFeed } from '../feed'
import { decodeFeed } from './decodeFeed'
import { type FeedDocument, type FeedItem, parseFeed } from './parseFeed'
import { pubDateToEpoch } from './pubDate'
import { sanitizeString } from './sanitizeString'
import {
  categoryTexts,
  extractMarkup,
  extractText,
  type MediaContent,
  memberOf,
  normalizeArray,
  resolveAddress,
} from './xml'

/** Sorts the newest entries first, and those without a date last. */
const newestFirst = <Entry>(entries: Entry[], dateOf: (entry: Entry) => number | undefined): Entry[] =>
  entries.sort((one, other) => (dateOf(other) ?? -Infinity) - (dateOf(one) ?? -Infinity) || 0)

/**
 * Drops the host and the fragment. Texts that aren't absolute URLs share an empty path, and
 * therefore one key.
 */
function splitUrl(url: string): { path: string; query: string } {
  try {
    const { pathname, search } = new URL(url)
    return { path: pathname, query: search }
  } catch {
    return { path: '', query: '' }
  }
}

/** The keys don't depend on the URLs' hosts, which may change. */
export function episodeKeys(urls: readonly string[]): string[] {
  const addresses = urls.map(splitUrl)
  // Collects the different queries of each path. A path with a single query is hashed alone, so a
  // changed "?v=1" doesn't change the key, but "/play?id=1" and "/play?id=2" need their queries to
  // be told apart. A key thus depends on the whole list, which must be passed at once.
  const queries = new Map<string, Set<string>>()
  for (const { path, query } of addresses) queries.set(path, (queries.get(path) ?? new Set()).add(query))
  return addresses.map(({ path, query }) => {
    // The loop above has added each path to the map, so `get` can't return undefined.
    const keySource = queries.get(path)!.size > 1 ? path + query : path
    // Saved progress is tied to these values: a change to the hashed text, its encoding or the
    // seed would detach it from its episode.
    return String(hashes.x86.hash32(new TextEncoder().encode(keySource)))
  })
}

/** Formats a number of seconds as a time. */
export function episodeDuration(text: string | undefined): string | undefined {
  // Texts such as "45:30" already are times, and empty or missing ones stay as they are.
  if (!text || !/^\d+$/.test(text)) return text
  const seconds = Number(text)
  const digits = (value: number) => String(Math.floor(value)).padStart(2, '0')
  const hours = Math.floor(seconds / 3600)
  // For 3725, `hours` is 1, the remaining 125 seconds hold 2 full minutes, and 3725 % 60 leaves 5:
  // "1:02:05". Below an hour that part is omitted, so 65 gives "01:05".
  return `${hours ? `${hours}:` : ''}${digits((seconds % 3600) / 60)}:${digits(seconds % 60)}`
}

const firstUrl = (entries: readonly { url?: string }[]): string | undefined => entries.find(({ url }) => url)?.url

function episodeOf({ audioFiles, cover, media, itunes, ...item }: FeedItem): Omit<FeedEpisode, 'uid' | 'entryId'> {
  // A `url` that is empty but defined is accepted, as it stands for an enclosure without a usable
  // address. If no file has a `url`, the first one still provides its type.
  const audioFile = audioFiles.find(({ url }) => url !== undefined) ?? audioFiles[0]
  const url = audioFile?.url ?? ''
  const group = media.group.find(({ thumbnail }) => thumbnail.length > 0)
  // `||` follows `sanitizeString`, which returns an empty text for a missing value, and `??`
  // follows values that may be undefined. If the chosen file has no type, that of another file is
  // used.
  return {
    title: sanitizeString(item.title),
    description: sanitizeString(item.description) || sanitizeString(item.content),
    duration: episodeDuration(itunes.duration),
    url,
    thumbnail: itunes.image ?? firstUrl(media.thumbnail) ?? group?.thumbnail[0]?.url ?? cover,
    author: sanitizeString(itunes.author),
    mimeType: audioFile?.type ?? audioFiles.find(({ type }) => type)?.type,
    release_date: pubDateToEpoch(item.published),
  }
}

/** Counts from the end of the list, as new episodes at its start must not change the `entryId` of the others. */
function withEntryIds(episodes: Omit<FeedEpisode, 'entryId'>[]): FeedEpisode[] {
  const counts = new Map<string, number>()
  // `reverse` works in place, so it's applied to a copy. Three episodes with the uid "k" get, from
  // newest to oldest, "k-3", "k-2" and "k".
  const withIds = [...episodes].reverse().map(episode => {
    const count = counts.get(episode.uid) ?? 0
    counts.set(episode.uid, count + 1)
    return { ...episode, entryId: count ? `${episode.uid}-${count + 1}` : episode.uid }
  })
  return withIds.reverse()
}

function factsOf({ type, feed, itunes }: FeedDocument, address: string) {
  const isRss = type === 'rss'
  // iTunes categories replace the plain ones if there are any.
  const categories = itunes.category.length > 0 ? itunes.category : categoryTexts(feed.category)
  // A title with attributes is a record, and one without is the value itself.
  const title = memberOf(feed.title, '#text') ?? feed.title
  return {
    title: sanitizeString(title),
    description: sanitizeString(extractMarkup(isRss ? feed.description : feed.subtitle)),
    categories: isRss ? [...new Set(categories)] : [],
    image: isRss ? resolveAddress(memberOf(normalizeArray(feed.image)[0], 'url'), address) : undefined,
  }
}

function transformFeedToPodcast(document: FeedDocument, { url, images }: FeedSource): FeedPodcast {
  const { type, feed, itunes } = document
  const facts = factsOf(document, url)
  const isRss = type === 'rss'
  const image = isRss ? (facts.image ?? itunes.image) : undefined
  const author = sanitizeString(isRss ? itunes.author : extractText(memberOf(normalizeArray(feed.author)[0], 'name')))
  // `||` also passes over an empty `square`.
  const fallback = images?.square || image
  const read = document.items.map(episodeOf)
  // Must run before sorting: `keys`, `read` and `document.items` are matched by their position
  // below.
  const keys = episodeKeys(read.map(({ url }) => url))
  // The id of an Atom entry wins over the key. Only RSS episodes inherit the author of their feed.
  const episodes = read.map((episode, at) => ({
    ...episode,
    uid: document.items[at]?.id || keys[at]!,
    thumbnail: episode.thumbnail || fallback,
    author: episode.author || (isRss ? author : ''),
  }))
  // Sorting has to come before `withEntryIds`, which counts from the last episode. Undated
  // episodes are at the end and so are counted first.
  return {
    ...facts,
    image,
    author,
    updatedAt: isRss ? pubDateToEpoch(extractText(feed.lastBuildDate)) : undefined,
    episodes: withEntryIds(newestFirst(episodes, ({ release_date }) => release_date)),
  }
}

/**
 * Without width and height the size is 0, so such an entry counts as the smallest.
 */
const sizeOf = ({ width, height }: MediaContent): number => width ?? height ?? 0
/**
 * Sorts a copy, because the lists belong to the item.
 */
const bySize = <Entry extends MediaContent>(entries: readonly Entry[]): Entry[] =>
  [...entries].sort((one, other) => sizeOf(one) - sizeOf(other))
/**
 * A stated medium decides alone. Otherwise a file counts as an image unless its type is audio or
 * video, so one without a type does too.
 */
const mayBeImage = ({ medium, type = '' }: MediaContent): boolean =>
  medium ? medium === 'image' : !/^(audio|video)/i.test(type)

/** Prefers an image from a group to those outside of groups. */
function newsImage({ media: { group: groups, content, thumbnail } }: FeedItem): string | undefined {
  // A group with a thumbnail is preferred, even if an earlier group has an image among its
  // contents.
  const group = groups.find(one => firstUrl(one.thumbnail)) ?? groups.find(one => one.content.some(mayBeImage))
  // The smallest is enough here: of thumbnails with widths 640 and 120, the second is taken.
  const grouped = group && (bySize(group.thumbnail)[0]?.url ?? bySize(group.content.filter(mayBeImage))[0]?.url)
  // A file that states its medium must also state a size, while one without a medium is accepted
  // without it.
  const alone = content.filter(one => mayBeImage(one) && (!one.medium || sizeOf(one) > 0))
  // `filter` has created a new list, so sorting it leaves the item's own list unchanged.
  const [largest] = alone.sort((one, other) => sizeOf(other) - sizeOf(one))
  return grouped ?? largest?.url ?? firstUrl(thumbnail)
}

function transformFeedToNews(document: FeedDocument, { url, images }: FeedSource): FeedNews {
  const { type, feed } = document
  const isRss = type === 'rss'
  const facts = factsOf(document, url)
  const [link] = normalizeArray(feed.link)
  // The operator's images come before the feed's own, and the widescreen one before the
  // background.
  const fallback = images?.widescreen || images?.background || facts.image
  // The thumbnails of an Atom entry come before its groups; in RSS, those outside a group are the
  // last choice of `newsImage`. `genres` drops duplicates but keeps their order.
  const newsItems = document.items.map(
    (item): NewsItem => ({
      title: sanitizeString(item.title),
      description: sanitizeString(item.description) || sanitizeString(item.content),
      image: (isRss ? undefined : firstUrl(item.media.thumbnail)) ?? newsImage(item) ?? item.cover ?? fallback,
      author: sanitizeString(item.author),
      genres: [...new Set(item.category)],
      publishedAt: pubDateToEpoch(item.published),
    }),
  )
  return {
    ...facts,
    image: isRss ? facts.image : resolveAddress(memberOf(link, '@_href'), url),
    updatedAt: isRss ? pubDateToEpoch(extractText(feed.lastBuildDate) || extractText(feed.pubDate)) : undefined,
    newsItems: newestFirst(newsItems, ({ publishedAt }) => publishedAt),
  }
}

export type RawFeed = { bytes: Uint8Array; contentType: string; source: FeedSource }

/**
 * Decoding comes first, as the parser needs text. Errors are passed on to the caller.
 */
export function readFeed({ bytes, contentType, source }: RawFeed): ParsedFeed {
  const document = parseFeed(decodeFeed(bytes, contentType), source.url)
  // Any type other than "News", even a missing one, gives a podcast.
  return source.type === 'News' ? transformFeedToNews(document, source) : transformFeedToPodcast(document, source)
}
