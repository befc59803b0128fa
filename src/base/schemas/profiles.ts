// The viewer's two documents: all profiles of the account with its devices, and the data of one profile.
// The times of devices and programmes are unix seconds.
import * as z from 'zod/mini'
import { flag, keys, maybeAnything, maybeFlag, maybeNumber, maybeText, number, text } from './fieldTypes'
import { ImagesSchema, ParentalSchema, TranslationsSchema } from './items/shared'
import type { Received } from './parse'
import { UserPlaylistsSchema } from './userPlaylists'
import { isPlainObject, type PlainObject } from './values'
import { WatchingEntrySchema } from './watchings'

const texts = z.array(text)
const emptyByDefault = <T extends z.core.SomeType>(member: T) => z._default(z.array(member), () => [])

/** `index` is the profile's age level, from 0 (youngest) to 4 (adults). */
const ProfileParentalSchema = z.strictObject({ index: maybeNumber })

const ProfileTrackStyleSchema = z.strictObject(
  keys(text, 'backgroundColor', 'fontColor', 'fontSize', 'fontFamily', 'edgeStyle'),
)

/** A profile's settings. */
const ProfileGenericSchema = z.strictObject({
  ...keys(text, 'id', 'avatar', 'name'),
  /** Whether a code is needed to select the profile. */
  locked: flag,
  code: text,
  /** Names or codes of languages, or empty. */
  ...keys(text, 'language', 'audio', 'subtitles'),
  captions: maybeFlag,
  parental: ProfileParentalSchema,
  clock: z.enum(['AM/PM', '24 Hour']),
  aspectRatio: z.enum(['Cover', 'Contain', 'Stretch']),
  /** Consent to personalised ads. */
  consent: flag,
  rating: maybeAnything,
  trackStyle: z.optional(ProfileTrackStyleSchema),
  ...keys(maybeFlag, 'cellularDownload', 'affinityEnabled', 'affinityOptInAsked', 'isKidProfile'),
  /** Whether the account was deleted. */
  deleted: maybeFlag,
  /** The id of the deleted account's customer: another customer may have the same user name by now. */
  deletedCustomer: maybeText,
})

const UserDeviceSchema = z.strictObject({
  ...keys(text, 'uuid', 'type', 'version', 'city', 'country', 'ipaddress'),
  ...keys(maybeText, 'model', 'formfactor', 'token', 'perfProfile'),
  ...keys(maybeNumber, 'internet_speed', 'timestamp'),
  /** Whether the device must sign out. */
  logout: flag,
})

/** The times of the latest changes, in milliseconds, negative for deletions. Before `since`, they are incomplete. */
const lastChanges = z.optional(z.strictObject({ since: number, times: z.record(text, z.unknown()) }))

export const AllProfilesSchema = z.strictObject({
  profiles: z.array(ProfileGenericSchema),
  devices: z.array(UserDeviceSchema),
  /** The account's rentals and purchases. */
  payperview: maybeAnything,
  /** The account's purchases in progress. */
  openOrders: maybeAnything,
  lastChanges,
})

/** Converts the single `image` of older documents to `images`, and removes their single age rating. */
function convertOlderItem(item: unknown): unknown {
  if (!isPlainObject(item)) return item
  const { image, parental, ...rest } = item
  const current: PlainObject = { ...rest }
  if (typeof image === 'string' && item.images === undefined) {
    current.images = { poster: image, widescreen: image, square: image, tile: image, background: image, logo: image }
  } else if (image !== undefined) current.image = image
  if (isPlainObject(parental) && parental.ratings === undefined && typeof parental.rating === 'string') {
    current.parental = { ratings: [], ...(typeof parental.enabled === 'boolean' && { enabled: parental.enabled }) }
  } else if (parental !== undefined) current.parental = parental
  return current
}

/** The data of a catalogue item that is needed to show it without the catalogue. */
const ProfileStoredMediaItemSchema = z.pipe(
  z.transform(convertOlderItem),
  z.strictObject({
    ...keys(text, '_id', 'name'),
    images: ImagesSchema,
    parental: z.optional(ParentalSchema),
    url: maybeText,
  }),
)

// A list may contain both ids and stored items, and must not lose any of them.
const favorites = z.array(z.union([ProfileStoredMediaItemSchema, text]))

