// The facts about each content type: its names, routes, units, and where its data is stored.
import type { ContentTypeName } from '../../schemas/contentItem'
import type { ScreenType } from '../../schemas/descriptor/screens'
import { ScreenNames as S, type ScreenName } from '../routes/screenNames'

type TypeFacts = {
  /** Other names of the type in routes, files and lists. */
  aliases: readonly string[]
  /** The page that lists the type's items. */
  listRoute: ScreenName
  /** The page of an item, or the player or the list of the type. */
  detailsRoute: ScreenName
  playerRoute: ScreenName
  /** The descriptor's screen for `detailsRoute`; undefined if that isn't a details page. */
  detailsScreen: ScreenType | undefined
  /** The descriptor's screen for the player; undefined if there is none. */
  playerScreen: ScreenType | undefined
  isLive: boolean
  /** The type's name in the audio player; undefined for types that don't play there. */
  audioType: string | undefined
  /** The key of an item's list of units or seasons; undefined if the type has none in the catalogue. */
  unitsKey: string | undefined
  /** The key of the played unit in changes of the viewer's progress; undefined if the progress has no units. */
  playedUnit: string | undefined
  /** The kind of the viewer's playlists that accept the type's items; undefined if none do. */
  playlistKind: 'video' | 'audio' | undefined
}

// `contentKey`, `profileKey` and `watchingsKey` are names in stored data, so they can't be changed.
function typeConfig<const Plural extends string, const Singular extends string, const Facts extends TypeFacts>(
  plural: Plural,
  singular: Singular,
  facts: Facts,
) {
  const defaults = {
    bundleKey: plural,
    flatListKey: `${plural}ListFlat`,
    navKey: `${singular}Nav`,
    // A name in the folders and files of the catalogue.
    contentKey: plural,
    // Names of the type's lists in a profile.
    profileKey: plural,
    watchingsKey: plural,
    // Part of text keys, such as `favorites_movie_empty`.
    singular,
  } as const
  return Object.assign(defaults, facts) as Omit<typeof defaults, keyof Facts> & Facts
}

export const CONTENT_TYPE_CONFIG = {
  Movies: typeConfig('movies', 'movie', {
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
  Series: typeConfig('series', 'series', {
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
  Channels: typeConfig('channels', 'channel', {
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
  Radios: typeConfig('radios', 'radio', {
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
  Cams: typeConfig('cams', 'cam', {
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
  Podcasts: typeConfig('podcasts', 'podcast', {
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
  Albums: typeConfig('albums', 'album', {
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
  Shorts: typeConfig('shorts', 'short', {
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
  Verticals: typeConfig('verticals', 'vertical', {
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
  Courses: typeConfig('courses', 'course', {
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
  Games: typeConfig('games', 'game', {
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
  // The units of a feed aren't in the catalogue.
  RSSFeeds: typeConfig('feeds', 'feed', {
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
  Audiobooks: typeConfig('audiobooks', 'audiobook', {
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
  // The operator's playlists, not those of viewers.
  Playlists: typeConfig('playlists', 'playlist', {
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
  // Recordings use the data of the channels, and the screen of the channel player.
  Recordings: typeConfig('channels', 'recording', {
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
} satisfies Record<ContentTypeName, TypeFacts>

export const CONTENT_TYPES = Object.keys(CONTENT_TYPE_CONFIG) as ContentTypeName[]

/** On-demand videos that have a details page, except recordings. */
export const VOD_TYPES = CONTENT_TYPES.filter(type => {
  const { isLive, audioType, detailsScreen } = CONTENT_TYPE_CONFIG[type]
  return detailsScreen && !isLive && !audioType && type !== 'Recordings'
})

export const contentTypesByPriority = (...first: ContentTypeName[]): ContentTypeName[] => [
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

/** `type` may also be the name of the type's menu, such as "Music". */
export const findTypeConfig = (type = ''): ContentTypeConfig | undefined => configs.get(type)

export function getTypeConfig(type: string): ContentTypeConfig {
  const config = findTypeConfig(type)
  if (!config) throw new Error(`No content type config for: "${type}"`)
  return config
}

export const isLiveType = (type: string): boolean => findTypeConfig(type)?.isLive === true

/** Maps content types, and the names of their menus, to keys of the content store. */
export const contentTypeToNavKey: ReadonlyMap<string, ContentNavKey> = new Map(
  [...configs].map(([type, config]) => [type, config.navKey]),
)
