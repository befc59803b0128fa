// The result of the last load of each content type, and the items that are blocked in this country.
import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { CONTENT_TYPE_CONFIG } from '../../../base/app/items/contentTypes'
import { contentStore } from '../../../base/app/stores/contentStore'
import type { ContentItem, ContentTypeName } from '../../../base/schemas/contentItem'

/** "damaged": a bundle is missing, refused, empty or has unreadable records. */
type LoadResult = 'complete' | 'damaged' | 'incomplete'

/**
 * After this time, titles that the load lacks don't count as removed: another device may have added newer titles to the
 * profile's lists.
 */
const FRESH_MS = 600_000

const loads = new Map<ContentTypeName, { load: LoadResult; at: number }>()
const geoBlocked = new Map<string, ReadonlySet<string | undefined>>()

/** `at`: when the oldest of the type's bundles was loaded. */
export const recordCatalogueLoad = (type: ContentTypeName, load: LoadResult, at = elapsedTimeMs()) =>
  void loads.set(type, { load, at })

export const recordGeoBlocked = (type: ContentTypeName, ids: ReadonlySet<string | undefined>) =>
  void geoBlocked.set(type, ids)

export const isGeoBlocked = (type: string, id: string | undefined) => geoBlocked.get(type)?.has(id) === true

export const withoutGeoBlocked = (items: ContentItem[] = []): ContentItem[] =>
  items.filter(({ _contentType, _id }) => !isGeoBlocked(_contentType ?? '', _id))

export const isLoadIncomplete = (type: ContentTypeName) => loads.get(type)?.load === 'incomplete'

const hasTitles = (type: ContentTypeName) => contentStore.getState()[CONTENT_TYPE_CONFIG[type].flatListKey].size > 0

/** Whether the catalogue has no titles because its bundles are missing or damaged, not because of an outage. */
export function isCatalogueMissing(): boolean {
  const results = [...loads.values()].map(({ load }) => load)
  return results.includes('damaged') && !results.includes('incomplete') && ![...loads.keys()].some(hasTitles)
}

export function isLoadCompleteAndRecent(type: ContentTypeName): boolean {
  const { load, at = 0 } = loads.get(type) ?? {}
  const isFresh = elapsedTimeMs() - at < FRESH_MS
  return load === 'complete' && isFresh && hasTitles(type)
}
