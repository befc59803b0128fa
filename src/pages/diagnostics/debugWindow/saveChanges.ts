// Saves a tester's changes to the descriptor, and makes them visible.
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { isWebBased } from '../../../base/app/device/platform'
import type { NavigatorType } from '../../../base/app/routes/navigatorTypes'
import { appStore } from '../../../base/app/stores/appStore'
import { navigationStore } from '../../../base/app/stores/navigationStore'
import { reloadPage } from '../../../base/host/page'
import type { AppDescriptor } from '../../../base/schemas/descriptor'
import { useDebugStore } from '../debugStore'
import { cleanStorage, saveDescriptorOverride } from './descriptorOverride'

const remountNavigation = () => useDebugStore.setState({ bundleUpdateTS: serviceTimeMs() })

/** Saves the changes. On web-based devices the page reloads, and the promise never resolves. */
export async function saveChanges(descriptor: AppDescriptor, navigatorType: NavigatorType | undefined): Promise<void> {
  const { originalMenus, setApplication } = appStore.getState()
  await saveDescriptorOverride(descriptor)
  if (isWebBased()) {
    reloadPage()
    await new Promise(() => {})
  }
  // Restores the original menus, because the current ones may be limited to those of the selected profile.
  setApplication({ ...descriptor, menus: originalMenus })
  if (navigatorType) navigationStore.setState({ navigatorType })
  remountNavigation()
}

/** Deletes the stored changes. */
export async function resetDefaults(): Promise<void> {
  await cleanStorage()
  remountNavigation()
}
