// How the last load of each content type went. What couldn't be loaded may hold any item: the menu of an incomplete type
// stays, and nothing that a viewer keeps of it may be taken for gone.
import { CONTENT_TYPE_CONFIG } from '../../app/items/contentTypes'
import { contentStore } from '../../app/stores/contentStore'
import type { ContentItem, ContentTypeName } from '../../schemas/contentItem'

/** "spoilt": everything arrived, but some records couldn't be read, and nobody knows which items they were. */
type Load = 'complete' | 'spoilt' | 'incomplete'

/** Another device may have put something on its lists that was only published after this load. */
const FRESH_MS = 600_000

const loads = new Map<ContentTypeName, { load: Load; at: number }>()
const geoBlocked = new Map<string, ReadonlySet<string | undefined>>()

/** `at`: when the first of its files came. */
export const recordLoad = (type: ContentTypeName, load: Load, at = Date.now()) => void loads.set(type, { load, at })

export const recordGeoBlocked = (type: ContentTypeName, ids: ReadonlySet<string | undefined>) =>
  void geoBlocked.set(type, ids)

/** Left out for the country that the device is in, or is taken to be in. At home the viewer has it again. */
export const isGeoBlocked = (type: string, id: string | undefined) => geoBlocked.get(type)?.has(id) === true

/** Without what is withheld. */
export const withoutGeoBlocked = (items: ContentItem[] = []): ContentItem[] =>
  items.filter(({ _contentType, _id }) => !isGeoBlocked(_contentType ?? '', _id))

export const isIncomplete = (type: ContentTypeName) => loads.get(type)?.load === 'incomplete'

/**
 * Whether an item that the catalogue lacks is gone for good. Before a load, a while after it, and after signing out,
 * nobody knows.
 */
export function isCompleteAndRecent(type: ContentTypeName): boolean {
  const { load, at = 0 } = loads.get(type) ?? {}
  const isFresh = Math.abs(Date.now() - at) < FRESH_MS
  return load === 'complete' && isFresh && contentStore.getState()[CONTENT_TYPE_CONFIG[type].flatListKey].size > 0
}
