// How a tester's changes come into force.
import { isWebBased } from '../../app/device/platform'
import type { NavigatorType } from '../../app/routes/navigatorTypes'
import { appStore } from '../../app/stores/appStore'
import { navigationStore } from '../../app/stores/navigationStore'
import { reloadPage } from '../../host/page'
import type { AppDescriptor } from '../../schemas/descriptor'
import { useDebugStore } from '../debugStore'
import { cleanStorage, saveOverride } from './override'

const buildNavigationAnew = () => useDebugStore.setState({ bundleUpdateTS: Date.now() })

/** Never ends where it reloads the page: a dialog that closes meanwhile would step back in the history instead. */
export async function saveChanges(descriptor: AppDescriptor, navigatorType: NavigatorType | undefined): Promise<void> {
  const { originalMenus, setApplication } = appStore.getState()
  await saveOverride(descriptor)
  if (isWebBased()) {
    reloadPage()
    await new Promise(() => {})
  }
  // The menus may have been narrowed for the profile that is chosen.
  setApplication({ ...descriptor, menus: originalMenus })
  if (navigatorType) navigationStore.setState({ navigatorType })
  buildNavigationAnew()
}

/** What is on the screen now stays until the next start, which finds the operator's own descriptor. */
export async function resetDefaults(): Promise<void> {
  await cleanStorage()
  buildNavigationAnew()
}
