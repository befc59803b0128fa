// Looks which titles of a profile's lists the catalogue lacks today, and which reminders are of programmes that are over.
import { serviceTimeSeconds } from '../../../app/clocks/serviceClock'
import { CONTENT_TYPE_CONFIG, CONTENT_TYPES, isContentType } from '../../../app/items/contentTypes'
import { contentStore } from '../../../app/stores/contentStore'
import { deviceStore } from '../../../app/stores/deviceStore'
import { profileStore } from '../../../app/stores/profileStore'
import { isCompleteAndRecent, isGeoBlocked, isIncomplete } from '../../../content/catalogue/completeness'
import {
  ensurePlaylistParents,
  getCachedPlaylistParent,
  isPlaylistParentNotFound,
} from '../../../playlists/service/parentsCache'
import { allEntries, type PlaylistEntry } from '../../../playlists/service/playlistModel'
import type { ProfileData } from '../../../schemas/profiles'
import { idOf, type ListsByKey } from '../documents/listEntries'
import { type ListName, missingPlaylistEntryKey, missingTitleKey } from '../lists/missingTitles'
import { removeStaleEntries } from '../lists/staleEntries'
import type { StaleEntries } from '../sync/changes'

// Recordings aren't items of the catalogue, and not every device loads games.
const PRUNED_TYPES = CONTENT_TYPES.filter(type => type !== 'Recordings' && type !== 'Games')

const DAY_SECONDS = 86_400
/** A television whose clock runs ahead by hours would take away, for all devices, what is still to come. */
const CLOCK_ERROR_SECONDS = DAY_SECONDS

const dayOf = (nowSeconds: number) => Math.floor(nowSeconds / DAY_SECONDS)

/** Notes in the current profile's data what is missing, and takes out what has been for weeks. */
export async function pruneStaleProfileData(): Promise<void> {
  const { profileStripped: document } = profileStore.getState()
  if (!document || !deviceStore.getState().isConnectedToNetwork) return
  const isNoted = (entry: PlaylistEntry) =>
    document.missingOn?.[missingPlaylistEntryKey(entry)]?.includes(dayOf(serviceTimeSeconds())) === true
  await ensurePlaylistParents(allEntries(document.playlists).filter(entry => isUnlisted(entry) && !isNoted(entry)))
  const { profileStripped: shown } = profileStore.getState()
  if (shown && shown.id === document.id) removeStaleEntries(findStaleEntries(shown, serviceTimeSeconds()))
}

const catalogueOf = (type: string) =>
  isContentType(type) ? contentStore.getState()[CONTENT_TYPE_CONFIG[type].flatListKey] : undefined

const isOffered = (type: string, id: string) => catalogueOf(type)?.has(id) === true || isGeoBlocked(type, id)

/** The catalogue is loaded, and lacks it. */
const isUnlisted = ({ type, id }: PlaylistEntry) =>
  isContentType(type) && !isIncomplete(type) && Boolean(catalogueOf(type)?.size) && !isOffered(type, id)

/** Whether a listed title is there, as far as that is known. */
type Look = [name: string, isThere: boolean | undefined]

function lookForTitles({ favorites, watchings, playlists }: ProfileData): Look[] {
  const look = (list: ListName, keyName: 'profileKey' | 'watchingsKey', lists: ListsByKey = {}) =>
    PRUNED_TYPES.flatMap(type => {
      const key = CONTENT_TYPE_CONFIG[type][keyName]
      const isKnown = isCompleteAndRecent(type)
      return (lists[key] ?? [])
        .map(idOf)
        .map((id): Look => [missingTitleKey(list, key, id), isKnown ? isOffered(type, id) : undefined])
    })
  const inPlaylists = allEntries(playlists).map((entry): Look => {
    const { type, id } = entry
    const isThere = isOffered(type, id) || getCachedPlaylistParent(type, id) !== undefined
    const isMissing = isUnlisted(entry) && isPlaylistParentNotFound(type, id)
    return [missingPlaylistEntryKey(entry), isThere || (isMissing ? false : undefined)]
  })
  return [
    ...look('favorites', 'profileKey', favorites),
    ...look('watchings', 'watchingsKey', watchings),
    ...inPlaylists,
  ]
}

export function findStaleEntries(document: ProfileData, nowSeconds: number): Required<StaleEntries> {
  const day = dayOf(nowSeconds)
  const { missingOn = {}, reminders = [] } = document
  const titles = new Map(lookForTitles(document))
  return {
    day,
    missing: [...titles.keys()].filter(name => titles.get(name) === false && !missingOn[name]?.includes(day)),
    // The viewer may also have taken it off the list.
    found: Object.keys(missingOn).filter(name => titles.get(name) ?? !titles.has(name)),
    reminders: reminders.flatMap(({ program }) =>
      program?.e && Number(program.e) <= nowSeconds - CLOCK_ERROR_SECONDS ? [program.i ?? ''] : [],
    ),
  }
}
