// The content types of the catalogue. Each has a folder on the service with its bundles, details and lists.
import { albumItem, audiobookItem, playlistItem, podcastItem } from './audioItems'
import { channelItem } from './channelItem'
import { courseItem, gameItem } from './courseAndGameItems'
import { feedItem } from './feedItem'
import { filmItem } from './filmItem'
import type { RequestContext } from './itemFields'
import { camItem, stationItem } from './liveItems'
import {
  audio,
  channels,
  courses,
  feeds,
  films,
  games,
  genres,
  reels,
  series,
  shorts,
  type TitleRecord,
} from './records'
import { seriesItem } from './seriesItem'
import { reelItem, shortItem } from './shortItems'

interface FolderDefinition {
  type: string
  records: TitleRecord[]
  /** The bundle of titles whose record doesn't name one. */
  bundle: string
  /**
   * Gives undefined for an id that the folder doesn't have.
   */
  item: (id: string, context: RequestContext) => object | undefined
}

/**
 * Binds a list of records to the function that builds their items. The result takes only an id and
 * a context, which lets folders with different record types share one signature.
 */
const itemsOf =
  <T extends TitleRecord>(
    records: T[],
    createItem: (record: T, context: RequestContext) => object,
  ): FolderDefinition['item'] =>
  (id, context) => {
    const record = records.find(one => one.id === id)
    return record && createItem(record, context)
  }

/**
 * `satisfies` checks each entry but keeps the exact keys, from which `Folder` is derived. A new
 * content type needs an entry here, and its `records` must be the same list that is passed to
 * itemsOf, or bundles would name titles that can't be built.
 */
export const FOLDER_DEFINITIONS = {
  movies: { type: 'Movies', records: films, bundle: 'mo1', item: itemsOf(films, filmItem) },
  series: { type: 'Series', records: series, bundle: 'se1', item: itemsOf(series, seriesItem) },
  channels: { type: 'Channels', records: channels, bundle: 'li1', item: itemsOf(channels, channelItem) },
  albums: { type: 'Albums', records: audio.albums, bundle: 'mu1', item: itemsOf(audio.albums, albumItem) },
  podcasts: { type: 'Podcasts', records: audio.podcasts, bundle: 'pc1', item: itemsOf(audio.podcasts, podcastItem) },
  audiobooks: {
    type: 'Audiobooks',
    records: audio.audiobooks,
    bundle: 'bo1',
    item: itemsOf(audio.audiobooks, audiobookItem),
  },
  playlists: {
    type: 'Playlists',
    records: audio.playlists,
    bundle: 'ls1',
    item: itemsOf(audio.playlists, playlistItem),
  },
  radios: { type: 'Radios', records: audio.radios, bundle: 'st1', item: itemsOf(audio.radios, stationItem) },
  rssfeeds: { type: 'RSSFeeds', records: feeds, bundle: 'fd1', item: itemsOf(feeds, feedItem) },
  courses: { type: 'Courses', records: courses, bundle: 'cs1', item: itemsOf(courses, courseItem) },
  shorts: { type: 'Shorts', records: shorts, bundle: 'sh1', item: itemsOf(shorts, shortItem) },
  verticals: { type: 'Verticals', records: reels, bundle: 'rl1', item: itemsOf(reels, reelItem) },
  games: { type: 'Games', records: games, bundle: 'gm1', item: itemsOf(games, gameItem) },
  cams: { type: 'Cams', records: audio.cams, bundle: 'cm1', item: itemsOf(audio.cams, camItem) },
} satisfies Record<string, FolderDefinition>

export type Folder = keyof typeof FOLDER_DEFINITIONS
/**
 * Object.keys is typed as returning plain strings, so the cast restores the folder names. They
 * come in the order in which they are defined above.
 */
export const FOLDERS = Object.keys(FOLDER_DEFINITIONS) as Folder[]

/**
 * Only bundles with a restriction are listed; countriesOf gives an empty list for the rest.
 */
