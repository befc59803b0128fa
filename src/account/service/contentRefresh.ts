// What an application that stays open for days reads anew: guide, catalogue, and whether the account is still good.

import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { isWeb } from '../../app/device/platform'
import { getCurrentScreenNameByRef } from '../../app/routes/currentScreen'
import { ScreenNames } from '../../app/routes/screenNames'
import { authStore } from '../../app/stores/authStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { isGuideOld, refreshTodaysGuide } from '../../content/guide/epgBundles'
import { isRevoked } from '../../profiles/service/devices'
import { ALL_PROFILES_FILE } from '../../profiles/service/documents/fileNames'
import { coerceAllProfiles } from '../../profiles/service/documents/normalize'
import { getOwner } from '../../profiles/service/owner'
import { requestFile } from '../../profiles/service/storage/objectStorage'
import { checkAccount } from './checkAccount'
import { loadCatalogue } from './loadCatalogue'
import { isBackingOff, isCatalogueOld, recordLoadResult, wasLoadIncomplete } from './refreshDue'
import type { IsCurrent } from './signIn/signInNumber'
import { signOutRevokedDevice } from './signOutFlow'

const ACCOUNT_CHECK_SECONDS = 3600

const RENEWED_ON: readonly string[] = [ScreenNames.Home, ScreenNames.TV_Guide, ScreenNames.Channels]

/** It goes on while another page is open, and whoever comes back waits for the same. */
let loading: Promise<boolean> | undefined

/** `cover` tells when the viewer has to wait for it. A sign-out ends it, as does a newer pass. */
export async function refreshContent(isCurrent: IsCurrent, cover: (isBusy: boolean) => void): Promise<void> {
  const screen = getCurrentScreenNameByRef()
  if (!RENEWED_ON.includes(screen) || (isWeb() && !deviceStore.getState().isConnectedToNetwork)) return
  // Other pages have read the list since.
  if (isRevoked(authStore.getState().devices)) return signOutRevokedDevice()
  if (isBackingOff()) return
  const show = wasLoadIncomplete() ? () => {} : cover
  if (isGuideOld()) {
    show(true)
    const isComplete = await refreshTodaysGuide()
    if (!isCatalogueOld()) recordLoadResult(isComplete)
    if (!isCurrent()) return
    show(false)
  }
  if (!isCatalogueOld()) return
  if (screen === ScreenNames.Home) {
    const isWelcome = (await reloadDevices(isCurrent)) && (await reloadCustomer(isCurrent))
    if (!isWelcome || !isCurrent()) return
  }
  show(true)
  loading ??= loadCatalogue().finally(() => {
    loading = undefined
  })
  await loading
}

// False: this device was asked to sign out, and does, or the account has no list. A wrong answer says neither.
async function reloadDevices(isCurrent: IsCurrent): Promise<boolean> {
  const response = await requestFile(ALL_PROFILES_FILE, getOwner())
  if (response.status !== 200) return true
  const document = await response
    .json()
    .then(coerceAllProfiles)
    .catch(() => undefined)
  if (!document) return true
  const { devices } = document
  if (!devices || !isCurrent()) return false
  if (isRevoked(devices)) {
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
