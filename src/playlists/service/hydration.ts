// What the entries of a playlist stand for: titles, the units that play, the rows of its page, its covers.

import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { customerCountry } from '../../app/items/ageRating'
import { findContentAdapter } from '../../app/items/contentAdapters'
import { parseDurationToSeconds } from '../../app/items/duration'
import { getTranslation } from '../../app/texts/texts'
import { filterSeriesSeasons } from '../../content/adapters/seriesAdapter'
import { FIELD_SHAPE, firstPicture } from '../../content/catalogue/audioImages'
import { createVisibilityFilter } from '../../content/visibleItems'
import type { ContentItem } from '../../schemas/contentItem'
import type { WatchingEntry } from '../../schemas/watchings'
import {
  getCachedPlaylistParent,
  getPlaylistParent,
  hasChildren,
  isPlaylistParentNotFound,
  unitsKeyOf,
} from './parentsCache'
import { entryKey, isSingleType, type PlaylistEntry, type SaveTarget } from './playlistModel'

type ImageShape = 'widescreen' | 'square' | 'poster'
type Playlist = { items: readonly PlaylistEntry[] }

/** An episode, a lesson, a song or a chapter; a film stands for itself. */
export type UnitRecord = {
  _id: string
  name?: string
  title?: string
  duration?: number | string | null
  artist?: string
  images?: Record<string, string | undefined> | null
}

/** What plays. `entryKey` is that of the entry it comes from. */
export type PlaylistUnit = {
  id: string
  parentId: string
  type: string
  item: UnitRecord
  parent: ContentItem
  entryKey: string
}

/** Times are seconds, `progress` goes from 0 to 1. */
type Presented = {
  title: string
  metaScope?: string
  imageSource?: string
  imageShape?: ImageShape
  durationSec: number
  progress?: number
  remainingSec?: number
}

export type HydratedPlaylistEntry = Presented & {
  key: string
  stored: PlaylistEntry
  parent: ContentItem
  metaType: string
  flat: PlaylistUnit[]
}

/** "group": the unit is in the playlist with its whole title or season. */
export type PlaylistEntrySource = {
  entryKey: string
  origin: 'group' | 'single'
  season?: PlaylistEntry['season']
  all?: true
}

export type PlaylistUnitRow = Presented & {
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
    const chosen = season == null ? seasons : seasons.filter(({ number }) => Number(number) === Number(season))
    return chosen.flatMap(({ episodes }) => (episodes ?? []) as UnitRecord[])
  }
  const units = ((field && parent[field]) ?? []) as UnitRecord[]
  // A podcast lists its newest episode first, and plays on towards it.
  return type === 'Podcasts' ? [...units].reverse() : units
}

const TITLE_IMAGES = ['widescreen', 'background', 'square', 'poster']

