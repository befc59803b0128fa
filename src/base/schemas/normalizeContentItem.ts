// Converts catalogue items to the form that their schemas describe.
//
// A whole catalogue passes through here, so this code has to be fast.
import * as z from 'zod/mini'
import { normalizePlaylistItems } from './cataloguePlaylist'
import { coerce } from './coerce'
import { type ContentItem, RECORD_STRUCTURES, type RecordStructure, SCHEMA_BY_CONTENT_TYPE } from './contentItem'
import { asFlag, asText, isPlainObject, type PlainObject } from './values'

// Keys that aren't copied: "__proto__" would change the prototype of the copy.
const DEPRECATED_ITEM_KEYS = new Set([
  ...['imdbid', 'tmdbid', 'mapping_id', 'mapping_type', 'createdAt', 'updatedAt', '__v'],
  '__proto__',
])
const deprecatedKeysAnd = (...names: string[]) => new Set([...DEPRECATED_ITEM_KEYS, ...names])
const DEPRECATED_KEYS_AND_ID = deprecatedKeysAnd('_id')
const STREAM_IDS = deprecatedKeysAnd('_id', 'is_atsc')
const STREAM_IDS_AND_TRAILERS = deprecatedKeysAnd('_id', 'is_atsc', 'trailer', 'trailer_apple')
// Keys that `normalizeContentItem` handles itself.
const TOP_KEYS = deprecatedKeysAnd(
  'parental',
  'payperview',
  'provider',
  'genres',
  'ribbons',
  'releaseschedule',
  'releaseschedules',
)
const TOP_KEYS_AND_TRAILERS = new Set([...TOP_KEYS, 'trailer', 'trailer_apple'])

const LEVEL_BY_CONTENT_TYPE = new Map<string, RecordStructure | undefined>(Object.entries(RECORD_STRUCTURES))

// In these fields, 0 means that the operator hasn't filled them in.
const UNSET_BY_ZERO = new Set(['released', 'runtime', 'rating'])

const TYPES_WITHOUT_PAYPERVIEW = new Set(['Verticals', 'Games', 'RSSFeeds', 'Recordings'])
const NO_PROVIDER_NAMES = new Set<unknown>(['None', 'No Provider'])

/** Stands for a missing image. */
export const MISSING_IMAGE = 'file://null'

/** Returns a normalised copy, whose lists, records and texts have the types of the item's schema. */
export function normalizeContentItem(item: object, type: string): ContentItem
export function normalizeContentItem(item: unknown, type: string): unknown
export function normalizeContentItem(item: unknown, type: string): unknown {
  const source = type === 'Playlists' ? normalizePlaylistItems(item) : item
  if (!isPlainObject(source)) return source

  const structure = LEVEL_BY_CONTENT_TYPE.get(type)
  const copy = copyRecord(source, structure ? TOP_KEYS_AND_TRAILERS : TOP_KEYS, structure)
  if (structure) moveTrailers(source, copy)
  copy.parental = parentalOf(source.parental)
  if (!TYPES_WITHOUT_PAYPERVIEW.has(type)) copy.payperview = payPerViewOf(source.payperview)
  put(copy, 'provider', providerOf(source.provider))
  put(copy, 'genres', genresOf(source.genres))
  put(copy, 'ribbons', ribbonsOf(source.ribbons))
  copySchedules(source, copy)

  const schema = SCHEMA_BY_CONTENT_TYPE[type as keyof typeof SCHEMA_BY_CONTENT_TYPE]
  if (!schema) return copy
  const coerced = coerce(schema, copy)
  // Parsing removes the unknown keys of Verticals, which `coerce` keeps.
  const stripped = type === 'Verticals' ? z.safeParse(schema, coerced).data : undefined
  return stripped ?? coerced
}

const put = (copy: PlainObject, key: string, value: unknown) => {
  if (value !== undefined) copy[key] = value
}

function copyRecord(record: PlainObject, omitted: ReadonlySet<string>, structure?: RecordStructure): PlainObject {
  const copy: PlainObject = {}
  for (const key of Object.keys(record)) {
    if (omitted.has(key)) continue
    put(copy, key, copyMember(key, record[key], structure))
  }
  return copy
}

function copyMember(key: string, value: unknown, structure?: RecordStructure): unknown {
  // `subtitles` as a text is an older form, which is left out.
  if (typeof value === 'string') return key === 'subtitles' ? undefined : value
  if (value === 0 && UNSET_BY_ZERO.has(key)) return undefined
  if (typeof value !== 'object' || value === null) return value
  if (!Array.isArray(value)) {
    if (key === 'images') return copyImages(value as PlainObject)
    return key === 'streams' ? copyStreams(value as PlainObject, structure) : copyValue(value)
  }
  switch (key) {
    case 'tags':
      return flattenTagArray(value)
    case 'translations':
    case 'taglines':
      return normalizeTranslationArray(value)
    case 'external_subtitles':
    case 'external_closedcaptions':
      return value.filter(track => isPlainObject(track) && asText(track.iso2)).map(copyValue)
    case structure?.children?.key:
      return value.map(child =>
        isPlainObject(child) ? copyRecord(child, DEPRECATED_ITEM_KEYS, structure?.children?.level) : copyValue(child),
      )
    default:
      return value.map(copyValue)
  }
}

function copyValue(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value
  return Array.isArray(value) ? value.map(copyValue) : copyRecord(value as PlainObject, DEPRECATED_ITEM_KEYS)
}

