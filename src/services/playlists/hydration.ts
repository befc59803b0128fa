// Resolves the entries of a playlist to titles, units, the rows of the playlist's page, and covers.

import { serviceTimeSeconds } from '../../base/app/clocks/serviceClock'
import { customerCountry } from '../../base/app/items/ageRating'
import { findContentAdapter } from '../../base/app/items/contentAdapters'
import { parseDurationToSeconds } from '../../base/app/items/duration'
import { getTranslation } from '../../base/app/texts/texts'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { WatchingEntry } from '../../base/schemas/watchings'
import { filterSeriesSeasons } from '../content/adapters/seriesAdapter'
import { FIELD_SHAPE, findFirstImage } from '../content/catalogue/audioImages'
import { createVisibilityFilter } from '../content/visibleItems'
import { entryKey, isSingleUnitType, type PlaylistEntry, type SaveTarget } from './model'
import {
  areUnitsLoaded,
  getCachedPlaylistParent,
  getPlaylistParent,
  isPlaylistParentNotFound,
  unitsKeyOf,
} from './parentsCache'

type ImageShape = 'widescreen' | 'square' | 'poster'
type Playlist = { items: readonly PlaylistEntry[] }

/** An episode, a lesson, a song or a chapter. Films and shorts are their own units. */
export type UnitRecord = {
  _id: string
  name?: string
  title?: string
  duration?: number | string | null
  artist?: string
  images?: Record<string, string | undefined> | null
}

export type PlaylistUnit = {
  id: string
  parentId: string
  type: string
  item: UnitRecord
  parent: ContentItem
  entryKey: string
}

/** Times are seconds. A `progress` of 1 is the end. */
type DisplayFields = {
  title: string
  metaScope?: string
  imageSource?: string
  imageShape?: ImageShape
  durationSec: number
  progress?: number
  remainingSec?: number
}

export type HydratedPlaylistEntry = DisplayFields & {
  key: string
  stored: PlaylistEntry
  parent: ContentItem
  metaType: string
  flat: PlaylistUnit[]
}

/** `origin` is "group" if the unit is in the playlist through its whole title or season. */
export type PlaylistEntrySource = {
  entryKey: string
  origin: 'group' | 'single'
  season?: PlaylistEntry['season']
  all?: true
}

export type PlaylistUnitRow = DisplayFields & {
  id: string
  sources: PlaylistEntrySource[]
  type: string
  unit: UnitRecord
  parent: ContentItem
}

function childrenOf(parent: ContentItem, type: string, season?: PlaylistEntry['season']): readonly UnitRecord[] {
  const field = unitsKeyOf(type)
  if (field === 'seasons') {
    const { seasons = [] } = filterSeriesSeasons(parent, serviceTimeSeconds(), customerCountry())
    const selectedSeasons = season == null ? seasons : seasons.filter(({ number }) => Number(number) === Number(season))
    return selectedSeasons.flatMap(({ episodes }) => (episodes ?? []) as UnitRecord[])
  }
  const units = ((field && parent[field]) ?? []) as UnitRecord[]
  // Podcasts play in the reverse of their listed sequence, as in `buildPodcastQueue`.
  return type === 'Podcasts' ? [...units].reverse() : units
}

const TITLE_IMAGES = ['widescreen', 'background', 'square', 'poster']

function imageOf(fields: string[], records: (UnitRecord | ContentItem | undefined)[]) {
  for (const record of records) {
    const image = findFirstImage(record as Parameters<typeof findFirstImage>[0], fields)
    if (image) return { imageSource: image.name, imageShape: FIELD_SHAPE[image.field] }
  }
  return {}
}

function titleImageOf(parent: ContentItem, { type, id }: SaveTarget) {
  const adapter = findContentAdapter(type)
  const fields = adapter?.uiConfig.audioImage?.collectionFields ?? TITLE_IMAGES
  return imageOf(fields, [parent, adapter?.getFlatList().get(id)])
}