function imageOf(fields: string[], records: (UnitRecord | ContentItem | undefined)[]) {
  for (const record of records) {
    const picture = firstPicture(record as Parameters<typeof firstPicture>[0], fields)
    if (picture) return { imageSource: picture.name, imageShape: FIELD_SHAPE[picture.field] }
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

function progressOf(type: string, titleId: string, unitId: string): Pick<Presented, 'progress' | 'remainingSec'> {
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

/** The same for a unit in whatever way it came into the playlist. */
function presentUnit(type: string, unit: UnitRecord, parent: ContentItem): Presented {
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
    const own = unitImageOf(type, unit)
    return { ...entry, ...image, ...own, ...presentUnit(type, unit, parent), flat: [unitOf(unit)] }
  }
  const title = parent.name ?? ''
  if (isSingleType(type)) {
    const unit = parent as UnitRecord
    const facts = { durationSec: secondsOf(unit), ...progressOf(type, parent._id, parent._id) }
    return { ...entry, ...image, title, ...facts, flat: [unitOf(unit)] }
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

const isGroup = ({ subId, type }: SaveTarget) => !subId && !isSingleType(type)

const sourceOf = (entry: PlaylistEntry, origin: PlaylistEntrySource['origin']): PlaylistEntrySource => ({
  entryKey: entryKey(entry),
  origin,
  ...(entry.season != null && { season: entry.season }),
  ...(entry.all === true && { all: true }),
})

export const hydratePlaylistUnitRows = (playlist: Playlist): PlaylistUnitRow[] =>
  unitRowsOf(hydratePlaylistEntries(playlist))

/** A unit that several entries hold has one row, where it first comes. */
export function unitRowsOf(entries: readonly HydratedPlaylistEntry[]): PlaylistUnitRow[] {
  const rows = new Map<string, PlaylistUnitRow>()
  for (const entry of entries) {
    const { stored, metaType: type, parent } = entry
    const isOfGroup = isGroup(stored)
    const source = sourceOf(stored, isOfGroup ? 'group' : 'single')
    for (const { id, item: unit } of entry.flat) {
      const known = rows.get(id)
      if (known) {
        known.sources.push(source)
        continue
      }
      const { title, metaScope, imageSource, imageShape, durationSec, progress, remainingSec } = entry
      const own = { title, metaScope, imageSource, imageShape, durationSec, progress, remainingSec }
      const shown = isOfGroup
        ? { imageSource, imageShape, ...unitImageOf(type, unit), ...presentUnit(type, unit, parent) }
        : own
      rows.set(id, { id, sources: [source], type, unit, parent, ...shown })
    }
  }
  return [...rows.values()]
}

/** The first of all that have the same id. */
export function dedupeFlatById<Unit extends { id: string }>(units: readonly Unit[]): Unit[] {
  const first = new Map<string, Unit>()
  for (const unit of units) if (!first.has(unit.id)) first.set(unit.id, unit)
  return [...first.values()]
}

/** Through which entries the playlist holds the target: its own, or one of the whole title or season. */
export function unitPlaylistSources({ items }: Playlist, target: SaveTarget): PlaylistEntrySource[] {
  const key = entryKey(target)
  return items.flatMap(entry => {
    const { type, id, subId, season, excluded = [] } = entry
    const isFilm = isSingleType(type) && type === target.type && id === target.id
    if (isFilm || entryKey(entry) === key) return sourceOf(entry, 'single')
    const mayHold = target.subId && type === target.type && id === target.id && !subId
    if (!mayHold || excluded.includes(target.subId!)) return []
    const parent = getPlaylistParent(entry)
    const isHeld = parent && childrenOf(parent, type, season).some(({ _id }) => _id === target.subId)
    return isHeld ? sourceOf(entry, 'group') : []
  })
}

/** Provisional while some of its titles aren't known yet. */
function countPlaylistUnits(playlist: Playlist): { count: number; provisional: boolean } {
  const entries = hydratePlaylistEntries(playlist)
  const units = new Set(entries.flatMap(({ flat }) => flat.map(({ id }) => id)))
  const hydrated = new Set(entries.map(({ key }) => key))
  const waiting = playlist.items.filter(entry => !hydrated.has(entryKey(entry)) && isAwaited(entry))
  return { count: units.size + waiting.length, provisional: waiting.length > 0 }
}

function isAwaited(entry: PlaylistEntry): boolean {
  const { type, id } = entry
  if (!findContentAdapter(type) || isPlaylistParentNotFound(type, id)) return false
  const parent = getPlaylistParent(entry)
  if (!parent) return true
  return !isSingleType(type) && !getCachedPlaylistParent(type, id) && !hasChildren(type, parent)
}

export function formatPlaylistCount(playlist: Playlist): string {
  const { count, provisional } = countPlaylistUnits(playlist)
  return provisional ? '' : `${count} ${getTranslation('items')}`
}

/** Different ones, in the order of their entries. */
export function getPlaylistCoverImages({ items }: Playlist, most: number): { image: string; type: string }[] {
  const isVisible = createVisibilityFilter()
  const covers = new Map<string, { image: string; type: string }>()
  for (const entry of items) {
    if (covers.size === most) break
    const parent = getPlaylistParent(entry)
    const image = parent && isVisible(parent) && titleImageOf(parent, entry).imageSource
    if (image && !covers.has(image)) covers.set(image, { image, type: entry.type })
  }
  return [...covers.values()]
}
