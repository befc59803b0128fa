// The door for stored documents: older shapes are brought up to date, in place, and the result is settled. It is
// written back later, so whatever other clients put into it and this one doesn't know must stay.
import { HttpError } from '../../../app/requests/fetchWithTimeout'
import { ensureSingleKids, type FullProfile, stripProfile } from '../../../app/stores/profileStore'
import { coerce } from '../../../schemas/coerce'
import { validateAndLog } from '../../../schemas/parse'
import {
  type AllProfiles,
  AllProfilesSchema,
  emptyLists,
  FAVORITE_KEYS,
  LEGACY_WATCHLIST_KEYS,
  type ProfileData,
  ProfileStrippedSchema,
  WATCHING_KEYS,
} from '../../../schemas/profiles'
import { isPlainObject, type PlainObject, recordsOf } from '../../../schemas/values'
import { migrateWatchlist } from './legacyWatchlist'

export function coerceAllProfiles(stored: unknown): AllProfiles {
  const document = asDocument(stored, ['profiles', 'devices'])
  for (const profile of recordsOf(document.profiles)) normalizeGenericProfile(profile)
  if (import.meta.env.DEV) validateAndLog(AllProfilesSchema, document, 'All profiles')
  const settled = coerce(AllProfilesSchema, document) as AllProfiles
  return settled.profiles ? { ...settled, profiles: ensureSingleKids(settled.profiles) } : settled
}

export function coerceProfileData(stored: unknown, id: string): ProfileData {
  const document = asDocument(stored, ['favorites', 'watchings', 'watchlist'])
  normalizeProfile(document)
  if (import.meta.env.DEV) validateAndLog(ProfileStrippedSchema, document, 'Profile data')
  // Settings stand in the list of profiles. One that another client has left here would empty them all, age and code too.
  const { stripped } = stripProfile(coerce(ProfileStrippedSchema, document) as ProfileData)
  const { captions: _captions, isKidProfile: _isKidProfile, ...data } = stripped as FullProfile
  return { ...data, id }
}

/** Each document has one of its parts, also in its older forms. A proxy may answer with any other record. */
function asDocument(stored: unknown, parts: string[]): PlainObject {
  if (isPlainObject(stored) && parts.some(part => typeof (stored[part] ?? '') === 'object')) return stored
  throw new HttpError(200, ', no document')
}

function normalizeGenericProfile(profile: PlainObject) {
  respellKeys(profile)
  if (profile.clock !== 'AM/PM') profile.clock = '24 Hour'
}

const LISTS = ['reminders', 'recommendations', 'searches', 'haveWatchlist', 'haveFavorites', 'customCategories']

function normalizeProfile(document: PlainObject) {
  normalizeWatchings(document)
  document.recordings = recordsOf(document.recordings).map(normalizeRecording)
  fillLists(document, LISTS)
  fillLists(recordAt(document, 'favorites'), FAVORITE_KEYS)
  fillLists(recordAt(document, 'watchings'), WATCHING_KEYS)

  const playlists = recordAt(document, 'playlists')
  fillLists(playlists, ['custom'])
  for (const kind of ['video', 'audio']) {
    const slot = recordAt(recordAt(playlists, 'default'), kind)
    fillLists(slot, ['items'])
    if (typeof slot.updatedAt !== 'number') slot.updatedAt = 0
  }
}

function normalizeWatchings(document: PlainObject) {
  respellKeys(document)
  if (String(document.migratedV11) === 'true') return
  document.watchings = migrateWatchlist([document.watchlist, document.watchings].find(isPlainObject) ?? {})
  document.watchlist = emptyLists(LEGACY_WATCHLIST_KEYS)
  document.migratedV11 = true
}

function normalizeRecording(entry: PlainObject): PlainObject {
  const { channel, program } = entry
  if (!isPlainObject(channel) || !isPlainObject(program)) return entry
  return { ...channel, _id: channel._id ?? channel.id, program, _contentType: 'Recordings' }
}

function fillLists(record: PlainObject, keys: string[]) {
  for (const key of keys) if (!Array.isArray(record[key])) record[key] = []
}

function recordAt(parent: PlainObject, key: string): PlainObject {
  if (!isPlainObject(parent[key])) parent[key] = {}
  return parent[key] as PlainObject
}

// Some clients wrote these keys in another case.
const spellings = (keys: string) => new Map(keys.split(' ').map(key => [key.toLowerCase(), key]))
const TOP_KEYS = spellings(
  'migratedV11 haveFavorites haveWatchlist customCategories isKidProfile aspectRatio epgFilter',
)
const NESTED_KEYS = spellings('childIndex subChildIndex')

function respellKeys(document: PlainObject) {
  respell(document, TOP_KEYS)
  respellNested(document)
}

function respellNested(value: unknown) {
  if (typeof value !== 'object' || value === null) return
  if (isPlainObject(value)) respell(value, NESTED_KEYS)
  for (const member of Object.values(value)) respellNested(member)
}

function respell(record: PlainObject, canonicalKeys: Map<string, string>) {
  for (const key of Object.keys(record)) {
    const canonical = canonicalKeys.get(key.toLowerCase())
    if (!canonical || canonical === key) continue
    record[canonical] ??= record[key]
    delete record[key]
  }
}