const unitImageOf = (type: string, unit: UnitRecord) =>
  imageOf(findContentAdapter(type)?.uiConfig.audioImage?.itemFields ?? [], [unit])

function secondsOf({ duration }: UnitRecord): number {
  const seconds = parseDurationToSeconds(duration ?? 0)
  return Number.isFinite(seconds) ? seconds : 0
}

function progressOf(type: string, titleId: string, unitId: string): Pick<DisplayFields, 'progress' | 'remainingSec'> {
  const adapter = findContentAdapter(type)
  if (adapter?.uiConfig.audioDetail?.showProgress === false) return {}
  const watched = watchedOf(adapter?.getWatchingStatus(titleId), unitId)
  const [position, duration] = [Number(watched?.position ?? Number.NaN), Number(watched?.duration ?? Number.NaN)]
  if (!Number.isFinite(position) || !(duration > 0)) return {}
  return { progress: position / duration, remainingSec: Math.max(0, duration - position) }
}

function watchedOf(entry: WatchingEntry | undefined, unitId: string) {
  if (entry?.kind === 'scalar') return entry.progress
  return entry?.kind === 'children' ? entry.children?.find(({ _id }) => _id === unitId) : undefined
}

function presentUnit(type: string, unit: UnitRecord, parent: ContentItem): DisplayFields {
  const name = unit.name || unit.title || ''
  const artist = type === 'Albums' && (unit.artist || parent.artist)
  return {
    title: artist ? `${artist} - ${name}` : name,
    metaScope: parent.name || undefined,
    durationSec: secondsOf(unit),
    ...progressOf(type, parent._id, unit._id),
  }
}

function hydrateOne(stored: PlaylistEntry): HydratedPlaylistEntry | undefined {
  const parent = getPlaylistParent(stored)
  if (!parent) return undefined
  const { type, season, subId } = stored
  const key = entryKey(stored)
  const image = titleImageOf(parent, stored)
  const unitOf = (item: UnitRecord): PlaylistUnit => ({
    ...{ id: item._id, parentId: parent._id, type },
    ...{ item, parent, entryKey: key },
  })
  const entry = { key, stored, parent, metaType: type }
  if (subId) {
    const unit = childrenOf(parent, type).find(({ _id }) => _id === subId)
    if (!unit) return undefined
    const unitImage = unitImageOf(type, unit)
    return { ...entry, ...image, ...unitImage, ...presentUnit(type, unit, parent), flat: [unitOf(unit)] }
  }
  const title = parent.name ?? ''
  if (isSingleUnitType(type)) {
    const unit = parent as UnitRecord
    const timing = { durationSec: secondsOf(unit), ...progressOf(type, parent._id, parent._id) }
    return { ...entry, ...image, title, ...timing, flat: [unitOf(unit)] }
  }
  const units = childrenOf(parent, type, season).filter(({ _id }) => !stored.excluded?.includes(_id))
  if (units.length === 0) return undefined
  const durationSec = units.reduce((sum, unit) => sum + secondsOf(unit), 0)
  const metaScope = season == null ? undefined : `S${season}`
  return { ...entry, ...image, title, metaScope, durationSec, flat: units.map(unitOf) }
}

export function hydratePlaylistEntries({ items }: Playlist): HydratedPlaylistEntry[] {
  const isVisible = createVisibilityFilter()
  return items.flatMap(stored => hydrateOne(stored) ?? []).filter(({ parent }) => isVisible(parent))
}

const isGroup = ({ subId, type }: SaveTarget) => !subId && !isSingleUnitType(type)

const sourceOf = (entry: PlaylistEntry, origin: PlaylistEntrySource['origin']): PlaylistEntrySource => ({
  entryKey: entryKey(entry),
  origin,
  ...(entry.season != null && { season: entry.season }),
  ...(entry.all === true && { all: true }),
})

