// What stands between a viewer and a title, whichever way they came to the player.
import { mustPayFor } from '../../../commerce/service/entitlements'
import { closedGate, type Gate } from '../../../commerce/service/gateOrder'
import { mayReplay, offersRestart } from '../../../content/guide/replay'
import { asksForCode, checkParentalLockShouldApply } from '../../../profiles/service/parentalLock'
import type { VideoTitle } from './videoTitle'

/** `wasAdmitted`: it has played here. What was on air or paid for then plays to its end. */
export function gateOf(title: VideoTitle, isApproved: boolean, wasAdmitted = false): Gate | undefined {
  const { type, item, unit, programme, isTrailer } = title
  const isReplay = type === 'CatchupTV' && programme !== undefined
  const isFree = isTrailer || wasAdmitted
  return closedGate('player', {
    upsell: () => !isFree && (Boolean(item.upsell) || (isReplay && !mayReplay(item, programme))),
    payment: () => !isFree && mustPayFor(item),
    lock: () => !isApproved && (asksForCode(item, programme) || checkParentalLockShouldApply(unit)),
  })
}

/** Whether the viewer may pause it and move in it. */
export function isSeekable({ type, item, programme, isLiveOnly }: VideoTitle): boolean {
  if (isLiveOnly) return false
  if (type !== 'Channels') return type !== 'Cams'
  return programme !== undefined && offersRestart(item)
}
