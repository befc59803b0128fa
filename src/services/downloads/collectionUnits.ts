// Returns the units of a title, such as the songs of an album or the episodes of a series.
import { CONTENT_TYPE_CONFIG, type ContentTypeConfig } from '../../base/app/items/contentTypes'
import type { MediaAsset } from './availability'

export type DownloadableUnit = MediaAsset & { images?: object | null; duration?: unknown }
type Season = { episodes?: readonly DownloadableUnit[] | null }
type UnitsKey = NonNullable<ContentTypeConfig['unitsKey']>
type Lists = Partial<Record<Exclude<UnitsKey, 'seasons'>, readonly DownloadableUnit[] | null>> & {
  seasons?: readonly Season[] | null
}

const UNITS_KEYS = Object.values(CONTENT_TYPE_CONFIG).flatMap(({ unitsKey }) => unitsKey ?? [])

/** `seasonIndex` limits the result to one season. */
export function getCollectionUnits(collection: object, seasonIndex?: number): DownloadableUnit[] {
  const lists = collection as Lists
  const { seasons } = lists
  const chosen = seasonIndex === undefined ? seasons : seasons?.slice(seasonIndex, seasonIndex + 1)
  const ofSeasons = (chosen ?? []).flatMap(season => season.episodes ?? [])
  return UNITS_KEYS.flatMap(key => (key === 'seasons' ? ofSeasons : (lists[key] ?? [])))
}
