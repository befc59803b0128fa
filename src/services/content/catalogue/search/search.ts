import { getGlobals } from '../../../../base/app/deployment/globals'
import { toQueryString } from '../../../../base/app/requests/queryString'
import { FAULT_TEXTS, readResponse } from '../../../../base/app/requests/serviceResponse'
import { appStore } from '../../../../base/app/stores/appStore'
import { authStore } from '../../../../base/app/stores/authStore'
import type { SearchData, SearchPeople, SearchSong } from '../../../../base/app/stores/searchStore'
import type { ContentItem, ContentTypeName } from '../../../../base/schemas/contentItem'
import { coerceSearchHits } from '../../../../base/schemas/searchHits'
import { isPlainObject, type PlainObject } from '../../../../base/schemas/values'
import { withStallTimeout } from '../../fetchJson'
import { createVisibilityFilter } from '../../visibleItems'
import { toCatalogueItem } from '../catalogueItems'
import { withoutGeoBlocked } from '../loadResults'
import { SERVICE_SEARCH_TYPES } from './searchTypes'

const PEOPLE_SEARCH_TYPES = ['actor', 'artist', 'host', 'teacher', 'author', 'athlete']

type SearchSlots = Partial<SearchData>
/** `fault`: the text key of the error message, if the search has failed. */
type SearchResult = { slots: SearchSlots; people: SearchPeople; songs: SearchSong[]; fault?: string }
type ContributorResult = { slots: SearchSlots; personImage?: string }

function buildProductIds(): string {
  const { user } = authStore.getState()
  const products = [user?.base_product, ...(user?.extra_products ?? [])]
  return products.flatMap(entry => entry?.product?._id || []).join(',')
}

/** Contains the session token, so this URL must not be logged. */
export function buildSearchUrl(query: string): string | null {
  const { sessionJwt } = authStore.getState()
  if (!sessionJwt) return null
  const { application, selectedLanguageCode } = appStore.getState()
  const parameters = toQueryString({
    client: application.client,
    deployment: application.deployment,
    service: application.branding?.service,
    token: sessionJwt,
    q: query,
    language: selectedLanguageCode || 'en',
    product_ids: buildProductIds(),
  })
  return `${getGlobals().AppApiUrl}/search/get?${parameters}`
}

/** An empty record is a valid response. A record that reports an error isn't. */
const isSearchResponse = ({ success, error }: PlainObject, isOk: boolean) =>
  (isOk && success !== false && !error) || undefined

/** Returns no results and a `fault` if the search fails or is cancelled. */
export async function fetchContentSearch(query: string, signal?: AbortSignal): Promise<SearchResult> {
  const result: SearchResult = { slots: {}, people: {}, songs: [] }
  const address = buildSearchUrl(query)
  if (!address) return { ...result, fault: FAULT_TEXTS.noResponse }
  const { outcome, record } = await withStallTimeout(
    limit => readResponse(fetch(address, { cache: 'no-cache', signal: limit }), isSearchResponse),
    signal,
  )
  if (outcome !== 'done') return { ...result, fault: FAULT_TEXTS[outcome === 'noResponse' ? outcome : 'outage'] }

  for (const [key, found] of Object.entries(record)) {
    const hits = coerceSearchHits(isPlainObject(found) && found.hits)
    const kind = SERVICE_SEARCH_TYPES.find(known => known.key === key)
    if (hits.length === 0) continue
    if (key === 'song') result.songs = hits.map(mapSong)
    else if (PEOPLE_SEARCH_TYPES.includes(key)) result.people[key] = hits.map(mapPerson)
    // Titles without an id are left out, because they can't be opened.
    else if (kind)
      result.slots[kind.slot] = withoutGeoBlocked(hits.filter(({ id }) => id).map(hit => mapItem(hit, kind.type)))
  }

  // Songs are left out if their album isn't among the results, or is hidden from the profile.
  const albums = (result.slots.music ?? [])
    .map(toCatalogueItem)
    .filter(createVisibilityFilter())
    .map(({ _id }) => _id)
  result.songs = result.songs.filter(({ parent_id }) => albums.some(id => id === parent_id))
  return result
}

/**
 * The titles in which a person takes part, without other hits of the search that only mention the name. Rejects if the
 * search fails.
 */
export async function fetchContributorContent(name: string, signal?: AbortSignal): Promise<ContributorResult> {
  const wanted = normalizePersonName(name)
  if (!wanted) return { slots: {} }
  const { slots, people, fault } = await fetchContentSearch(name, signal)
  if (fault) throw new Error('The search request failed')

  const isVisible = createVisibilityFilter()
  const takesPart = ({ cast }: { cast?: unknown }) =>
    Array.isArray(cast) && cast.some(member => normalizePersonName(member) === wanted)
  const works = Object.entries(slots).flatMap(([slot, items]) => {
    const titles = items
      .filter(item => takesPart(item as object))
      .map(toCatalogueItem)
      .filter(isVisible)
    return titles.length > 0 ? [[slot, titles]] : []
  })
  const person = Object.values(people)
    .flat()
    .find(found => normalizePersonName(found.name) === wanted)
  const images = person?.images as Images | undefined
  return { slots: Object.fromEntries(works), personImage: images?.tile || images?.square || undefined }
}

const normalizePersonName = (name: unknown) => (typeof name === 'string' ? name.trim().toLowerCase() : '')

type Images = ContentItem['images']

const IMAGE_SHAPES = ['poster', 'square', 'widescreen', 'background', 'tile']
const imagesOf = ({ thumb }: PlainObject, shapes = IMAGE_SHAPES) =>
  Object.fromEntries(thumb ? shapes.map(shape => [shape, thumb]) : [])

const withoutEmptyFields = (fields: PlainObject) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined && value !== null))

const mapItem = (hit: PlainObject, type: ContentTypeName) =>
  withoutEmptyFields({
    _id: hit.id,
    _contentType: type,
    images: { ...imagesOf(hit), logo: '' },
    name: hit.title,
    parental: hit.parental,
    releaseschedules: hit.releaseSchedule,
    url: hit.url,
    type: hit.subtype,
    provider: hit.provider ? { name: hit.provider } : undefined,
    cast: hit.cast,
  }) as ContentItem

const mapSong = (hit: PlainObject): SearchSong =>
  withoutEmptyFields({
    _contentType: 'AlbumSong',
    _id: hit.id,
    name: hit.title,
    parent_id: hit.albumId,
    parent_name: hit.albumName,
    artist: Array.isArray(hit.cast) ? hit.cast[0] : undefined,
    number: typeof hit.trackNumber === 'number' ? hit.trackNumber : undefined,
    images: hit.thumb ? { ...imagesOf(hit), logo: '' } : undefined,
  })

const mapPerson = (hit: PlainObject) => ({
  _id: hit.id,
  name: hit.title,
  images: imagesOf(hit, ['widescreen', 'square', 'poster', 'tile']),
})
