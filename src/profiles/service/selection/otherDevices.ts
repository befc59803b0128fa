// Whoever has been away, or opens a page after a while, gets what other devices have changed. A profile that was chosen
// without a connection gets it as soon as there is one.
import { markDeviceSeenDaily } from '../../../account/service/deviceUse'
import { noticeCountryChange } from '../../../account/service/signIn/deviceLocation'
import { signOutRevokedDevice } from '../../../account/service/signOutFlow'
import { backoffDelay } from '../../../app/clocks/jitter'
import { onJitteredMinute } from '../../../app/clocks/minuteClock'
import { isTV } from '../../../app/device/platform'
import { Event } from '../../../app/event'
import { withTimeout } from '../../../app/requests/withTimeout'
import { authStore } from '../../../app/stores/authStore'
import { deviceStore, onConnected } from '../../../app/stores/deviceStore'
import { profileStore } from '../../../app/stores/profileStore'
import { toastStore } from '../../../app/stores/toastStore'
import { refreshWallet } from '../../../commerce/service/wallet'
import { onAppState } from '../../../host/appState'
import { isRevoked } from '../devices'
import { applyDisplaySettings } from '../displaySettings'
import { drainPendingProfileIntents, flushPlaybackPosition } from '../documentSync'
import { getOwner } from '../owner'
import { getProfile, getProfiles } from '../profileDocuments'
import { accountDocument, profileDocument } from '../sync/syncedDocuments'
import { leaveDeletedProfile } from './deletedProfile'
import { refreshProfileCategories } from './profileCategories'
import { pruneStaleProfileData } from './pruneStaleProfileData'

let stopWaiting = () => {}

export function refreshOnReconnect(): void {
  stopWaiting()
  stopWaiting = onConnected(() => {
    // After an offline start the account and its catalogue come first, and who loads them completes the profile.
    if (authStore.getState().user === null) return
    void refreshProfiles()
    void refreshProfileLists()
  })
}

const ABSENCE_MS = 60_000
const READ_AGAIN_MS = 120_000
let isWatchingApp = false
let leftAt = 0
let readAt = 0
let reading: Promise<unknown> | undefined

/** The profiles were just read. From now on, other devices may watch on, or change lists and profiles. */
export function syncWithOtherDevices(): void {
  readAt = Date.now()
  if (isWatchingApp) return
  isWatchingApp = true
  onJitteredMinute(markDeviceSeenDaily)
  onAppState(state => {
    if (state === 'background') {
      leftAt = Date.now()
      void flushPlaybackPosition()
    } else if (Date.now() - leftAt > ABSENCE_MS) {
      readAgain()
      if (authStore.getState().user?.wallet) void refreshWallet()
      if (!isTV()) void noticeCountryChange()
    }
  })
  profileStore.subscribe(({ currentProfile }, { currentProfile: before }) => {
    if (currentProfile.id && currentProfile.id === before.id) applyDisplaySettings(currentProfile, before)
    leaveDeletedProfile()
  })
  Event.subscribe('routeChange', () => {
    markDeviceSeenDaily()
    leaveDeletedProfile()
    if (Date.now() - readAt > READ_AGAIN_MS && deviceStore.getState().isConnectedToNetwork) readAgain()
  })
}

function readAgain(): void {
  readAt = Date.now()
  reading = catchUp().finally(() => (reading = undefined))
}

/** For a profile that was chosen although its lists couldn't be read. One lost answer is no news. */
export async function readMissedLists(): Promise<void> {
  if (!(await catchUp())) toastStore.getState().showToast('lists_unreadable', 'warning')
}

const LONGEST_WAIT_MS = 1000

/** For what goes on where the viewer has stopped: waits for a reading that is under way, but not for long. */
export const whenPositionsLoaded = () => reading && withTimeout(reading, LONGEST_WAIT_MS)

/** By then a loss of the connection is known. */
const RETRY_MS = { first: 8000, longest: READ_AGAIN_MS }
let retry: ReturnType<typeof setTimeout> | undefined

/** False while the lists can't be read. They are asked for until they can. */
async function catchUp(failures = 0): Promise<boolean> {
  // A device that wakes up may find its network a moment later.
  if (!deviceStore.getState().isConnectedToNetwork) {
    refreshOnReconnect()
    return true
  }
  const [isRead] = await Promise.all([refreshProfileLists({ ifChanged: true }), refreshProfiles()])
  void drainPendingProfileIntents()
  clearTimeout(retry)
  if (!isRead) retry = setTimeout(catchUp, backoffDelay(failures, RETRY_MS), failures + 1)
  return isRead
}

/** Another device may have locked a profile, renamed or deleted it, or sent this one away. */
export async function refreshProfiles(): Promise<void> {
  const document = accountDocument(getOwner())
  if (!document.shown() || !deviceStore.getState().isConnectedToNetwork) return
  const stored = await getProfiles().catch(() => undefined)
  if (!stored) return
  document.show(stored)
  if (document.shown() && isRevoked(stored.devices ?? [])) signOutRevokedDevice()
}

/** Reads the lists of the current profile, if there is one, and fits them to the catalogue. False: they can't be read. */
export async function refreshProfileLists({ ifChanged = false } = {}): Promise<boolean> {
  const { currentProfile, profileStripped: before } = profileStore.getState()
  const { id = '' } = currentProfile
  const document = profileDocument(getOwner(), id)
  if (!document.shown()) return true
  const stored = await getProfile(id).catch(() => undefined)
  if (stored) document.show(stored)
  const shown = document.shown()
  if (!shown || (ifChanged && profileStore.getState().profileStripped === before)) return stored !== undefined
  if (stored) stopWaiting()
  void pruneStaleProfileData()
  refreshProfileCategories(shown)
  return stored !== undefined
}
