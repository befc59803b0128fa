// What happens between the descriptor and the first screen.

import { LoginForm } from '../account/signIn/lazyLoginForm'
import { backoffDelay } from '../app/clocks/jitter'
import { IS_DEBUGABLE } from '../app/deployment/debugSwitches'
import { isApple, isTV, isWebBased } from '../app/device/platform'
import { createBackoff } from '../app/requests/backoff'
import { appStore } from '../app/stores/appStore'
import { authStore } from '../app/stores/authStore'
import { deviceStore } from '../app/stores/deviceStore'
import { playerStore } from '../app/stores/playerStore'
import { syncDateLanguage } from '../app/texts/dateLanguage'
import { getCart, getLanguages } from '../content/configuration/appLoader'
import { fetchMissingTexts } from '../content/configuration/missingTexts'
import { defaultReachabilityProbe } from '../content/connection/network'
import { initPerformance } from '../diagnostics/service/performance/initPerformance'
import { keepAwake } from '../host/window/keepAwake'
import { isBundledFont } from '../styles/fonts'
import { recordFormFactor, recordNativeIdentity, recordWebIdentity } from './deviceIdentity'
import { showFavicon } from './favicon'
import { applyLaunchSignIn, authorizationCode } from './launchSignIn'
import { setNavigatorType } from './navigatorChoice'
import { loadCatalogueScreens, loadStartScreens } from './screens'
import { restoreStoredVariables } from './storedVariables'

/** 'offline': a television whose interface texts wait for the connection. */
export type StartState = 'starting' | 'offline' | 'ready' | 'language error'

/** A failure of the files is mostly a short one. */
const TEXTS_TIMEOUT_MS = 12_000

export async function loadApp(startedOffline: boolean, show: (state: StartState) => void): Promise<void> {
  if (IS_DEBUGABLE) await applyTestersChanges()
  const { settings, theme, branding } = appStore.getState().application
  const { isConnectedToNetwork: wasOnline } = deviceStore.getState()
  if (!isTV()) keepAwake(true)
  recordFormFactor()
  if (isBundledFont(theme?.fonts)) deviceStore.setState({ fontFamily: theme.fonts })
  loadStartScreens()
  syncDateLanguage()
  authStore.setState({ evergentAuthCode: authorizationCode() ?? null })

  const { enable_anonymous, anonymous_cart, enable_register, register_cart } = settings ?? {}
  const cart = enable_anonymous === true ? anonymous_cart : enable_register === true ? register_cart : undefined
  // The pages that need it wait for it themselves.
  if (wasOnline) void getCart(cart?.id)
  // Side by side, as none needs another.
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
  // Every start leads Home, which is to open at once.
  loadCatalogueScreens()
  if (isTV()) return
  if (!wasOnline) void import('../account/service/firstConnection').then(account => account.loadOnFirstConnection())
  if (import.meta.env.PROD) setTimeout(keepCode, KEEP_CODE_MS)
}

// A tester's start goes on without them when their code doesn't come.
const applyTestersChanges = () =>
  import('../diagnostics/debugWindow/override').then(({ applyOverride }) => applyOverride()).catch(() => {})

/** After the first screen, which needs the line for itself. */
const KEEP_CODE_MS = 3000
function keepCode(): void {
  void import('../host/offline/serviceWorker')
    .then(({ registerServiceWorker }) => registerServiceWorker())
    .catch(() => {})
  void import('./webAppManifest').then(({ addWebAppManifest }) => addWebAppManifest()).catch(() => {})
}

// Its performance tier rests on what it is.
async function identifyDevice(): Promise<void> {
  await (isWebBased() ? recordWebIdentity() : recordNativeIdentity())
  await initPerformance()
}

async function restoreSignIn(): Promise<void> {
  await restoreStoredVariables()
  applyLaunchSignIn()
  if (!authStore.getState().autoLogin) LoginForm.preload()
}

// A television without a connection waits for it. Otherwise the start waits a little for the language that is spoken. Then
// another one stands in for it until it comes; without any, a browser says so until there is one, and all others go on
// without texts.
async function loadTexts(startedOffline: boolean, show: (state: StartState) => void): Promise<boolean> {
  const { settings: { languages = [] } = {}, client } = appStore.getState().application
  const start = performance.now()
  const patience = createBackoff(backoffDelay)
  for (;;) {
    const { success, isLate } = await getLanguages(languages, client)
    const isOver = !deviceStore.getState().isConnectedToNetwork || performance.now() - start > TEXTS_TIMEOUT_MS
    if (!success && isTV() && (startedOffline || !(await defaultReachabilityProbe()))) show('offline')
    else if (isOver || (success && !isLate)) {
      if (success || !isWebBased()) {
        patience.end()
        void fetchMissingTexts(languages, client)
        return success
      }
      show('language error')
    }
    await patience.pause()
  }
}