// If an item is marked as having no widescreen image, its square image is used.
function copyImages(images: PlainObject): PlainObject {
  const copy = copyRecord(images, DEPRECATED_ITEM_KEYS)
  for (const role of Object.keys(copy)) if (copy[role] === MISSING_IMAGE) delete copy[role]
  if (images.widescreen === MISSING_IMAGE) put(copy, 'widescreen', copy.square)
  return copy
}

// `streams` from the service may contain a block for each content type. `streamKey` names the one to keep.
function copyStreams(streams: PlainObject, structure: RecordStructure | undefined): PlainObject {
  const block = structure?.streamKey && streams[structure.streamKey]
  const copy = copyRecord(
    isPlainObject(block) ? block : streams,
    structure?.dropsTrailers ? STREAM_IDS_AND_TRAILERS : STREAM_IDS,
  )
  if (isPlainObject(copy.urls)) copy.urls = copyRecord(copy.urls, DEPRECATED_KEYS_AND_ID)
  return copy
}

// Older items have their trailers outside `streams`.
function moveTrailers(source: PlainObject, copy: PlainObject) {
  for (const key of ['trailer', 'trailer_apple']) {
    if (source[key] === undefined) continue
    const streams = isPlainObject(copy.streams) ? copy.streams : {}
    copy.streams = streams
    if (!streams[key]) streams[key] = source[key]
  }
}

const PARENTAL_KEYS = deprecatedKeysAnd('rating', 'ratings', 'enabled')

function parentalOf(parental: unknown) {
  if (!isPlainObject(parental)) return { enabled: false, ratings: [] }
  const copy = copyRecord(parental, PARENTAL_KEYS)
  put(copy, 'enabled', asFlag(parental.enabled) ?? undefined)
  copy.ratings = (Array.isArray(parental.ratings) ? parental.ratings : []).flatMap(entry => {
    const iso3 = asText(entry?.iso3)
    const rating = asText(entry?.rating)
    return iso3 === undefined || rating === undefined ? [] : [{ iso3, rating }]
  })
  return copy
}

function payPerViewOf(payperview: unknown) {
  if (!isPlainObject(payperview)) return { enable: false }
  const copy = copyRecord(payperview, DEPRECATED_ITEM_KEYS)
  copy.enable = asFlag(copy.enable) ?? false
  const { rule } = copy
  if (isPlainObject(rule) && typeof rule.access_length === 'string') {
    const length = Number(rule.access_length)
    if (!Number.isNaN(length)) rule.access_length = length
  }
  return copy
}

function providerOf(provider: unknown) {
  const name = isPlainObject(provider) ? provider.name : asText(provider)
  if (name === undefined || NO_PROVIDER_NAMES.has(name)) return undefined
  return isPlainObject(provider) ? copyValue(provider) : { name }
}

const genresOf = (genres: unknown) =>
  Array.isArray(genres) ? genres.map(genre => labelsOf(genre).flatMap(genrePair)) : undefined

function labelsOf(genre: unknown): unknown[] {
  if (Array.isArray(genre)) return genre
  if (!isPlainObject(genre)) return []
  if (Array.isArray(genre.t) && genre.t.length > 0) return genre.t
  return Array.isArray(genre.translated) ? genre.translated : []
}

function genrePair(label: unknown) {
  if (!isPlainObject(label)) return []
  const l = asText(label.l) ?? asText(label.language) ?? asText(label.name)
  const t = asText(label.t) ?? asText(label.g) ?? asText(label.genre) ?? asText(label.description)
  return l && t ? [{ l, t }] : []
}

const FREE_TEXT_OMITTED = deprecatedKeysAnd('timeUnit')

const ribbonsOf = (ribbons: unknown) =>
  Array.isArray(ribbons)
    ? ribbons.map(ribbon => (ribbon?.type === 'FREE_TEXT' ? copyRecord(ribbon, FREE_TEXT_OMITTED) : copyValue(ribbon)))
    : undefined

// The schedules of `releaseschedules` take precedence over those of `releaseschedule`.
function copySchedules(source: PlainObject, copy: PlainObject) {
  put(copy, 'releaseschedules', copyValue(source.releaseschedules))
  put(copy, 'releaseschedule', schedulesOf(source.releaseschedules) ?? schedulesOf(source.releaseschedule))
}

function schedulesOf(release: unknown) {
  if (!isPlainObject(release) || !Array.isArray(release.schedules)) return undefined
  const schedules = release.schedules.map(entry =>
    isPlainObject(entry) ? copyRecord(entry, DEPRECATED_KEYS_AND_ID) : entry,
  )
  return { ...copyRecord(release, DEPRECATED_ITEM_KEYS), schedules }
}

/** Returns the tags in one list, because some operators group them under `tag`. */
const flattenTagArray = (tags: unknown[]) =>
  tags.flatMap(tag => (isPlainObject(tag) && Array.isArray(tag.tag) ? tag.tag.flatMap(pair) : pair(tag)))

/** Returns the `{l, t}` pairs of a list of translations, or undefined if the value isn't a list. */
export const normalizeTranslationArray = (value: unknown) => (Array.isArray(value) ? value.flatMap(pair) : undefined)

function pair(entry: unknown): { l: string; t: string }[] {
  if (!isPlainObject(entry)) return []
  const l = asText(entry.l) ?? asText(entry.name)
  const t = asText(entry.t) ?? asText(entry.description)
  return l === undefined || t === undefined ? [] : [{ l, t }]
}
