// What each content type is: its names, its pages, its parts, and where its data lives. What a feature makes of a type
// stands with that feature, as a table over all types.
import type { ContentTypeName } from '../../schemas/contentItem'
import type { ScreenType } from '../../schemas/descriptor/screens'
import { ScreenNames as S, type ScreenName } from '../routes/screenNames'

type Facts = {
  /** By which routes, files and lists call it, beside its own name. */
  aliases: readonly string[]
  /** The page of all its titles; the type's menu has the same name. */
  listRoute: ScreenName
  /** Where no page tells of a title, that of its player. */
  detailsRoute: ScreenName
  playerRoute: ScreenName
  /** The descriptor's screens for these pages, as far as it has any. */
  detailsScreen: ScreenType | undefined
  playerScreen: ScreenType | undefined
  /** Broadcast: nothing has a beginning that one could return to. */
  isLive: boolean
  /** What the audio player calls it; nothing for what has a picture. */
  audioType: string | undefined
  /** The list of an item that holds its parts. */
  unitsKey: string | undefined
  /** What the viewer's progress calls the part that was played. */
  playedUnit: string | undefined
  /** In which of the viewer's playlists its titles can be. */
  playlistKind: 'video' | 'audio' | undefined
}

// Most keys follow from the type's plural and singular words. The others are stored names and stay as they are.
function row<const Plural extends string, const Singular extends string, const Own extends Facts>(
  plural: Plural,
  singular: Singular,
  own: Own,
) {
  const regular = {
    bundleKey: plural,
    flatListKey: `${plural}ListFlat`,
    navKey: `${singular}Nav`,
    // The storage folder, the product's list of bundles, and the items of a category in a raw bundle.
    contentKey: plural,
    // The lists of a profile: its favourites and what it watches.
    profileKey: plural,
    watchingsKey: plural,
    // Forms the keys of the texts for empty lists.
    singular,
  } as const
  return Object.assign(regular, own) as Omit<typeof regular, keyof Own> & Own
}

