// Stores a tester's changes to `navigators` and `screens` on the device. The descriptor isn't stored as a whole,
// because other parts may contain the operator's keys.
import { debugSwitches } from '../../../base/app/deployment/debugSwitches'
import { appStore, overrideDescriptors } from '../../../base/app/stores/appStore'
import { removeItem, retrieveJson, storeJson } from '../../../base/app/stores/jsonStorage'
import type { AppDescriptor } from '../../../base/schemas/descriptor'

const KEY = 'debug_bundle_json'

type Override = Pick<AppDescriptor, 'updatedAt' | 'navigators' | 'screens'> & { packageId?: string }

/** Deletes the stored changes. */
export const cleanStorage = () => removeItem(KEY)

export async function saveDescriptorOverride({
  updatedAt,
  branding,
  navigators,
  screens,
}: AppDescriptor): Promise<void> {
  const override: Override = { updatedAt, packageId: branding?.packageid, navigators, screens }
  overrideLoadedDescriptors(override)
  await storeJson(KEY, override)
}

const isOlder = (override: Override, { updatedAt }: AppDescriptor) =>
  Boolean(override.updatedAt && updatedAt && override.updatedAt < updatedAt)

// Applies the changes to the descriptor of the same package, unless it is newer.
function overrideLoadedDescriptors(override: Override): void {
  const { packageId, navigators, screens } = override
  overrideDescriptors(descriptor =>
    packageId === descriptor.branding?.packageid && !isOlder(override, descriptor)
      ? { ...descriptor, navigators, screens }
      : descriptor,
  )
}

export async function applyDescriptorOverride(): Promise<void> {
  if (debugSwitches().noDebugWindow) return
  const override = await retrieveJson<Override>(KEY)
  if (!override) return
  const { application, setApplication } = appStore.getState()
  if (override.packageId === application.branding?.packageid && isOlder(override, application)) {
    await cleanStorage()
    return
  }
  overrideLoadedDescriptors(override)
  setApplication(application)
}
