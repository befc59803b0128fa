// Refreshes guide, catalogue and account in an application that stays open for days.

import { serviceTimeSeconds } from '../../base/app/clocks/serviceClock'
import { isWeb } from '../../base/app/device/platform'
import { getCurrentScreenNameByRef } from '../../base/app/routes/currentScreen'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { authStore } from '../../base/app/stores/authStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { epgStore } from '../../base/app/stores/epgStore'
import { isGuideOld, refreshTodaysGuide } from '../content/guide/epgBundles'
import { isOwnDeviceRevoked } from '../profiles/devices'
import { ALL_PROFILES_FILE } from '../profiles/documents/fileNames'
import { coerceAllProfiles } from '../profiles/documents/normalize'
import { getOwner } from '../profiles/owner'
import { getFile } from '../profiles/storage/objectStorage'
import { checkAccount } from './checkAccount'
import { loadCatalogue } from './loadCatalogue'
import { isBackingOff, isCatalogueOld, recordLoadResult, wasLoadIncomplete } from './refreshDue'
import type { IsCurrent } from './signIn/signInGuard'
import { signOutRevokedDevice } from './signOutFlow'

const ACCOUNT_CHECK_SECONDS = 3600

const REFRESHED_SCREENS: readonly string[] = [ScreenNames.Home, ScreenNames.TV_Guide, ScreenNames.Channels]

/** The running load of `refreshContent`. */
let loading: Promise<boolean> | undefined

export async function refreshContent(isCurrent: IsCurrent, showLoading: (isBusy: boolean) => void): Promise<void> {
  const screen = getCurrentScreenNameByRef()
  if (!REFRESHED_SCREENS.includes(screen) || (isWeb() && !deviceStore.getState().isConnectedToNetwork)) return
  // The account's document may have been refreshed since the last check, with this device revoked in it.
  if (isOwnDeviceRevoked(authStore.getState().devices)) return signOutRevokedDevice()
  if (isBackingOff()) return
  // The loading of the first guide isn't shown.
  const isFirstGuide = !epgStore.getState().epgLoadedDate
  const setLoading = wasLoadIncomplete() || isFirstGuide ? () => {} : showLoading
  if (isGuideOld()) {
    setLoading(true)
    const isComplete = await refreshTodaysGuide()
    if (!isCatalogueOld()) recordLoadResult(isComplete)
    if (!isCurrent()) return
    setLoading(false)
  }
  if (!isCatalogueOld()) return
  if (screen === ScreenNames.Home) {
    const isAccountValid = (await reloadDevices(isCurrent)) && (await reloadCustomer(isCurrent))
    if (!isAccountValid || !isCurrent()) return
  }
  setLoading(true)
  loading ??= loadCatalogue().finally(() => {
    loading = undefined
  })
  await loading
}

// Returns true if the account's document can't be read, because this device may still be signed in.
async function reloadDevices(isCurrent: IsCurrent): Promise<boolean> {
  const document = await getFile(ALL_PROFILES_FILE, getOwner())
    .then(coerceAllProfiles)
    .catch(() => undefined)
  if (!document) return true
  const { devices } = document
  if (!devices || !isCurrent()) return false
  if (isOwnDeviceRevoked(devices)) {
    signOutRevokedDevice()
    return false
  }
  authStore.setState({ devices })
  return true
}

async function reloadCustomer(isCurrent: IsCurrent): Promise<boolean> {
  const { accountLoadedTimestamp } = authStore.getState()
  return accountLoadedTimestamp + ACCOUNT_CHECK_SECONDS >= serviceTimeSeconds() || checkAccount(isCurrent)
}
