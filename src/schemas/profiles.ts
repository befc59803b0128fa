// The viewer's two documents: all profiles of the account with its devices, and the data of one profile.
// Times are unix seconds.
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
  /** Choosing the profile asks for its `code`. */
  locked: flag,
  code: text,
  /** Names and codes of languages; no `subtitles` is the empty text. */
  ...keys(text, 'language', 'audio', 'subtitles'),
  captions: maybeFlag,
  parental: ProfileParentalSchema,
  clock: z.enum(['AM/PM', '24 Hour']),
  aspectRatio: z.enum(['Cover', 'Contain', 'Stretch']),
  /** To personalised ads. */
  consent: flag,
  rating: maybeAnything,
  trackStyle: z.optional(ProfileTrackStyleSchema),
  ...keys(maybeFlag, 'cellularDownload', 'affinityEnabled', 'affinityOptInAsked', 'isKidProfile'),
  /** On the first profile: the account was deleted. */
  deleted: maybeFlag,
  /** Whose account that was: another customer may have got its name since. */
  deletedCustomer: maybeText,
})

const UserDeviceSchema = z.strictObject({
  ...keys(text, 'uuid', 'type', 'version', 'city', 'country', 'ipaddress'),
  ...keys(maybeText, 'model', 'formfactor', 'token', 'perfProfile'),
  ...keys(maybeNumber, 'internet_speed', 'timestamp'),
  /** Asks that device to sign out. */
  logout: flag,
})

/**
 * When each thing in a document was changed last, in milliseconds: below zero for what was taken away. Nothing is known of
 * what was changed before `since`.
 */
const lastChanges = z.optional(z.strictObject({ since: number, times: z.record(text, z.unknown()) }))

export const AllProfilesSchema = z.strictObject({
  profiles: z.array(ProfileGenericSchema),
  devices: z.array(UserDeviceSchema),
  /** What the account has rented and bought. */
  payperview: maybeAnything,
  /** What the account's devices are just paying for. */
  openOrders: maybeAnything,
  lastChanges,
})

/** Older documents have one `image`, and a `parental` with a single rating that no reader knows. */
function withoutOlderForms(item: unknown): unknown {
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

/** Enough of a catalogue item to show it without the catalogue. */
const ProfileStoredMediaItemSchema = z.pipe(
  z.transform(withoutOlderForms),
  z.strictObject({
    ...keys(text, '_id', 'name'),
    images: ImagesSchema,
    parental: z.optional(ParentalSchema),
    url: maybeText,
  }),
)

// Ids and stored items may stand in one list: nothing of it may get lost.
const favorites = z.array(z.union([ProfileStoredMediaItemSchema, text]))

const FavoritesSchema = z.strictObject({
  ...keys(favorites, 'channels', 'radios', 'cams', 'movies', 'series', 'courses', 'podcasts', 'music'),
  ...keys(favorites, 'shorts', 'verticals', 'games', 'apps', 'feeds', 'audiobooks'),
  playlists: z._default(favorites, () => []),
})

const watched = emptyByDefault(WatchingEntrySchema)

/** Not quite the keys of the favourites: `albums` and `rssfeeds`. */
const WatchingsSchema = z.strictObject({
  ...keys(watched, 'movies', 'series', 'channels', 'radios', 'cams', 'podcasts', 'albums', 'shorts', 'verticals'),
  ...keys(watched, 'courses', 'games', 'rssfeeds', 'audiobooks', 'recordings', 'playlists'),
})

/** The recorded channel's record, with a programme of the guide. */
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

/** How many watched items had one of these genres. */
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

/** The keys under which a profile keeps its lists. The three sets differ, and other clients rely on each. */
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
  /** Names of the screens that show such a category. */
  ...keys(texts, 'haveWatchlist', 'haveFavorites'),
  customCategories: z.array(CustomCategorySchema),
  playlists: z.optional(UserPlaylistsSchema),
  /** Listed titles that the catalogue lacks, each with the days on which it did, counted from 1970. */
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
