// Parses the text of an RSS 2.0 or Atom document.
import { XMLParser } from 'fast-xml-parser'
import {
  categoryTexts,
  extractMarkup,
  extractText,
  type Itunes,
  isImage,
  isRecord,
  type MediaContent,
  type MediaThumbnail,
  memberOf,
  normalizeArray,
  parseMediaContent,
  parseMediaThumbnail,
  resolveAddress,
  resolveItunes,
  type XmlRecord,
} from './xml'

/** Limits against malicious entities that the document declares itself. */
const FEED_PARSER_OPTIONS = {
  processEntities: {
    enabled: true,
    maxTotalExpansions: 100_000,
    maxExpandedLength: 10_000_000,
    appliesTo: 'external',
  },
} as const

/**
 * An empty `url` isn't the same as a missing one: `episodeOf` takes the first file whose `url` is
 * defined, even if it's empty.
 */
type AudioFile = { url?: string; type?: string }

type MediaGroup = { content: MediaContent[]; thumbnail: MediaThumbnail[]; description?: string }

/**
 * Elements directly in an item stay apart from those in its groups, because `newsImage` picks the
 * smallest image of a group but the largest one outside.
 */
type Media = { content: MediaContent[]; thumbnail: MediaThumbnail[]; group: MediaGroup[] }

export type FeedItem = {
  title?: string
  description?: string
  content?: string
  author?: string
  /**
   * The date as written; `pubDateToEpoch` converts it later and may find it invalid.
   */
  published?: string
  /**
   * Set for Atom entries only; without it, the `uid` of an episode is derived from the URL of its
   * file.
   */
  id?: string
  category: string[]
  /** The files that an episode may play, in order of preference. */
  audioFiles: AudioFile[]
  /** URL of an image among the enclosures. */
  cover?: string
  media: Media
  itunes: Itunes
}

export type FeedDocument = {
  type: 'rss' | 'atom'
  /** The parsed `channel` or `feed` element. */
  feed: XmlRecord
  itunes: Itunes
  items: FeedItem[]
}

/**
 * Paths as the parser reports them, joined with dots from the root. Combined with the names below,
 * they make `rss.channel.item.title` a stop node, whose content stays raw text for
 * `extractMarkup`.
 */
const ITEM_PATHS = ['rss.channel.item', 'feed.entry']
const MARKUP_ELEMENTS = ['title', 'description', 'content:encoded', 'content', 'summary']

/**
 * Attribute values are converted, so `width="640"` is read as the number 640; `extractText` turns
 * such values back into texts where needed. An element with attributes becomes a record, a plain
 * one a single value, and a repeated one an array, which is why the readers go through `memberOf`
 * and `normalizeArray`.
 */
const parser = new XMLParser({
  ...FEED_PARSER_OPTIONS,
  ignoreAttributes: false,
  parseAttributeValue: true,
  // Also decodes numeric references.
  htmlEntities: true,
  stopNodes: [
    'rss.channel.description',
    'feed.subtitle',
    ...ITEM_PATHS.flatMap(item => MARKUP_ELEMENTS.map(element => `${item}.${element}`)),
  ],
  // Texts of items aren't converted: a title "007" must not become a number.
  tagValueProcessor: (_name, text, path) => (ITEM_PATHS.some(item => String(path).startsWith(item)) ? null : text),
})

function mediaOf(source: XmlRecord, address: string): Media {
  // Works for an item and for a group alike; a group that isn't a record has no members and yields
  // empty lists.
  const read = (from: unknown) => ({
    content: parseMediaContent(memberOf(from, 'media:content'), address),
    thumbnail: parseMediaThumbnail(memberOf(from, 'media:thumbnail'), address),
  })
  const group = normalizeArray(source['media:group']).map(one => ({
    ...read(one),
    description: extractText(memberOf(one, 'media:description')),
  }))
  return { ...read(source), group }
}

const enclosuresOf = (value: unknown, address: string): AudioFile[] =>
  normalizeArray(value).map(enclosure => {
    // An attribute wins over a child element of the same name.
    const field = (name: string) => memberOf(enclosure, `@_${name}`) ?? memberOf(enclosure, name)
    // An unusable address becomes an empty text instead of undefined, so the enclosure still takes
    // precedence over a `media:content` in `episodeOf`.
    return { url: resolveAddress(field('url'), address) ?? '', type: extractText(field('type')) }
  })

