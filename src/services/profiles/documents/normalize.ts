// Validates stored documents and migrates older formats. Unknown fields must stay: other clients may use them.
import { toUnexpectedBodyError } from '../../../base/app/requests/serviceResponse'
import { ensureSingleKids, type FullProfile, stripProfile } from '../../../base/app/stores/profileStore'
import { coerce } from '../../../base/schemas/coerce'
import { validateAndLog } from '../../../base/schemas/parse'
import {
  type AllProfiles,
  AllProfilesSchema,
  emptyLists,
  FAVORITE_KEYS,
  LEGACY_WATCHLIST_KEYS,
  type ProfileData,
  ProfileStrippedSchema,
  WATCHING_KEYS,
} from '../../../base/schemas/profiles'
import { isPlainObject, type PlainObject, recordsOf } from '../../../base/schemas/values'
import { migrateWatchlist } from './legacyWatchlist'

export function coerceAllProfiles(stored: unknown): AllProfiles {
  const document = asDocument(stored, ['profiles', 'devices'])
  for (const profile of recordsOf(document.profiles)) normalizeGenericProfile(profile)
  if (import.meta.env.DEV) validateAndLog(AllProfilesSchema, document, 'All profiles')
  const coerced = coerce(AllProfilesSchema, document) as AllProfiles
  return coerced.profiles ? { ...coerced, profiles: ensureSingleKids(coerced.profiles) } : coerced
}

export function coerceProfileData(stored: unknown, id: string): ProfileData {
  const document = asDocument(stored, ['favorites', 'watchings', 'watchlist'])
  normalizeProfile(document)
  if (import.meta.env.DEV) validateAndLog(ProfileStrippedSchema, document, 'Profile data')
  // Removes settings, which belong in the list of profiles: a single one could make the store replace all settings of
  // the profile.
  const { stripped } = stripProfile(coerce(ProfileStrippedSchema, document) as ProfileData)
  const { captions: _captions, isKidProfile: _isKidProfile, ...data } = stripped as FullProfile
  return { ...data, id }
}

/** Throws unless one of `fields` holds an object or a list. */
function asDocument(stored: unknown, fields: string[]): PlainObject {
  if (isPlainObject(stored) && fields.some(field => typeof (stored[field] ?? '') === 'object')) return stored
  throw toUnexpectedBodyError(stored, ', no document')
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

// Stored documents may spell these keys in a different case.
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
