// Any day of use, of whatever page, keeps this device among those of the account.

import { jitter } from '../../app/clocks/jitter'
import { serviceTimeMs } from '../../app/clocks/serviceClock'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { boundsOfDay } from '../../content/guide/boundsOfDay'
import { markDeviceSeen } from '../../profiles/service/allProfiles'
import { isWithinDeviceLimit } from './signIn/accessRules'

/** So long after midnight it is still yesterday's use. */
const DAY_BEGINS_MS = jitter(3_600_000)

/** One that has lost its place in a full account waits for the next check. */
export function markDeviceSeenDaily(): void {
  // False also while the account is being left.
  const { devices, autoLogin } = authStore.getState()
  const { uniqueId } = deviceStore.getState()
  const own = devices.find(({ uuid }) => uuid === uniqueId)
  if (!autoLogin || Number(own?.timestamp) >= boundsOfDay(serviceTimeMs() - DAY_BEGINS_MS).from) return
  const most = Number(appStore.getState().product?.settings?.max_allowed_devices) || 0
  if (isWithinDeviceLimit(uniqueId, devices, most)) void markDeviceSeen()
}
