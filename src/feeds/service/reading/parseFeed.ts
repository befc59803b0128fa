// From the text of an RSS 2.0 or Atom document to its records.
import { XMLParser } from 'fast-xml-parser'
import {
  categoryTexts,
  extractMarkup,
  extractText,
  type Itunes,
  isPicture,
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
} from './feedXml'

/** Counted are only entities that the document declares itself: a long podcast is full of the others. */
const FEED_PARSER_OPTIONS = {
  processEntities: {
    enabled: true,
    maxTotalExpansions: 100_000,
    maxExpandedLength: 10_000_000,
    appliesTo: 'external',
  },
} as const

type Sound = { url?: string; type?: string }

type MediaGroup = { content: MediaContent[]; thumbnail: MediaThumbnail[]; description?: string }

type Media = { content: MediaContent[]; thumbnail: MediaThumbnail[]; group: MediaGroup[] }

export type FeedItem = {
  title?: string
  description?: string
  content?: string
  author?: string
  published?: string
  id?: string
  category: string[]
  /** What it may play, the best first. An empty address says that there is nothing to play. */
  sounds: Sound[]
  /** A picture that is enclosed, often in front of the sound. */
  cover?: string
  media: Media
  itunes: Itunes
}

export type FeedDocument = {
  type: 'rss' | 'atom'
  /** The channel or feed as it was read. */
  feed: XmlRecord
  itunes: Itunes
  items: FeedItem[]
}

const ITEMS = ['rss.channel.item', 'feed.entry']
const MARKUP = ['title', 'description', 'content:encoded', 'content', 'summary']

const parser = new XMLParser({
  ...FEED_PARSER_OPTIONS,
  ignoreAttributes: false,
  parseAttributeValue: true,
  // Also numeric references, which addresses are full of.
  htmlEntities: true,
  stopNodes: [
    'rss.channel.description',
    'feed.subtitle',
    ...ITEMS.flatMap(item => MARKUP.map(element => `${item}.${element}`)),
  ],
  // The texts of items stay as written: "007" is no number.
  tagValueProcessor: (_name, text, path) => (ITEMS.some(item => String(path).startsWith(item)) ? null : text),
})

function mediaOf(source: XmlRecord, address: string): Media {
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

const enclosuresOf = (value: unknown, address: string): Sound[] =>
  normalizeArray(value).map(enclosure => {
    const part = (name: string) => memberOf(enclosure, `@_${name}`) ?? memberOf(enclosure, name)
    return { url: resolveAddress(part('url'), address) ?? '', type: extractText(part('type')) }
  })

function soundsAmong(files: MediaContent[]): Sound[] {
  const sounds = files.filter(file => !isPicture(file))
  return sounds.length > 0 ? sounds : files
}

function rssItem(item: XmlRecord, address: string): FeedItem {
  const enclosures = enclosuresOf(item.enclosure, address)
  const media = mediaOf(item, address)
  return {
    title: extractMarkup(item.title),
    description: extractMarkup(item.description),
    content: extractMarkup(item['content:encoded']) || extractMarkup(item.content),
    author: extractText(item.author) || extractText(item['dc:creator']),
    published: extractText(item.pubDate) || extractText(item['dc:date']),
    category: categoryTexts(item.category),
    sounds: soundsAmong([...enclosures, ...media.content]),
    cover: enclosures.find(isPicture)?.url || undefined,
    media,
    itunes: resolveItunes(item, address),
  }
}

/** An episode may stand in a link instead of a media element. */
const linkedEnclosures = (links: unknown, address: string): Sound[] =>
  normalizeArray(links)
    .filter(link => memberOf(link, '@_rel') === 'enclosure')
    .map(link => ({
      url: resolveAddress(memberOf(link, '@_href'), address),
      type: extractText(memberOf(link, '@_type')),
    }))

function atomEntry(entry: XmlRecord, address: string): FeedItem {
  const media = mediaOf(entry, address)
  const enclosures = linkedEnclosures(entry.link, address)
  return {
    title: extractMarkup(entry.title),
    description: extractMarkup(entry.summary) ?? media.group.find(({ description }) => description)?.description,
    content: extractMarkup(entry.content),
    author: extractText(memberOf(normalizeArray(entry.author)[0], 'name')),
    published: extractText(entry.published) || extractText(entry.updated),
    id: extractText(entry.id),
    category: [],
    sounds: soundsAmong([...media.content, ...enclosures]),
    cover: enclosures.find(isPicture)?.url,
    media,
    itunes: { category: [] },
  }
}

function readDocument(text: string, address: string): FeedDocument {
  const document: unknown = parser.parse(text)
  const [channel] = normalizeArray(memberOf(memberOf(document, 'rss'), 'channel'))
  const atom = memberOf(document, 'feed')
  const type = channel === undefined ? 'atom' : 'rss'
  const found = channel ?? atom
  if (found === undefined) throw new Error('Unrecognized feed format. Expected RSS or Atom feed.')
  const feed = isRecord(found) ? found : {}
  const [items, read] = type === 'rss' ? [feed.item, rssItem] : [feed.entry, atomEntry]
  return {
    type,
    feed,
    itunes: resolveItunes(feed, address),
    items: normalizeArray(items).map(item => read(isRecord(item) ? item : {}, address)),
  }
}

/** `address` is the feed's own: what it names is found from there. */
export function parseFeed(text: string, address: string): FeedDocument {
  try {
    return readDocument(text, address)
  } catch (error) {
    throw new Error(`Failed to parse feed: ${error instanceof Error ? error.message : error}`)
  }
}