const FavoritesSchema = z.strictObject({
  ...keys(favorites, 'channels', 'radios', 'cams', 'movies', 'series', 'courses', 'podcasts', 'music'),
  ...keys(favorites, 'shorts', 'verticals', 'games', 'apps', 'feeds', 'audiobooks'),
  playlists: z._default(favorites, () => []),
})

const watched = emptyByDefault(WatchingEntrySchema)

/** Some keys differ from those of the favourites, such as `albums` instead of `music`. */
const WatchingsSchema = z.strictObject({
  ...keys(watched, 'movies', 'series', 'channels', 'radios', 'cams', 'podcasts', 'albums', 'shorts', 'verticals'),
  ...keys(watched, 'courses', 'games', 'rssfeeds', 'audiobooks', 'recordings', 'playlists'),
})

/** The recorded channel's item, with the recorded programme in `program`. */
const ProfileRecordingEntrySchema = z.looseObject({
  _id: text,
  ...keys(maybeText, 'id', 'name'),
  _contentType: z.literal('Recordings'),
  images: z.optional(ImagesSchema),
  parental: z.optional(ParentalSchema),
  translations: z.optional(z.array(TranslationsSchema)),
  program: z.object({
    i: text,
    ...keys(maybeText, 'n', 'd', 'm', 'r', 'l', 'p'),
    ...keys(maybeNumber, 's', 'e'),
    ge: z.optional(texts),
    cu: maybeFlag,
    mt: z.optional(z.object({ ye: z.optional(z.union([text, number])), ge: z.optional(texts) })),
  }),
})

const ProfileReminderSchema = z.looseObject({ program: z.looseObject({ i: text }) })

/** One genre: its names, and how often `setRecommendations` has counted it. */
const RecommendationSchema = z.strictObject({
  genres: z.array(z.strictObject(keys(text, 'genre', 'language'))),
  count: number,
})

/** `contentType` is the name of the screen that shows the category, `content` the ids of its items. */
const CustomCategorySchema = z.strictObject({ ...keys(text, 'name', 'contentType'), content: texts })

const olderList = emptyByDefault(z.unknown())

const LegacyWatchlistSchema = z.looseObject({
  ...keys(olderList, 'movies', 'series', 'channels', 'radios', 'cams', 'podcasts', 'music', 'shorts'),
  ...keys(olderList, 'verticals', 'courses', 'games', 'feeds', 'audiobooks', 'recordings'),
})

/** The keys of a profile's lists, which must not be changed, because other clients use them too. */
export const FAVORITE_KEYS = Object.keys(FavoritesSchema.shape)
export const WATCHING_KEYS = Object.keys(WatchingsSchema.shape)
export const LEGACY_WATCHLIST_KEYS = Object.keys(LegacyWatchlistSchema.shape)

export const emptyLists = (keys: string[]): Record<string, never[]> => Object.fromEntries(keys.map(key => [key, []]))

/** A profile's data. */
export const ProfileStrippedSchema = z.strictObject({
  id: text,
  index: number,
  recommendations: z.array(RecommendationSchema),
  recordings: z.array(ProfileRecordingEntrySchema),
  reminders: z.array(ProfileReminderSchema),
  searches: emptyByDefault(text),
  favorites: FavoritesSchema,
  watchings: WatchingsSchema,
  payperview: maybeAnything,
  lastChanges,
  /** Names of the screens on which the viewer wants a watchlist or favourites category. */
  ...keys(texts, 'haveWatchlist', 'haveFavorites'),
  customCategories: z.array(CustomCategorySchema),
  playlists: z.optional(UserPlaylistsSchema),
  /** For items in the profile's lists: the days, counted from 1970, on which the catalogue lacked them. */
  missingOn: z.optional(z.record(text, z.array(number))),
  epgFilter: z.optional(z.strictObject({ timeInterval: z.array(number), category: texts })),
  /** The older form of `watchings`. */
  watchlist: z.optional(LegacyWatchlistSchema),
  ...keys(maybeFlag, 'migratedV11', 'migratedv11'),
})

export type AllProfiles = Received<z.output<typeof AllProfilesSchema>>
export type Profile = Received<z.output<typeof ProfileGenericSchema>>
export type ProfileData = Received<z.output<typeof ProfileStrippedSchema>>
export type UserDevice = Received<z.output<typeof UserDeviceSchema>>
