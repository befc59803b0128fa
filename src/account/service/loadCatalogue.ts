import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { withTimeout } from '../../app/requests/withTimeout'
import { appStore } from '../../app/stores/appStore'
import { contentStore } from '../../app/stores/contentStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { epgStore } from '../../app/stores/epgStore'
import { profileStore } from '../../app/stores/profileStore'
import { loadContent } from '../../content/catalogue/loading/loadContent'
import { guideDayText } from '../../content/guide/epgBundles'
import { refreshProfileCategories } from '../../profiles/service/selection/profileCategories'
import { pruneStaleProfileData } from '../../profiles/service/selection/pruneStaleProfileData'
import { recordLoadResult } from './refreshDue'
import { createSignInGuard } from './signIn/signInNumber'

const OFFLINE_WAIT_MS = 1000

/**
 * Loads the catalogue of the account that has signed in. False: that sign-in is over meanwhile.
 * Only a complete load is noted as done, so that the screens soon ask again for what is missing. `isAnew`: the viewer
 * wants all of it, whatever has come.
 */
export async function loadCatalogue(isAnew = false): Promise<boolean> {
  const isCurrent = createSignInGuard()
  // Midnight may pass meanwhile.
  const today = guideDayText()
  const loading = loadContent(isAnew).catch(() => false)
  // Without a connection nothing arrives, and a network that leads nowhere is long in saying so.
  const { isConnectedToNetwork } = deviceStore.getState()
  const isComplete = await (isConnectedToNetwork ? loading : withTimeout(loading, OFFLINE_WAIT_MS))
  if (!isCurrent()) return false
  // Made before their titles were there, the profile's own categories would stay empty.
  const { profileStripped } = profileStore.getState()
  if (profileStripped) refreshProfileCategories(profileStripped)
  void pruneStaleProfileData()
  // Without a product, nothing was asked for.
  if (!appStore.getState().product) return true
  if (isConnectedToNetwork) recordLoadResult(isComplete === true)
  if (isComplete) {
    contentStore.setState({ dataLoadedTimestamp: serviceTimeSeconds() })
    epgStore.setState({ epgLoadedDate: today })
  }
  return true
}
