// Lists the units of a viewer's playlist that can be played offline.
import { createAgeRatingFilter } from '../../base/app/items/ageRating'
import { parseDurationToSeconds } from '../../base/app/items/duration'
import { pickTitleImage } from '../../base/app/items/pickImage'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { AudioUnit } from '../audio/types'
import type { HydratedPlaylistEntry, PlaylistEntrySource, PlaylistUnitRow, UnitRecord } from '../playlists/hydration'
import { entryKey, isSingleUnitType, type PlaylistEntry } from '../playlists/model'
import { getPlaylistParent } from '../playlists/parentsCache'
import { resolvePlaylist } from '../playlists/playlists'
import { belongsToPlaylistEntry, downloadKeyForItem } from './cachedItems'
import { getCollectionUnits } from './collectionUnits'
import { readMetadata } from './metadata'
import { type DownloadTask, profileDownloads } from './registry'

type PlayableEntry = { task: DownloadTask; entry: PlaylistEntry }

async function rowOf({ task, entry }: PlayableEntry): Promise<PlaylistUnitRow | undefined> {
  const { owner, id, parentId, type } = task
  const collection = await readMetadata<ContentItem>({ owner, id: parentId ?? id })
  const unit = parentId ? await readMetadata<UnitRecord>({ owner, id }) : (collection as UnitRecord | undefined)
  if (!unit || !collection) return undefined
  const title = unit.name || unit.title || ''
  const imageSource = pickTitleImage(unit, collection as UnitRecord)
  const durationSec = parseDurationToSeconds(unit.duration ?? 0) || 0
  const row = { id, sources: [], type, unit, parent: collection, title, imageSource, durationSec }
  if (type !== 'Playlists') return row
  // The unit was downloaded from a playlist of the operator, but plays as part of its album or podcast.
  const { images, parental } = collection
  const name = (unit as AudioUnit).parent_name
  const parent =
    (await readMetadata<ContentItem>({ owner, id: entry.id })) ??
    getPlaylistParent(entry) ??
    ({ _id: entry.id, _contentType: entry.type, name, images, parental } as ContentItem)
  return { ...row, type: entry.type, unit: { ...unit, _id: id }, parent }
}

const isOfSeason = ({ season }: PlaylistEntry, { id, parent }: PlaylistUnitRow) =>
  season == null ||
  (parent.seasons ?? []).some(
    one => Number(one.number) === Number(season) && one.episodes?.some(({ _id }) => _id === id),
  )

const sourceOf = (entry: PlaylistEntry): PlaylistEntrySource => ({
  entryKey: entryKey(entry),
  origin: entry.subId || isSingleUnitType(entry.type) ? 'single' : 'group',
  ...(entry.season != null && { season: entry.season }),
  ...(entry.all && { all: true }),
})

function indexInParent({ id, type, parent }: PlaylistUnitRow): number {
  const units = getCollectionUnits(parent)
  // Podcasts play in the reverse of their listed sequence, as in `buildPodcastQueue`.
  if (type === 'Podcasts') units.reverse()
  return units.findIndex(unit => downloadKeyForItem(unit) === id)
}

export async function resolveOfflinePlaylistRows(playlistId: string): Promise<PlaylistUnitRow[]> {
  const playable = profileDownloads().filter(({ status }) => status === 'done')
  const entries = (resolvePlaylist(playlistId)?.items ?? []) as PlaylistEntry[]
  const wanted = playable.flatMap(task => {
    const entry = entries.find(one => belongsToPlaylistEntry(one, task))
    return entry ? { task, entry } : []
  })
  const isAllowed = createAgeRatingFilter()
  const known = await Promise.all(wanted.map(async found => ({ task: found.task, row: await rowOf(found) })))
  const rows = new Map<string, PlaylistUnitRow>()
  for (const entry of entries) {
    const found = known.flatMap(({ task, row }) =>
      row && isAllowed(row.parent) && belongsToPlaylistEntry(entry, task) && isOfSeason(entry, row) ? row : [],
    )
    for (const row of found.sort((one, other) => indexInParent(one) - indexInParent(other))) {
      const sources = [...(rows.get(row.id)?.sources ?? []), sourceOf(entry)]
      rows.set(row.id, { ...row, sources })
    }
  }
  return [...rows.values()]
}

export const offlineRowsToHydratedEntries = (rows: readonly PlaylistUnitRow[]): HydratedPlaylistEntry[] =>
  rows.map(({ id, type, unit, parent, title, imageSource, durationSec }) => {
    const key = `offline:${id}`
    const flat = [{ id, parentId: parent._id, type, item: unit, parent, entryKey: key }]
    const stored = { type, id, subId: id, addedAt: 0 }
    return { key, stored, parent, metaType: type, title, imageSource, durationSec, flat }
  })
