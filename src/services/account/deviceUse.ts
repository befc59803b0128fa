// Records once a day that this device is in use.

import { jitter } from '../../base/app/clocks/jitter'
import { serviceTimeMs } from '../../base/app/clocks/serviceClock'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { boundsOfDay } from '../content/guide/boundsOfDay'
import { markDeviceSeen } from '../profiles/allProfiles'
import { isWithinDeviceLimit } from './signIn/accessRules'

/** A random delay after midnight, so that devices don't write their records at the same time. */
const DAY_START_DELAY_MS = jitter(3_600_000)

/** A device that no longer fits the account's limit isn't recorded. */
export function markDeviceSeenDaily(): void {
  // During a sign-out, `autoLogin` is already false. A record would add the device to the account's list again.
  const { devices, autoLogin } = authStore.getState()
  const { uniqueId } = deviceStore.getState()
  const ownRecord = devices.find(({ uuid }) => uuid === uniqueId)
  if (!autoLogin || Number(ownRecord?.timestamp) >= boundsOfDay(serviceTimeMs() - DAY_START_DELAY_MS).from) return
  const maxDevices = Number(appStore.getState().product?.settings?.max_allowed_devices) || 0
  if (isWithinDeviceLimit(uniqueId, devices, maxDevices)) void markDeviceSeen()
}