export const CONTENT_TYPE_CONFIG = {
  Movies: row('movies', 'movie', {
    aliases: ['Movie', 'movies'],
    listRoute: S.Movies,
    detailsRoute: S.Movie,
    playerRoute: S.Movie_Player,
    detailsScreen: 'Movie Details',
    playerScreen: 'Movie Player',
    isLive: false,
    audioType: undefined,
    unitsKey: undefined,
    playedUnit: undefined,
    playlistKind: 'video',
  }),
  Series: row('series', 'series', {
    aliases: ['Seasons', 'series'],
    listRoute: S.Series,
    detailsRoute: S.Seasons,
    playerRoute: S.Series_Player,
    detailsScreen: 'Seasons',
    playerScreen: 'Series Player',
    isLive: false,
    audioType: undefined,
    unitsKey: 'seasons',
    playedUnit: 'episode',
    playlistKind: 'video',
  }),
  Channels: row('channels', 'channel', {
    aliases: ['Program', 'Programs', 'Channel', 'CatchupTV_Player', 'CatchupTV', 'channels'],
    listRoute: S.Channels,
    detailsRoute: S.Program,
    playerRoute: S.Channel_Player,
    detailsScreen: 'Program Details',
    playerScreen: 'Channel Player',
    isLive: true,
    audioType: undefined,
    unitsKey: undefined,
    playedUnit: undefined,
    playlistKind: undefined,
  }),
  Radios: row('radios', 'radio', {
    flatListKey: 'radioListFlat',
    aliases: ['Radio', 'radio', 'radios'],
    listRoute: S.Radio,
    detailsRoute: S.Radio_Player,
    playerRoute: S.Radio_Player,
    detailsScreen: undefined,
    playerScreen: 'Radio Player',
    isLive: true,
    audioType: 'Radio',
    unitsKey: undefined,
    playedUnit: undefined,
    playlistKind: undefined,
  }),
  Cams: row('cams', 'cam', {
    aliases: ['Cam', 'cams'],
    listRoute: S.Cams,
    detailsRoute: S.Cam_Player,
    playerRoute: S.Cam_Player,
    detailsScreen: undefined,
    playerScreen: 'Cam Player',
    isLive: true,
    audioType: undefined,
    unitsKey: undefined,
    playedUnit: undefined,
    playlistKind: undefined,
  }),
  Podcasts: row('podcasts', 'podcast', {
    aliases: ['Podcast', 'Podcast_Episode', 'podcasts'],
    listRoute: S.Podcasts,
    detailsRoute: S.Podcast,
    playerRoute: S.Podcast_Player,
    detailsScreen: 'Podcast Details',
    playerScreen: 'Podcast Player',
    isLive: false,
    audioType: 'Podcasts',
    unitsKey: 'episodes',
    playedUnit: 'podcastEpisode',
    playlistKind: 'audio',
  }),
  Albums: row('albums', 'album', {
    profileKey: 'music',
    aliases: ['Album', 'Music', 'albums'],
    listRoute: S.Music,
    detailsRoute: S.Album,
    playerRoute: S.Album_Player,
    detailsScreen: 'Music Details',
    playerScreen: 'Music Player',
    isLive: false,
    audioType: 'Albums',
    unitsKey: 'songs',
    playedUnit: 'song',
    playlistKind: 'audio',
  }),
  Shorts: row('shorts', 'short', {
    aliases: ['Short', 'Short_Player', 'shorts'],
    listRoute: S.Shorts,
    detailsRoute: S.Short,
    playerRoute: S.Short_Player,
    detailsScreen: 'Short Details',
    playerScreen: 'Short Player',
    isLive: false,
    audioType: undefined,
    unitsKey: undefined,
    playedUnit: undefined,
    playlistKind: 'video',
  }),
  Verticals: row('verticals', 'vertical', {
    navKey: 'verticalsNav',
    aliases: ['Vertical', 'Vertical_Player'],
    listRoute: S.Verticals,
    detailsRoute: S.Verticals,
    playerRoute: S.Vertical_Player,
    detailsScreen: undefined,
    playerScreen: 'Vertical Player',
    isLive: false,
    audioType: undefined,
    unitsKey: 'contentItems',
    playedUnit: 'verticalsEpisode',
    playlistKind: undefined,
  }),
  Courses: row('courses', 'course', {
    aliases: ['Course', 'courses'],
    listRoute: S.Courses,
    detailsRoute: S.Course,
    playerRoute: S.Course_Player,
    detailsScreen: 'Course Details',
    playerScreen: 'Course Player',
    isLive: false,
    audioType: undefined,
    unitsKey: 'lessons',
    playedUnit: 'lesson',
    playlistKind: 'video',
  }),
  Games: row('games', 'game', {
    aliases: ['Game', 'Game_Webview', 'games'],
    listRoute: S.Games,
    detailsRoute: S.Game_Webview,
    playerRoute: S.Game_Webview,
    detailsScreen: undefined,
    playerScreen: undefined,
    isLive: false,
    audioType: undefined,
    unitsKey: undefined,
    playedUnit: undefined,
    playlistKind: undefined,
  }),
  // The parts of a feed aren't in the catalogue.
  RSSFeeds: row('feeds', 'feed', {
    contentKey: 'rssfeeds',
    watchingsKey: 'rssfeeds',
    aliases: ['Feed', 'Feeds', 'News_Details', 'rssfeeds'],
    listRoute: S.Feeds,
    detailsRoute: S.Feed,
    playerRoute: S.Feed_Player,
    detailsScreen: 'Feed Details',
    playerScreen: 'Feed Player',
    isLive: false,
    audioType: 'Feed',
    unitsKey: undefined,
    playedUnit: 'feedItem',
    playlistKind: undefined,
  }),
  Audiobooks: row('audiobooks', 'audiobook', {
    aliases: ['Audiobook', 'audiobooks'],
    listRoute: S.Audiobooks,
    detailsRoute: S.Audiobook,
    playerRoute: S.Audiobook_Player,
    detailsScreen: 'Audiobook Details',
    playerScreen: 'Audiobook Player',
    isLive: false,
    audioType: 'Audiobook',
    unitsKey: 'chapters',
    playedUnit: 'chapter',
    playlistKind: 'audio',
  }),
  // The operator's; those of the viewer are no content type.
  Playlists: row('playlists', 'playlist', {
    navKey: 'playlistsNav',
    aliases: ['Playlists Details', 'playlists', 'playlist'],
    listRoute: S.Playlists,
    detailsRoute: S.Playlists_Details,
    playerRoute: S.Playlists_Player,
    detailsScreen: 'Playlists Details',
    playerScreen: 'Music Player',
    isLive: false,
    audioType: 'Playlists',
    unitsKey: 'items',
    playedUnit: undefined,
    playlistKind: undefined,
  }),
  // Recordings share the data of the channels, and the look of their player.
  Recordings: row('channels', 'recording', {
    aliases: ['Recording'],
    listRoute: S.Recordings,
    detailsRoute: S.Recording,
    playerRoute: S.Recording_Player,
    detailsScreen: 'Recording Details',
    playerScreen: 'Channel Player',
    isLive: false,
    audioType: undefined,
    unitsKey: undefined,
    playedUnit: undefined,
    playlistKind: undefined,
  }),
} satisfies Record<ContentTypeName, Facts>