function selectAudioFiles(files: MediaContent[]): AudioFile[] {
  // Of cover.jpg and ep.mp3, only ep.mp3 remains, but cover.jpg alone is kept. The result is thus
  // empty only if there were no files.
  const audioFiles = files.filter(file => !isImage(file))
  return audioFiles.length > 0 ? audioFiles : files
}

function rssItem(item: XmlRecord, address: string): FeedItem {
  const enclosures = enclosuresOf(item.enclosure, address)
  const media = mediaOf(item, address)
  // `||` also passes over empty elements, so an empty `content:encoded` gives way to `content`.
  // Enclosures are listed before media elements because the order decides which file is played.
  return {
    title: extractMarkup(item.title),
    description: extractMarkup(item.description),
    content: extractMarkup(item['content:encoded']) || extractMarkup(item.content),
    author: extractText(item.author) || extractText(item['dc:creator']),
    published: extractText(item.pubDate) || extractText(item['dc:date']),
    category: categoryTexts(item.category),
    audioFiles: selectAudioFiles([...enclosures, ...media.content]),
    cover: enclosures.find(isImage)?.url || undefined,
    media,
    itunes: resolveItunes(item, address),
  }
}

/** In Atom feeds, an episode may be a link instead of a media element. */
const linkedEnclosures = (links: unknown, address: string): AudioFile[] =>
  normalizeArray(links)
    .filter(link => memberOf(link, '@_rel') === 'enclosure')
    .map(link => ({
      url: resolveAddress(memberOf(link, '@_href'), address),
      type: extractText(memberOf(link, '@_type')),
    }))

function atomEntry(entry: XmlRecord, address: string): FeedItem {
  const media = mediaOf(entry, address)
  const enclosures = linkedEnclosures(entry.link, address)
  // Media elements come before linked files here, the reverse of RSS. `??` lets an empty summary
  // stand, so the description of a group is used only if `extractMarkup` finds no summary at all.
  return {
    title: extractMarkup(entry.title),
    description: extractMarkup(entry.summary) ?? media.group.find(({ description }) => description)?.description,
    content: extractMarkup(entry.content),
    author: extractText(memberOf(normalizeArray(entry.author)[0], 'name')),
    published: extractText(entry.published) || extractText(entry.updated),
    id: extractText(entry.id),
    category: [],
    audioFiles: selectAudioFiles([...media.content, ...enclosures]),
    cover: enclosures.find(isImage)?.url,
    media,
    itunes: { category: [] },
  }
}

function readDocument(text: string, address: string): FeedDocument {
  const document: unknown = parser.parse(text)
  // The first channel counts. An empty `<channel/>` is parsed to an empty text, not to undefined,
  // so it still makes the document an RSS feed, just without items.
  const [channel] = normalizeArray(memberOf(memberOf(document, 'rss'), 'channel'))
  const atom = memberOf(document, 'feed')
  const type = channel === undefined ? 'atom' : 'rss'
  const found = channel ?? atom
  if (found === undefined) throw new Error('Unrecognized feed format. Expected RSS or Atom feed.')
  const feed = isRecord(found) ? found : {}
  const [items, read] = type === 'rss' ? [feed.item, rssItem] : [feed.entry, atomEntry]
  // An empty `<item/>` isn't a record either, but it's kept as an item without values, not
  // dropped.
  return {
    type,
    feed,
    itunes: resolveItunes(feed, address),
    items: normalizeArray(items).map(item => read(isRecord(item) ? item : {}, address)),
  }
}

/** `address` is the URL of the feed, against which relative URLs are resolved. */
export function parseFeed(text: string, address: string): FeedDocument {
  try {
    return readDocument(text, address)
  } catch (error) {
    // Errors of the parser and of `readDocument` get the same prefix. A thrown value that isn't an
    // `Error` is written into the message itself.
    throw new Error(`Failed to parse feed: ${error instanceof Error ? error.message : error}`)
  }
}
