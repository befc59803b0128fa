import { isWeb, isWebTV } from '../../base/app/device/platform'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { affinityStore } from '../../base/app/stores/affinityStore'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { contentStore } from '../../base/app/stores/contentStore'
import { epgStore } from '../../base/app/stores/epgStore'
import { filterStore } from '../../base/app/stores/filterStore'
import { removeItem, storeJson, webCacheSet } from '../../base/app/stores/jsonStorage'
import { playerStore } from '../../base/app/stores/playerStore'
import { searchStore } from '../../base/app/stores/searchStore'
import { reloadPage } from '../../base/host/page'
import { openTabChannel } from '../../base/host/stored/tabChannel'
import { audioPlayer } from '../audio/audioPlayer'
import { isReviewAccount } from '../menus/availability'
import { clearOwner, getOwner } from '../profiles/owner'
import { forgetService } from './services'
import { abandonSignIn } from './signIn/signInGuard'

// Reloads the other tabs of the account: they still have it in memory, and could store it again.
const notifyOtherTabs = openTabChannel<string>('signedOut', account => {
  if (account === getOwner()) reloadPage()
})

/** Pending changes stay on the device, for the account's next sign-in. */
export function signOut(): void {
  const { enable_delete_userdata, enable_nested } = appStore.getState().application.settings ?? {}
  const account = getOwner()
  abandonSignIn()
  clearAccount()
  void storeJson('AutoLogin', false).then(() => account && notifyOtherTabs(account))
  if (enable_delete_userdata === true || (isWebTV() && isReviewAccount(authStore.getState().userId))) {
    forgetCredentials()
  }
  forgetPasswordInBrowser()
  if (enable_nested) forgetService()
}

/** The operator can turn this off with `enable_delete_userdata: false`. */
export function forgetPasswordInBrowser(): void {
  const { enable_delete_userdata } = appStore.getState().application.settings ?? {}
  if (isWeb() && enable_delete_userdata !== false) forgetPassword()
}

export function forgetCredentials(): void {
  authStore.setState({ userId: '' })
  void storeJson('UserID', '')
  forgetPassword()
}

function forgetPassword(): void {
  authStore.setState({ pass: '' })
  void storeJson('Pass', '')
}

export function routeAfterSignOut(): { name: string; params?: { autoLogin: false } } {
  const { enable_nested, enable_anonymous } = appStore.getState().application.settings ?? {}
  if (enable_nested) return { name: ScreenNames.Services }
  if (enable_anonymous) return { name: ScreenNames.Anonymous }
  return { name: ScreenNames.Login, params: { autoLogin: false } }
}

export function clearAccount(account?: string): void {
  // Must come first: the player saves its position in the profile.
  audioPlayer.destroyPlayer()
  clearOwner(account)
  authStore.setState({
    autoLogin: false,
    user: null,
    devices: [],
    accountLoadedTimestamp: 0,
    walletBalance: 0,
    tk: null,
    sessionJwt: null,
    profiled: false,
  })
  // Restores the menus that were hidden for this account.
  appStore.setState(({ application, originalMenus }) => ({
    product: null,
    application: { ...application, menus: originalMenus },
  }))
  playerStore.getState().forgetViewer()
  affinityStore.getState().reset()
  contentStore.getState().reset()
  searchStore.getState().reset()
  filterStore.getState().clear()
  epgStore.getState().reset()
  void removeItem('SessionToken')
  if (isWeb()) for (const record of ['user', 'product']) void webCacheSet(record, null)
  void removeItem('last_ai_message')
}
