// What stands between a viewer and a title, whichever way they came to the player.
import { mustPayFor } from '../../../commerce/service/entitlements'
import { mayReplay, offersRestart } from '../../../content/guide/replay'
import { asksForCode, checkParentalLockShouldApply } from '../../../profiles/service/parentalLock'
import type { VideoTitle } from './videoTitle'

export type Gate = 'upsell' | 'payment' | 'lock'

/** `wasAdmitted`: it has played here. A programme that was on air then may be over by now, and still plays on. */
export function gateOf(title: VideoTitle, isApproved: boolean, wasAdmitted = false): Gate | undefined {
  const { type, item, unit, programme, isTrailer } = title
  const isReplay = type === 'CatchupTV' && programme !== undefined && !wasAdmitted
  if ((item.upsell || (isReplay && !mayReplay(item, programme))) && !isTrailer) return 'upsell'
  if (mustPayFor(item) && !isTrailer) return 'payment'
  const isLocked = asksForCode(item, programme) || checkParentalLockShouldApply(unit)
  return isLocked && !isApproved ? 'lock' : undefined
}

/** Whether the viewer may pause it and move in it. */
export function isSeekable({ type, item, programme, isLiveOnly }: VideoTitle): boolean {
  if (isLiveOnly) return false
  if (type !== 'Channels') return type !== 'Cams'
  return programme !== undefined && offersRestart(item)
}
