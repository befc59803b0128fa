// What happens between the descriptor and the first screen, in this order.

import { getCart, getLanguages } from '../../content/appLoader'
import { defaultReachabilityProbe } from '../../content/network'
import { initPerformance } from '../../diagnostics/performance'
import { keepAwake } from '../../host/keepAwake'
import { isApple, isTV, isWebBased } from '../platform'
import { appStore } from '../stores/appStore'
import { authStore } from '../stores/authStore'
import { deviceStore } from '../stores/deviceStore'
import { playerStore } from '../stores/playerStore'
import { recordFormFactor, recordNativeIdentity, recordWebIdentity } from './deviceIdentity'
import { showFavicon } from './favicon'
import { applyLaunchSignIn, launchParameters } from './launchAddress'
import { setNavigatorType } from './navigatorChoice'
import { restoreStoredVariables } from './storedVariables'

// 'offline': a television whose interface texts wait for the connection.
export type StartState = 'starting' | 'offline' | 'ready' | 'language error'

const TEXTS_RETRY_MS = 3000

export async function loadApp(startedOffline: boolean, show: (state: StartState) => void): Promise<void> {
  const { settings, client, theme, branding } = appStore.getState().application
  const { isConnectedToNetwork: wasOnline } = deviceStore.getState()
  if (!isTV()) keepAwake(true)
  recordFormFactor()
  await initPerformance()
  const { authCode } = launchParameters()
  if (isWebBased() && authCode) authStore.setState({ evergentAuthCode: authCode })
  if (wasOnline && settings?.enable_anonymous === true) await getCart(settings.anonymous_cart?.id)
  else if (wasOnline && settings?.enable_register === true) await getCart(settings.register_cart?.id)

  let texts = await getLanguages(settings?.languages, client)
  while (!texts.success && isTV() && (startedOffline || !(await defaultReachabilityProbe()))) {
    show('offline')
    await new Promise(resolve => setTimeout(resolve, TEXTS_RETRY_MS))
    texts = await getLanguages(settings?.languages, client)
  }

  if (isWebBased()) {
    if (!texts.success) return show('language error')
    await recordWebIdentity()
    await restoreStoredVariables()
    showFavicon(branding?.logos?.favicon)
    applyLaunchSignIn()
  } else {
    await recordNativeIdentity()
    playerStore.setState({ trackStyle: defaultTrackStyle(theme?.fonts) })
    await restoreStoredVariables()
  }
  setNavigatorType()
  show('ready')
}

// The look of subtitles until the viewer chooses another.
const defaultTrackStyle = (font: string | undefined) => ({
  backgroundColor: '#00000060',
  fontColor: '#ffffff',
  fontSize: '100%',
  fontFamily: isApple() ? font || 'Lato' : 'monospace',
  edgeStyle: 'none',
})
