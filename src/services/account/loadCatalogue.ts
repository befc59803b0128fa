import { serviceTimeSeconds } from '../../base/app/clocks/serviceClock'
import { withTimeout } from '../../base/app/requests/withTimeout'
import { appStore } from '../../base/app/stores/appStore'
import { contentStore } from '../../base/app/stores/contentStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { loadContent } from '../content/catalogue/loading/loadContent'
import { refreshProfileCategories } from '../profiles/selection/profileCategories'
import { pruneStaleProfileData } from '../profiles/selection/pruneStaleProfileData'
import { recordLoadResult } from './refreshDue'
import { createSignInGuard } from './signIn/signInGuard'

const OFFLINE_WAIT_MS = 1000

/** Returns false if the sign-in is no longer current. */
export async function loadCatalogue(isFullReload = false): Promise<boolean> {
  const isCurrent = createSignInGuard()
  const { countryIso2 } = appStore.getState()
  const loading = loadContent(isFullReload).catch(() => false)
  // Without a connection, the wait is short, because requests may take long to fail.
  const { isConnectedToNetwork } = deviceStore.getState()
  const isComplete = await (isConnectedToNetwork ? loading : withTimeout(loading, OFFLINE_WAIT_MS))
  if (!isCurrent()) return false
  // Builds the profile's own categories again, because they are empty if they were built before the catalogue was
  // loaded.
  const { profileStripped } = profileStore.getState()
  if (profileStripped) refreshProfileCategories(profileStripped)
  void pruneStaleProfileData()
  // Without a product, the load isn't recorded, because the catalogue has to be loaded again later.
  if (!appStore.getState().product) return true
  if (isConnectedToNetwork) recordLoadResult(isComplete === true)
  // An incomplete load, or one for another country, doesn't make the catalogue count as new.
  if (isComplete && countryIso2 === appStore.getState().countryIso2)
    contentStore.setState({ dataLoadedTimestamp: serviceTimeSeconds() })
  return true
}
