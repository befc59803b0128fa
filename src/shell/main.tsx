// Starts the application.
import { createRoot } from 'react-dom/client'
import { isConfigMissing } from '../app/deployment/config'
import { configFaults } from '../app/deployment/configFaults'
import { awaitConfig } from '../app/deployment/missingConfig'
import { exposePerformanceToTests } from '../app/performance/performanceTestSwitch'
import { preloadDescriptor } from '../content/configuration/appLoader'
import { startCrashReporting } from '../diagnostics/service/crashReporting'
import { startComputerKeys } from '../focus/moving/computerKeys'
import { startPointerInput } from '../focus/moving/pointer'
import { startRemoteKeys } from '../focus/moving/remote'
import { registerFonts } from '../styles/fonts'
import { AppwithNetworkContext } from './App'
import { initRegistries } from './bootstrap'
import { ConfigFaults } from './ConfigFaults'
import { takeSignInParameters } from './launchSignIn'
import { exposeNavigationToTests } from './navigationTestSwitch'
import { settleOpenOrders } from './openOrders'
import { initScreens } from './screens'
import { setDocumentTitle } from './setDocumentTitle'
import { warmUpWhenIdle } from './warmUp'

const root = createRoot(document.getElementById('root')!)
// The sign-in parameters stay in the address, because the page reloads once config.js is available.
if (isConfigMissing()) void awaitConfig(reason => root.render(<ConfigFaults {...reason} />))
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
  settleOpenOrders()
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
