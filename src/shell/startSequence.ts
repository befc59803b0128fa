// The start sequence after the descriptor has loaded.

import { awakeTimeMs } from '../base/app/clocks/deviceClock'
import { backoffDelay } from '../base/app/clocks/jitter'
import { profileStorageFault } from '../base/app/deployment/configFaults'
import { IS_DEBUGABLE } from '../base/app/deployment/debugSwitches'
import { warnOperator } from '../base/app/deployment/warnOperator'
import { isApple, isTV, isWebBased } from '../base/app/device/platform'
import { createBackoff } from '../base/app/requests/backoff'
import { appStore } from '../base/app/stores/appStore'
import { authStore } from '../base/app/stores/authStore'
import { deviceStore } from '../base/app/stores/deviceStore'
import { playerStore } from '../base/app/stores/playerStore'
import { syncDateLanguage } from '../base/app/texts/dateLanguage'
import { keepAwake } from '../base/host/window/keepAwake'
import { isBundledFont } from '../kit/styles/fonts'
import { LoginForm } from '../pages/account/signIn/lazyLoginForm'
import { getCart, getLanguages } from '../services/content/configuration/appLoader'
import { fetchMissingTexts } from '../services/content/configuration/missingTexts'
import { defaultReachabilityProbe } from '../services/content/connection/network'
import { initPerformance } from '../services/diagnostics/performance/initPerformance'
import { recordFormFactor, recordNativeIdentity, recordWebIdentity } from './deviceIdentity'
import { showFavicon } from './favicon'
import { applyLaunchSignIn, authorizationCode } from './launchSignIn'
import { setNavigatorType } from './navigatorChoice'
import { loadCatalogueScreens, loadStartScreens } from './screens'
import { restoreStoredVariables } from './storedVariables'

/** 'offline': a television waits for its connection or for the service. */
export type StartState = 'starting' | 'offline' | 'ready' | 'language error'

/** After this time, texts in another language than the viewer's are enough for the start. */
const TEXTS_TIMEOUT_MS = 12_000

export async function loadApp(startedOffline: boolean, show: (state: StartState) => void): Promise<void> {
  if (IS_DEBUGABLE) await applyTesterOverrides()
  const { application } = appStore.getState()
  const { settings, theme, branding } = application
  const storageFault = profileStorageFault(application)
  if (storageFault) warnOperator(storageFault)
  const { isConnectedToNetwork: wasOnline } = deviceStore.getState()
  if (!isTV()) keepAwake(true)
  recordFormFactor()
  if (isBundledFont(theme?.fonts)) deviceStore.setState({ fontFamily: theme.fonts })
  loadStartScreens()
  syncDateLanguage()
  authStore.setState({ evergentAuthCode: authorizationCode() ?? null })

  const { enable_anonymous, anonymous_cart, enable_register, register_cart } = settings ?? {}
  const cart = enable_anonymous === true ? anonymous_cart : enable_register === true ? register_cart : undefined
  if (wasOnline) void getCart(cart?.id)
  const [hasTexts] = await Promise.all([loadTexts(startedOffline, show), identifyDevice(), restoreSignIn()])

  if (isWebBased()) {
    if (!hasTexts) return show('language error')
    showFavicon(branding?.logos?.favicon)
  } else if (isApple()) {
    const trackStyle = { ...playerStore.getState().trackStyle, fontFamily: theme?.fonts || 'Lato' }
    playerStore.setState({ trackStyle, defaultTrackStyle: trackStyle })
  }
  setNavigatorType()
  show('ready')
  loadCatalogueScreens()
  if (isTV()) return
  if (!wasOnline) void import('../services/account/firstConnection').then(account => account.loadOnFirstConnection())
  if (import.meta.env.PROD) setTimeout(installApp, INSTALL_DELAY_MS)
}

// If the code for a tester's changes can't be loaded, the start continues without them.
const applyTesterOverrides = () =>
  import('../pages/diagnostics/debugWindow/descriptorOverride')
    .then(({ applyDescriptorOverride }) => applyDescriptorOverride())
    .catch(() => {})

/** Delay before the service worker is registered, so that its requests don't slow down the first page. */
const INSTALL_DELAY_MS = 3000
function installApp(): void {
  void import('../base/host/offline/serviceWorker')
    .then(({ registerServiceWorker }) => registerServiceWorker())
    .catch(() => {})
  void import('./webAppManifest').then(({ addWebAppManifest }) => addWebAppManifest()).catch(() => {})
}

// The performance tier is determined last, because it depends on the device's identity.
async function identifyDevice(): Promise<void> {
  await (isWebBased() ? recordWebIdentity() : recordNativeIdentity())
  await initPerformance()
}

async function restoreSignIn(): Promise<void> {
  await restoreStoredVariables()
  applyLaunchSignIn()
  if (!authStore.getState().autoLogin) LoginForm.preload()
}

async function loadTexts(startedOffline: boolean, show: (state: StartState) => void): Promise<boolean> {
  const { settings: { languages = [] } = {}, client } = appStore.getState().application
  const start = awakeTimeMs()
  const backoff = createBackoff(backoffDelay)
  for (;;) {
    const { success, isLate } = await getLanguages(languages, client)
    const hasTimedOut = !deviceStore.getState().isConnectedToNetwork || awakeTimeMs() - start > TEXTS_TIMEOUT_MS
    if (!success && isTV() && (startedOffline || !(await defaultReachabilityProbe()))) show('offline')
    else if (hasTimedOut || (success && !isLate)) {
      if (success || !isWebBased()) {
        backoff.end()
        void fetchMissingTexts(languages, client)
        return success
      }
      show('language error')
    }
    await backoff.pause()
  }
}
