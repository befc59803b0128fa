// Lists of titles, such as curated ones and related titles.
import { unitEntry } from './audioItems'
import { FOLDER_DEFINITIONS, FOLDERS, type Folder, itemSummary, recordsInBundle } from './folders'
import { fileNameOf, imageAddress, portraitFileOf } from './images'
import type { RequestContext } from './itemFields'
import { films, lists, peopleOf, series, type TitleRecord } from './records'
import { latestEpisode, seriesItem } from './seriesItem'

/**
 * Applied after sorting, so the least similar titles are the ones cut.
 */
const RELATED_TITLES = 12

/**
 * Checks own keys only, so an inherited name such as "toString" doesn't pass as a folder.
 */
const isFolder = (name: string): name is Folder => Object.hasOwn(FOLDER_DEFINITIONS, name)

/**
 * A name that isn't a folder, such as "mixed", sends each id through `mixedEntry`, which has to
 * find the type itself.
 */
export function curatedList(folder: string, name: string, context: RequestContext) {
  // An unknown folder or list leaves `ids` undefined, and the function then returns undefined
  // instead of an empty list.
  const ids = lists[folder]?.[name]
  const entry = (id: string) => (isFolder(folder) ? itemSummary(folder, id, context) : mixedEntry(id, context))
  // An id that can't be resolved stays as a bare `_id`, so the list keeps its length and order.
  return ids && [{ items: ids.map(id => entry(id) ?? { _id: id }) }]
}

/** A curated list of single songs or episodes. */
export function unitList(kind: string, name: string, context: RequestContext) {
  // An unknown unit also keeps its place, with nothing but its `_id` once the result is JSON,
  // which drops undefined values.
  const units = lists[kind]?.[name]?.map(id => {
    const unit = unitEntry(id, context)
    return { _id: id, ...unit?.entry, artist: unit?.artist }
  })
  return units && [{ items: units }]
}

function mixedEntry(id: string, context: RequestContext) {
  // Folders are tried in the order of `FOLDERS`, so if two of them held the same id, the first
  // would win. An id that no folder knows is taken for an episode.
  const folder = FOLDERS.find(name => FOLDER_DEFINITIONS[name].records.some(record => record.id === id))
  return folder
    ? { ...itemSummary(folder, id, context), contentType: FOLDER_DEFINITIONS[folder].type }
    : episodeEntry(id, context)
}

/**
 * Works back from the id that `seriesItem` composes: "dunes-2-3" is episode 3 of season "dunes-2"
 * of the series "dunes". The hyphen in both prefix checks matters, since without it "dunes-10-1"
 * would also match season "dunes-1".
 */
function episodeEntry(id: string, context: RequestContext) {
  const record = series.find(one => id.startsWith(`${one.id}-`))
  const season = record && seriesItem(record, context).seasons.find(({ _id }) => id.startsWith(`${_id}-`))
  const episode = season?.episodes.find(({ _id }) => _id === id)
  // Covers a missing series or season too, as either leaves `episode` undefined.
  if (!episode) return undefined
  return {
    _id: id,
    contentType: 'SeriesEpisode',
    name: episode.name,
    duration: episode.duration,
    number: episode.number,
    images: episode.images,
    parent_id: season?._id,
    parent_type: 'Season',
    parent_name: season?.name,
    season_number: season?.number,
    grandparent_id: record?.id,
    grandparent_type: 'Series',
    grandparent_name: record?.name,
  }
}

/** Titles that share a genre with this one. The most similar ones come first. */
export function relatedTitles(folder: Folder, id: string, context: RequestContext) {
  // The wider type lets the same code compare the records of whichever folder was asked for.
  const records: TitleRecord[] = FOLDER_DEFINITIONS[folder].records
  const title = records.find(record => record.id === id)
  if (!title) return undefined
  const countShared = (one: string[], other: string[]) => one.filter(name => other.includes(name)).length
  // A shared genre counts twice as much as a shared person: two genres and one person make 5, one
  // genre and two people make 4.
  const similarity = (other: TitleRecord) =>
    countShared(title.genres, other.genres) * 2 + countShared(peopleOf(title), peopleOf(other))
  // `filter` returns a new array, so the in-place `sort` doesn't reorder the catalogue itself.
  // Equal scores keep the catalogue's order. Shared people alone don't qualify a title.
  return records
    .filter(record => record !== title && countShared(title.genres, record.genres) > 0)
    .sort((one, other) => similarity(other) - similarity(one))
    .slice(0, RELATED_TITLES)
    .map(record => ({ type: folder, contentItem: itemSummary(folder, record.id, context) }))
}

/**
 * A series with no released episode stays in the list, without a `latest`.
 */
export const latestEpisodes = (context: RequestContext) =>
  series.map(record => ({ id: record.id, latest: latestEpisode(record, context) }))

/**
 * Yields one entry per title and person, so an actor with two films appears twice, each time with
 * the `_id` of that film.
 */
export const actorsOf = (folder: 'movies' | 'series', bundle: string) =>
  recordsInBundle(folder, bundle).flatMap(record =>
    peopleOf(record).map(name => ({
      _id: record.id,
      t: folder === 'movies' ? 'm' : 's',
      actor: name,
      name,
      image: portraitFileOf(name),
    })),
  )

/**
 * The set keeps each studio once, in the order of first appearance, films before series.
 */
export const providers = (origin: string) =>
  [...new Set([...films, ...series].map(({ studio }) => studio))].map(name => ({
    name,
    logo: imageAddress(origin, 'providers', `${fileNameOf(name)}.png`),
  }))
