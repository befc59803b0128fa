// Loads what other devices have changed.

import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { backoffDelay } from '../../../base/app/clocks/jitter'
import { onJitteredMinute } from '../../../base/app/clocks/minuteClock'
import { isTV } from '../../../base/app/device/platform'
import { Event } from '../../../base/app/event'
import { withTimeout } from '../../../base/app/requests/withTimeout'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore, onConnected } from '../../../base/app/stores/deviceStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { toastStore } from '../../../base/app/stores/toastStore'
import { onAppState } from '../../../base/host/appState'
import { markDeviceSeenDaily } from '../../account/deviceUse'
import { refreshLocation } from '../../account/signIn/deviceLocation'
import { signOutRevokedDevice } from '../../account/signOutFlow'
import { refreshWallet } from '../../commerce/wallet'
import { isOwnDeviceRevoked } from '../devices'
import { applyDisplaySettings } from '../displaySettings'
import { drainPendingProfileIntents, flushPlaybackPosition } from '../documentSync'
import { getOwner } from '../owner'
import { getProfile, getProfiles } from '../profileDocuments'
import { accountDocument, profileDocument } from '../sync/syncedDocuments'
import { leaveDeletedProfile } from './deletedProfile'
import { refreshProfileCategories } from './profileCategories'
import { pruneStaleProfileData } from './pruneStaleProfileData'

let cancelReconnectRefresh = () => {}

export function refreshOnReconnect(): void {
  cancelReconnectRefresh()
  cancelReconnectRefresh = onConnected(() => {
    // If the account is still missing after an offline start, `services/account/firstConnection` loads it and the
    // lists.
    if (authStore.getState().user === null) return
    void refreshProfiles()
    void refreshProfileData()
  })
}

const MIN_ABSENCE_MS = 60_000
const REFRESH_INTERVAL_MS = 120_000
let isSubscribed = false
let hiddenAt = 0
let lastReadAt = 0
let currentRead: Promise<unknown> | undefined

/** Keeps the profiles up to date with other devices. */
export function syncWithOtherDevices(): void {
  lastReadAt = elapsedTimeMs()
  if (isSubscribed) return
  isSubscribed = true
  onJitteredMinute(markDeviceSeenDaily)
  onAppState(state => {
    if (state === 'background') {
      hiddenAt = elapsedTimeMs()
      void flushPlaybackPosition()
    } else if (elapsedTimeMs() - hiddenAt > MIN_ABSENCE_MS) {
      refresh()
      if (authStore.getState().user?.wallet) void refreshWallet()
      if (!isTV()) void refreshLocation()
    }
  })
  profileStore.subscribe(({ currentProfile }, { currentProfile: before }) => {
    if (currentProfile.id && currentProfile.id === before.id) applyDisplaySettings(currentProfile, before)
    leaveDeletedProfile()
  })
  Event.subscribe('routeChange', () => {
    markDeviceSeenDaily()
    leaveDeletedProfile()
    if (elapsedTimeMs() - lastReadAt > REFRESH_INTERVAL_MS && deviceStore.getState().isConnectedToNetwork) refresh()
  })
}

function refresh(): void {
  lastReadAt = elapsedTimeMs()
  currentRead = loadRemoteChanges().finally(() => (currentRead = undefined))
}

/** Reads the lists again after a failure, and notifies the viewer if that fails too. */
export async function retryProfileData(): Promise<void> {
  if (!(await loadRemoteChanges())) toastStore.getState().showToast('lists_unreadable', 'warning')
}

const MAX_WAIT_MS = 1000

export const whenPositionsLoaded = () => currentRead && withTimeout(currentRead, MAX_WAIT_MS)

const RETRY_DELAYS_MS = { first: 8000, longest: REFRESH_INTERVAL_MS }
let retryTimer: ReturnType<typeof setTimeout> | undefined

/** Loads the changes of other devices. Resolves with false if reading the lists fails, which is retried later. */
async function loadRemoteChanges(failures = 0): Promise<boolean> {
  // Without a connection, the changes are loaded on reconnect: a device that wakes up may need a moment to connect.
  if (!deviceStore.getState().isConnectedToNetwork) {
    refreshOnReconnect()
    return true
  }
  const [isRead] = await Promise.all([refreshProfileData({ ifChanged: true }), refreshProfiles()])
  void drainPendingProfileIntents()
  clearTimeout(retryTimer)
  if (!isRead) retryTimer = setTimeout(loadRemoteChanges, backoffDelay(failures, RETRY_DELAYS_MS), failures + 1)
  return isRead
}

/** Reads the account's profiles and devices again, and signs out if this device was revoked. */
export async function refreshProfiles(): Promise<void> {
  const document = accountDocument(getOwner())
  if (!document.shown() || !deviceStore.getState().isConnectedToNetwork) return
  const stored = await getProfiles().catch(() => undefined)
  if (!stored) return
  document.show(stored)
  if (document.shown() && isOwnDeviceRevoked(stored.devices ?? [])) signOutRevokedDevice()
}

/** Resolves with false if the lists can't be read. */
export async function refreshProfileData({ ifChanged = false } = {}): Promise<boolean> {
  const { currentProfile, profileStripped: before } = profileStore.getState()
  const { id = '' } = currentProfile
  const document = profileDocument(getOwner(), id)
  if (!document.shown()) return true
  const stored = await getProfile(id).catch(() => undefined)
  if (stored) document.show(stored)
  const shown = document.shown()
  if (!shown || (ifChanged && profileStore.getState().profileStripped === before)) return stored !== undefined
  if (stored) cancelReconnectRefresh()
  void pruneStaleProfileData()
  refreshProfileCategories(shown)
  return stored !== undefined
}