const COUNTRIES: Record<string, string[]> = { mo3: ['BE'] }

/** The countries in which a bundle is available. An empty list means everywhere. */
export const countriesOf = (bundle: string) => COUNTRIES[bundle] ?? []

/**
 * A record that names a bundle is in that one only. A film without one is in 'mo1', while a film
 * with 'mo3' is in 'mo3' and not in 'mo1'.
 */
export const recordsInBundle = (folder: Folder, bundle: string): TitleRecord[] =>
  FOLDER_DEFINITIONS[folder].records.filter(record => (record.bundle ?? FOLDER_DEFINITIONS[folder].bundle) === bundle)

/** An item without its longer fields, for bundles and lists. */
export function itemSummary(folder: Folder, id: string, context: RequestContext): object | undefined {
  // Builds the full item first, so a summary can't differ from the details in the fields it keeps.
  const item = FOLDER_DEFINITIONS[folder].item(id, context)
  const units = { songs: undefined, episodes: undefined, chapters: undefined, lessons: undefined, items: undefined }
  // The long fields are set to undefined rather than deleted. JSON.stringify leaves such keys out,
  // but they still exist on the object. An unknown id passes through as undefined.
  return item && { ...item, actors: undefined, seasons: undefined, ...units }
}

/** Categories with all titles of a type. Their position puts them before the genres. */
const ALL_TITLES_CATEGORIES: Partial<Record<Folder, typeof genres>> = {
  channels: { 'All channels': { id: 'c20', deutsch: 'Alle Sender', position: 0 } },
  series: { 'All series': { id: 'c90', deutsch: 'Alle Serien', position: 0 } },
  rssfeeds: { 'All feeds': { id: 'c91', deutsch: 'Alle Feeds', position: 0 } },
  shorts: { 'All shorts': { id: 'c92', deutsch: 'Alle Kurzvideos', position: 0 } },
  verticals: { 'All reels': { id: 'c93', deutsch: 'Alle Reels', position: 0 } },
}

/**
 * Groups the titles of one bundle into categories. A title is listed under each of its genres, and
 * also under the category for all titles if its folder has one.
 */
export function bundleFile(folder: Folder, bundle: string, context: RequestContext) {
  const records = recordsInBundle(folder, bundle)
  // Tells a bundle without titles apart from one whose titles merely match no category; the latter
  // still gives a file, with an empty list of categories.
  if (records.length === 0) return undefined
  const allTitles = ALL_TITLES_CATEGORIES[folder] ?? {}
  // The categories for all titles are spread first and therefore come before the genres in the
  // file.
  const categories = Object.entries({ ...allTitles, ...genres }).flatMap(([name, { id, deutsch }]) => {
    // A category for all titles takes every record, whatever its genres; the others take only
    // records that carry their name.
    const items = records.filter(record => name in allTitles || record.genres.includes(name))
    // Returning an empty array makes flatMap leave out categories without titles.
    if (items.length === 0) return []
    // Both translations carry the same lower-case genre, made from the English name.
    // categorySorting derives it in the same way, so the two agree.
    const genre = name.toLowerCase()
    // The titles are stored under the folder's name, so films are in `movies` and channels in
    // `channels`.
    return {
      category_id: id,
      translations: [
        { name: 'English', description: name, genre },
        { name: 'Deutsch', description: deutsch, genre },
      ],
      [folder]: items.map(record => itemSummary(folder, record.id, context)),
    }
  })
  return { data: [{ countries: countriesOf(bundle), categories }] }
}

/**
 * Lists only categories with a position. The comparison with undefined is needed because 0 is a
 * valid position, which all categories for all titles have.
 */
export const categorySorting = () => ({
  categories: [...Object.values(ALL_TITLES_CATEGORIES), genres]
    .flatMap(group => Object.entries(group))
    .flatMap(([name, { id, position }]) =>
      position !== undefined ? { category_id: id, position, translations: [{ genre: name.toLowerCase() }] } : [],
    ),
})