/** A unit that several entries contain has one row, at its first occurrence. */
export function unitRowsOf(entries: readonly HydratedPlaylistEntry[]): PlaylistUnitRow[] {
  const rows = new Map<string, PlaylistUnitRow>()
  for (const entry of entries) {
    const { stored, metaType: type, parent } = entry
    const isOfGroup = isGroup(stored)
    const source = sourceOf(stored, isOfGroup ? 'group' : 'single')
    for (const { id, item: unit } of entry.flat) {
      const existing = rows.get(id)
      if (existing) {
        existing.sources.push(source)
        continue
      }
      const { title, metaScope, imageSource, imageShape, durationSec, progress, remainingSec } = entry
      const entryInfo = { title, metaScope, imageSource, imageShape, durationSec, progress, remainingSec }
      const info = isOfGroup
        ? { imageSource, imageShape, ...unitImageOf(type, unit), ...presentUnit(type, unit, parent) }
        : entryInfo
      rows.set(id, { id, sources: [source], type, unit, parent, ...info })
    }
  }
  return [...rows.values()]
}

export function dedupeFlatById<Unit extends { id: string }>(units: readonly Unit[]): Unit[] {
  const first = new Map<string, Unit>()
  for (const unit of units) if (!first.has(unit.id)) first.set(unit.id, unit)
  return [...first.values()]
}

/**
 * Finds the entry of the target itself and, if that is a unit, those of a whole title or season that are known to
 * contain it.
 */
export function unitPlaylistSources({ items }: Playlist, target: SaveTarget): PlaylistEntrySource[] {
  const key = entryKey(target)
  return items.flatMap(entry => {
    const { type, id, subId, season, excluded = [] } = entry
    const isFilm = isSingleUnitType(type) && type === target.type && id === target.id
    if (isFilm || entryKey(entry) === key) return sourceOf(entry, 'single')
    const mayContain = target.subId && type === target.type && id === target.id && !subId
    if (!mayContain || excluded.includes(target.subId!)) return []
    const parent = getPlaylistParent(entry)
    const isContained = parent && childrenOf(parent, type, season).some(({ _id }) => _id === target.subId)
    return isContained ? sourceOf(entry, 'group') : []
  })
}

/** `provisional`: the count includes titles that haven't loaded. */
function countPlaylistUnits(playlist: Playlist): { count: number; provisional: boolean } {
  const entries = hydratePlaylistEntries(playlist)
  const units = new Set(entries.flatMap(({ flat }) => flat.map(({ id }) => id)))
  const hydrated = new Set(entries.map(({ key }) => key))
  const pending = playlist.items.filter(entry => !hydrated.has(entryKey(entry)) && isPending(entry))
  return { count: units.size + pending.length, provisional: pending.length > 0 }
}

function isPending(entry: PlaylistEntry): boolean {
  const { type, id } = entry
  if (!findContentAdapter(type) || isPlaylistParentNotFound(type, id)) return false
  const parent = getPlaylistParent(entry)
  if (!parent) return true
  return !isSingleUnitType(type) && !getCachedPlaylistParent(type, id) && !areUnitsLoaded(type, parent)
}

export function formatPlaylistCount(playlist: Playlist): string {
  const { count, provisional } = countPlaylistUnits(playlist)
  return provisional ? '' : `${count} ${getTranslation('items')}`
}

/** Returns the covers of the titles that the profile may see, in the sequence of the entries and without duplicates. */
export function getPlaylistCoverImages({ items }: Playlist, maxCount: number): { image: string; type: string }[] {
  const isVisible = createVisibilityFilter()
  const covers = new Map<string, { image: string; type: string }>()
  for (const entry of items) {
    if (covers.size === maxCount) break
    const parent = getPlaylistParent(entry)
    const image = parent && isVisible(parent) && titleImageOf(parent, entry).imageSource
    if (image && !covers.has(image)) covers.set(image, { image, type: entry.type })
  }
  return [...covers.values()]
}
