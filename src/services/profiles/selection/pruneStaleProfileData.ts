// Finds the titles of a profile's lists that the catalogue lacks, and stale reminders.
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { CONTENT_TYPE_CONFIG, CONTENT_TYPES, isContentType } from '../../../base/app/items/contentTypes'
import { contentStore } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import type { ProfileData } from '../../../base/schemas/profiles'
import { isGeoBlocked, isLoadCompleteAndRecent, isLoadIncomplete } from '../../content/catalogue/loadResults'
import { allPlaylistEntries, type PlaylistEntry } from '../../playlists/model'
import { ensurePlaylistParents, getCachedPlaylistParent, isPlaylistParentNotFound } from '../../playlists/parentsCache'
import { idOf, type ListsByKey } from '../documents/listEntries'
import { type ListName, missingPlaylistEntryKey, missingTitleKey } from '../lists/missingTitles'
import { recordStaleEntries } from '../lists/staleEntries'
import type { StaleEntries } from '../sync/changes'

// Without recordings, which aren't items of the catalogue, and games, which televisions don't load.
const PRUNED_TYPES = CONTENT_TYPES.filter(type => type !== 'Recordings' && type !== 'Games')

const DAY_SECONDS = 86_400
/** A reminder is stale this long after the end of its programme. */
const CLOCK_TOLERANCE_SECONDS = DAY_SECONDS

const dayOf = (nowSeconds: number) => Math.floor(nowSeconds / DAY_SECONDS)

/** Records the missing titles in the current profile's data, and removes stale reminders. */
export async function pruneStaleProfileData(): Promise<void> {
  const { profileStripped: document } = profileStore.getState()
  if (!document || !deviceStore.getState().isConnectedToNetwork) return
  const isRecordedToday = (entry: PlaylistEntry) =>
    document.missingOn?.[missingPlaylistEntryKey(entry)]?.includes(dayOf(serviceTimeSeconds())) === true
  await ensurePlaylistParents(
    allPlaylistEntries(document.playlists).filter(entry => isUnlisted(entry) && !isRecordedToday(entry)),
  )
  const { profileStripped: shown } = profileStore.getState()
  if (shown && shown.id === document.id) recordStaleEntries(findStaleEntries(shown, serviceTimeSeconds()))
}

const catalogueOf = (type: string) =>
  isContentType(type) ? contentStore.getState()[CONTENT_TYPE_CONFIG[type].flatListKey] : undefined

const isOffered = (type: string, id: string) => catalogueOf(type)?.has(id) === true || isGeoBlocked(type, id)

/** False while the catalogue of the entry's type isn't loaded. */
const isUnlisted = ({ type, id }: PlaylistEntry) =>
  isContentType(type) && !isLoadIncomplete(type) && Boolean(catalogueOf(type)?.size) && !isOffered(type, id)

/** A title's key in `missingOn`, and whether the title is available; undefined if that isn't known. */
type Availability = [name: string, isThere: boolean | undefined]

function checkTitles({ favorites, watchings, playlists }: ProfileData): Availability[] {
  const checkLists = (list: ListName, keyName: 'profileKey' | 'watchingsKey', lists: ListsByKey = {}) =>
    PRUNED_TYPES.flatMap(type => {
      const key = CONTENT_TYPE_CONFIG[type][keyName]
      const isKnown = isLoadCompleteAndRecent(type)
      return (lists[key] ?? [])
        .map(idOf)
        .map((id): Availability => [missingTitleKey(list, key, id), isKnown ? isOffered(type, id) : undefined])
    })
  const inPlaylists = allPlaylistEntries(playlists).map((entry): Availability => {
    const { type, id } = entry
    const isThere = isOffered(type, id) || getCachedPlaylistParent(type, id) !== undefined
    const isMissing = isUnlisted(entry) && isPlaylistParentNotFound(type, id)
    return [missingPlaylistEntryKey(entry), isThere || (isMissing ? false : undefined)]
  })
  return [
    ...checkLists('favorites', 'profileKey', favorites),
    ...checkLists('watchings', 'watchingsKey', watchings),
    ...inPlaylists,
  ]
}

export function findStaleEntries(document: ProfileData, nowSeconds: number): Required<StaleEntries> {
  const day = dayOf(nowSeconds)
  const { missingOn = {}, reminders = [] } = document
  const titles = new Map(checkTitles(document))
  return {
    day,
    missing: [...titles.keys()].filter(name => titles.get(name) === false && !missingOn[name]?.includes(day)),
    // Includes the titles that the viewer has removed from the lists.
    found: Object.keys(missingOn).filter(name => titles.get(name) ?? !titles.has(name)),
    reminders: reminders.flatMap(({ program }) =>
      program?.e && Number(program.e) <= nowSeconds - CLOCK_TOLERANCE_SECONDS ? [program.i ?? ''] : [],
    ),
  }
}
