import { isWeb, isWebTV } from '../../app/device/platform'
import { ScreenNames } from '../../app/routes/screenNames'
import { affinityStore } from '../../app/stores/affinityStore'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { contentStore } from '../../app/stores/contentStore'
import { epgStore } from '../../app/stores/epgStore'
import { filterStore } from '../../app/stores/filterStore'
import { removeItem, storeJson, webCacheSet } from '../../app/stores/jsonStorage'
import { playerStore } from '../../app/stores/playerStore'
import { searchStore } from '../../app/stores/searchStore'
import { audioPlayer } from '../../audio/service/audioPlayerContext'
import { reloadPage } from '../../host/page'
import { openTabChannel } from '../../host/stored/tabChannel'
import { isReviewAccount } from '../../menus/service/availability'
import { clearOwner, getOwner } from '../../profiles/service/owner'
import { forgetService } from './services'
import { abandonSignIn } from './signIn/signInNumber'

// A tab that went on with the account in memory would soon store it again. It may hear of this late, so it starts anew
// with what is stored by then.
const tellOtherTabs = openTabChannel<string>('signedOut', account => {
  if (account === getOwner()) reloadPage()
})

/** Every way to sign out goes through here. Changes that were not sent yet wait for the account's next sign-in. */
export function signOut(): void {
  const { enable_delete_userdata, enable_nested } = appStore.getState().application.settings ?? {}
  const account = getOwner()
  abandonSignIn()
  clearAccount()
  void storeJson('AutoLogin', false).then(() => account && tellOtherTabs(account))
  if (enable_delete_userdata === true || (isWebTV() && isReviewAccount(authStore.getState().userId))) {
    forgetCredentials()
  }
  forgetPasswordInBrowser()
  if (enable_nested) forgetService()
}

/** Others may use the same browser. Elsewhere it stays for the form. */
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

/** Takes what belongs to the account out of memory and storage. */
export function clearAccount(account?: string): void {
  // First, while the listener's profile is still there to take the progress.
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
  // Which menus have something to show depends on the subscription.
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
