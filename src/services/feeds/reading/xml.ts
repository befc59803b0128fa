// Reads single values and elements of a parsed XML feed.
import { decodeXML } from 'entities/decode'

/** An element with attributes or children: attributes begin with "@_", and its text is "#text". */
export type XmlRecord = { readonly [key: string]: unknown }

export const isRecord = (value: unknown): value is XmlRecord =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export const memberOf = (value: unknown, key: string): unknown => (isRecord(value) ? value[key] : undefined)

export function normalizeArray<Value>(value: Value | readonly Value[] | undefined): readonly Value[] {
  if (value === undefined) return []
  return Array.isArray(value) ? value : [value as Value]
}

/** If an element occurs several times, this is the text of the first one. */
export function extractText(value: unknown): string | undefined {
  if (Array.isArray(value)) return extractText(value[0])
  const text = isRecord(value) ? value['#text'] : value
  return text === undefined ? undefined : String(text).trim()
}

/** Returns the text of an element whose content the parser doesn't parse (`stopNodes`). */
export function extractMarkup(value: unknown): string | undefined {
  const sections = extractText(value)?.split(/<!\[CDATA\[([\s\S]*?)(?:\]\]>|$)/)
  return sections?.map((part, at) => (at % 2 ? part : decodeXML(part))).join('')
}

/** The absolute URL, or undefined if it isn't a valid http or https URL. */
export function resolveAddress(address: unknown, feedAddress: string): string | undefined {
  const text = extractText(address)
  if (!text) return undefined
  try {
    const resolved = new URL(text, feedAddress)
    return /^https?:$/.test(resolved.protocol) ? resolved.href : undefined
  } catch {
    return undefined
  }
}

const sizeOf = (value: unknown): number | undefined => Number(value) || undefined

export type MediaThumbnail = { url?: string; width?: number; height?: number }
export type MediaContent = MediaThumbnail & { type?: string; medium?: string }

/** A file without a type or medium is recognised by its extension. */
export const isImage = ({ url = '', type, medium }: MediaContent): boolean =>
  medium || type ? /^image/i.test(medium || type || '') : /\.(jpe?g|png|gif|webp|avif)(\?|$)/i.test(url)

const thumbnailOf = (element: unknown, feedAddress: string): MediaThumbnail => ({
  url: resolveAddress(memberOf(element, '@_url'), feedAddress),
  width: sizeOf(memberOf(element, '@_width')),
  height: sizeOf(memberOf(element, '@_height')),
})

export const parseMediaThumbnail = (value: unknown, feedAddress: string): MediaThumbnail[] =>
  normalizeArray(value).map(element => thumbnailOf(element, feedAddress))

export const parseMediaContent = (value: unknown, feedAddress: string): MediaContent[] =>
  normalizeArray(value).map(element => ({
    ...thumbnailOf(element, feedAddress),
    type: extractText(memberOf(element, '@_type')),
    medium: extractText(memberOf(element, '@_medium')),
  }))

export type Itunes = { author?: string; image?: string; category: string[]; duration?: string }

/** The names of categories, which feeds write as attributes or as texts. */
export const categoryTexts = (value: unknown): string[] =>
  normalizeArray(value).flatMap(one => extractText(memberOf(one, '@_text') ?? one) || [])

export function resolveItunes(source: XmlRecord, feedAddress: string): Itunes {
  const [image] = normalizeArray(source['itunes:image'])
  const imageText = extractText(image)
  return {
    author: extractText(source['itunes:author']),
    // Some feeds write the URL as the element's text instead of an attribute.
    image: resolveAddress(
      memberOf(image, '@_href') ?? (imageText?.startsWith('http') ? imageText : undefined),
      feedAddress,
    ),
    category: categoryTexts(source['itunes:category']),
    duration: extractText(source['itunes:duration']),
  }
}
