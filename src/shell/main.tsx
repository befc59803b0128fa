import { createRoot } from 'react-dom/client'
import { isConfigMissing } from '../base/app/deployment/config'
import { configFaults } from '../base/app/deployment/configFaults'
import { reloadOnceConfigured } from '../base/app/deployment/missingConfig'
import { exposePerformanceToTests } from '../base/app/performance/performanceTestSwitch'
import { startComputerKeys } from '../kit/focus/moving/computerKeys'
import { startPointerInput } from '../kit/focus/moving/pointer'
import { startRemoteKeys } from '../kit/focus/moving/remote'
import { registerFonts } from '../kit/styles/fonts'
import { preloadDescriptor } from '../services/content/configuration/appLoader'
import { startCrashReporting } from '../services/diagnostics/crashReporting'
import { AppwithNetworkContext } from './App'
import { initRegistries } from './bootstrap'
import { ConfigFaults } from './ConfigFaults'
import { takeSignInParameters } from './launchSignIn'
import { exposeNavigationToTests } from './navigationTestSwitch'
import { settleOrdersOnProfileChange } from './openOrders'
import { initScreens } from './screens'
import { setDocumentTitle } from './setDocumentTitle'
import { warmUpWhenIdle } from './warmUp'

const root = createRoot(document.getElementById('root')!)
// The sign-in parameters stay in the address, because the page reloads once config.js is available.
if (isConfigMissing()) void reloadOnceConfigured(reason => root.render(<ConfigFaults {...reason} />))
else {
  setDocumentTitle()
  takeSignInParameters()
  const faults = configFaults()
  if (!faults.length) start()
  root.render(faults.length ? <ConfigFaults faults={faults} /> : <AppwithNetworkContext />)
}

function start(): void {
  preloadDescriptor()
  registerFonts()
  startRemoteKeys()
  startPointerInput()
  startComputerKeys()
  initRegistries()
  initScreens()
  warmUpWhenIdle()
  settleOrdersOnProfileChange()
  exposeNavigationToTests()
  exposePerformanceToTests()
  startCrashReporting()
  if (import.meta.env.DEV) {
    void import('./developmentChecks').then(checks => checks.checkDescriptors())
  } else {
    // Libraries would otherwise write errors to the console of viewers' devices.
    console.error = () => {}
  }
}
