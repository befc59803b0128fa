// Records once a day that this device is in use. Devices without recent use lose their entry in the account's list.

import { jitter } from '../../base/app/clocks/jitter'
import { serviceTimeMs } from '../../base/app/clocks/serviceClock'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { boundsOfDay } from '../content/guide/boundsOfDay'
import { markDeviceSeen } from '../profiles/allProfiles'
import { isWithinDeviceLimit } from './signIn/accessRules'

/** A random delay after midnight, so that not all devices write their record at once. */
const DAY_START_DELAY_MS = jitter(3_600_000)

/** A device that no longer fits the account's limit isn't recorded: the next check of the account decides about it. */
export function markDeviceSeenDaily(): void {
  // Nothing is recorded during a sign-out, when `autoLogin` is already false: it would add the device to the account's
  // list again.
  const { devices, autoLogin } = authStore.getState()
  const { uniqueId } = deviceStore.getState()
  const ownRecord = devices.find(({ uuid }) => uuid === uniqueId)
  if (!autoLogin || Number(ownRecord?.timestamp) >= boundsOfDay(serviceTimeMs() - DAY_START_DELAY_MS).from) return
  const maxDevices = Number(appStore.getState().product?.settings?.max_allowed_devices) || 0
  if (isWithinDeviceLimit(uniqueId, devices, maxDevices)) void markDeviceSeen()
}
