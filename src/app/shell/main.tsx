// The first code to run.
import '@fontsource/lato/latin-400.css'
import '@fontsource/lato/latin-700.css'
import { createRoot } from 'react-dom/client'
import { startBugsnag } from '../../diagnostics/crashReporting'
import { AppwithNetworkContext } from './App'
import { initRegistries } from './bootstrap'
import { takeLaunchParameters } from './launchAddress'

takeLaunchParameters()
initRegistries()
startBugsnag()
if (import.meta.env.DEV) {
  void import('./developmentChecks').then(checks => checks.checkDescriptors())
} else {
  // A viewer's console stays clean, whatever a library writes.
  console.error = () => {}
}

createRoot(document.getElementById('root')!).render(<AppwithNetworkContext />)
