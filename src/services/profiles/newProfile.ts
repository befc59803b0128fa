import { sha256 } from '@noble/hashes/sha2.js'
import { utf8ToBytes } from '@noble/hashes/utils.js'
import { formatUuid, generateDeviceId } from '../../base/app/device/webtvDeviceId'
import { AGE_GROUPS } from '../../base/app/items/ageRating'
import { serviceSlug } from '../../base/app/operator/serviceSlug'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { getTranslation } from '../../base/app/texts/texts'
import {
  emptyLists,
  FAVORITE_KEYS,
  LEGACY_WATCHLIST_KEYS,
  type Profile,
  type ProfileData,
  WATCHING_KEYS,
} from '../../base/schemas/profiles'
import { EMPTY_PLAYLISTS } from '../../base/schemas/userPlaylists'
import { deploymentProfileConfig } from './deploymentProfileConfig'
import { getOwner } from './owner'

function builtInAvatar(file: string): string {
  const { avatarHost } = deploymentProfileConfig()
  return avatarHost && `${avatarHost}/ProfileImages/${file}`
}

/** The operator's avatar for new profiles, otherwise the deployment's. Empty if there is neither. */
export const defaultProfileAvatar = ({ application } = appStore.getState()): string =>
  application.authentication?.profiles?.default_avatar || builtInAvatar('183371647_flower _xl-beta-v2-2-2.png')

export const newProfileId = generateDeviceId

/** Derived from the customer, so that two devices that set up a new account at the same time use the same ids. */
export function defaultProfileId(name: 'grownUps' | 'kids'): string {
  const customer = authStore.getState().user?.customer?._id ?? getOwner()
  return formatUuid(sha256(utf8ToBytes([serviceSlug(), customer, name].join('/'))).slice(0, 16))
}

export function createNewProfile(id: string): Profile {
  const { application, selectedLanguage, selectedLanguageCode } = appStore.getState()
  const customer = authStore.getState().user?.customer
  return {
    id,
    // An empty text from the operator is kept.
    avatar: application.authentication?.profiles?.default_avatar ?? defaultProfileAvatar(),
    name: customer?.first_name || 'TV User',
    locked: false,
    subtitles: '',
    captions: false,
    audio: selectedLanguageCode,
    language: selectedLanguage,
    parental: { index: AGE_GROUPS.length - 1 },
    code: deploymentProfileConfig().defaultCode,
    clock: application.settings?.clock_format || '24 Hour',
    aspectRatio: 'Contain',
    cellularDownload: false,
    consent: true,
  }
}

export function createNewKidsProfile(id: string): Profile {
  const { authentication, settings } = appStore.getState().application
  return {
    ...createNewProfile(id),
    parental: {
      index: Math.max(0, (AGE_GROUPS as readonly string[]).indexOf(settings?.kids_profile_age_rating ?? 'kids')),
    },
    name: getTranslation('kids'),
    isKidProfile: true,
    avatar: authentication?.profiles?.default_kids_avatar || builtInAvatar('46.png'),
  }
}

export const createNewProfileStripped = (id: string, index: number): ProfileData => ({
  id,
  index,
  recommendations: [],
  recordings: [],
  reminders: [],
  searches: [],
  haveFavorites: [],
  haveWatchlist: [],
  payperview: [],
  customCategories: [],
  playlists: EMPTY_PLAYLISTS(),
  migratedV11: true,
  lastChanges: { since: 0, times: {} },
  favorites: emptyLists(FAVORITE_KEYS),
  watchings: emptyLists(WATCHING_KEYS),
  watchlist: emptyLists(LEGACY_WATCHLIST_KEYS),
})

/** Replaces the data of a deleted profile if its file can't be deleted. */
export const profileTombstone = (id: string): ProfileData => createNewProfileStripped(id, -1)

/**
 * Whether the data may be that of a deleted profile. The account's list of profiles shows whether the profile exists.
 */
export const isPossibleTombstone = ({ index, lastChanges }: ProfileData): boolean =>
  index === -1 && Object.keys(lastChanges?.times ?? {}).length === 0
