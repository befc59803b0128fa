// What a tester has changed of the descriptor, kept on the device. Only what the edits can change is stored: the rest
// of a descriptor may hold the operator's keys, and goes on coming from the service.
import { debugSwitches } from '../../app/deployment/debugSwitches'
import { appStore, overrideDescriptors } from '../../app/stores/appStore'
import { removeItem, retrieveJson, storeJson } from '../../app/stores/jsonStorage'
import type { AppDescriptor } from '../../schemas/descriptor'

const KEY = 'debug_bundle_json'

type Override = Pick<AppDescriptor, 'updatedAt' | 'navigators' | 'screens'> & { packageId?: string }

export const cleanStorage = () => removeItem(KEY)

export async function saveOverride({ updatedAt, branding, navigators, screens }: AppDescriptor): Promise<void> {
  const override: Override = { updatedAt, packageId: branding?.packageid, navigators, screens }
  layOver(override)
  await storeJson(KEY, override)
}

const isOlder = (override: Override, { updatedAt }: AppDescriptor) =>
  Boolean(override.updatedAt && updatedAt && override.updatedAt < updatedAt)

// Signing in fetches the descriptor anew, so the changes aren't made once, but to each that comes.
function layOver(override: Override): void {
  const { packageId, navigators, screens } = override
  overrideDescriptors(descriptor =>
    packageId === descriptor.branding?.packageid && !isOlder(override, descriptor)
      ? { ...descriptor, navigators, screens }
      : descriptor,
  )
}

/** Those that were made to an older descriptor are dropped. */
export async function applyOverride(): Promise<void> {
  if (debugSwitches().noDebugWindow) return
  const override = await retrieveJson<Override>(KEY)
  if (!override) return
  const { application, setApplication } = appStore.getState()
  if (override.packageId === application.branding?.packageid && isOlder(override, application)) {
    await cleanStorage()
    return
  }
  layOver(override)
  setApplication(application)
}
