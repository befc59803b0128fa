// What stands between a viewer and a title, whichever way they came to the player.
import { appStore } from '../../../app/stores/appStore'
import { mustPayFor } from '../../../commerce/service/entitlements'
import { asksForCode, checkParentalLockShouldApply } from '../../../profiles/service/parentalLock'
import type { VideoTitle } from './videoTitle'

export type Gate = 'upsell' | 'payment' | 'lock'

export function gateOf({ item, unit, programme, isTrailer }: VideoTitle, isApproved: boolean): Gate | undefined {
  if (item.upsell && !isTrailer) return 'upsell'
  if (mustPayFor(item) && !isTrailer) return 'payment'
  const isLocked = asksForCode(item, programme) || checkParentalLockShouldApply(unit)
  return isLocked && !isApproved ? 'lock' : undefined
}

/** Whether the viewer may pause it and move in it. */
export function isSeekable({ type, item, programme, isLiveOnly }: VideoTitle): boolean {
  if (isLiveOnly) return false
  if (type !== 'Channels') return type !== 'Cams'
  return Boolean(programme && item.interactivetv?.pausetv_enabled && appStore.getState().product?.services?.catchuptv)
}