export const CONTENT_TYPES = Object.keys(CONTENT_TYPE_CONFIG) as ContentTypeName[]

/** Videos to be watched at any time, each with a page that tells of it. */
export const VOD_TYPES = CONTENT_TYPES.filter(type => {
  const { isLive, audioType, detailsScreen } = CONTENT_TYPE_CONFIG[type]
  return detailsScreen && !isLive && !audioType && type !== 'Recordings'
})

/** All types in an order of one's own: what it doesn't name follows. */
export const typesStartingWith = (...first: ContentTypeName[]): ContentTypeName[] => [
  ...new Set([...first, ...CONTENT_TYPES]),
]

export const PLAYED_UNITS: readonly PlayedUnit[] = CONTENT_TYPES.flatMap(
  type => CONTENT_TYPE_CONFIG[type].playedUnit ?? [],
)

const typeNames: ReadonlySet<string> = new Set(CONTENT_TYPES)
export const isContentType = (name: string | undefined): name is ContentTypeName => typeNames.has(name ?? '')

export type ContentTypeConfig = (typeof CONTENT_TYPE_CONFIG)[ContentTypeName]
export type BundleKey = ContentTypeConfig['bundleKey']
export type FlatListKey = ContentTypeConfig['flatListKey']
export type ContentNavKey = ContentTypeConfig['navKey']
export type PlayedUnit = NonNullable<ContentTypeConfig['playedUnit']>

const configs = new Map<string, ContentTypeConfig>(Object.entries(CONTENT_TYPE_CONFIG))
for (const config of Object.values(CONTENT_TYPE_CONFIG)) configs.set(config.listRoute, config)

/** Takes the names of menus too, such as "Music". */
export const findTypeConfig = (type = ''): ContentTypeConfig | undefined => configs.get(type)

export function getTypeConfig(type: string): ContentTypeConfig {
  const config = findTypeConfig(type)
  if (!config) throw new Error(`No content type config for: "${type}"`)
  return config
}

/** Also of a menu. What is watched later isn't live, whatever channel it was on. */
export const isLiveType = (type: string): boolean => findTypeConfig(type)?.isLive === true

/** The content store's navigation state of each type and menu. */
export const contentTypeToNavKey: ReadonlyMap<string, ContentNavKey> = new Map(
  [...configs].map(([type, config]) => [type, config.navKey]),
)
