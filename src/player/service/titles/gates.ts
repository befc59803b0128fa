// What stands between a viewer and a title, whichever way they came to the player.
import { hasParentalLock } from '../../../app/items/ageRating'
import { mustPayFor } from '../../../commerce/service/entitlements'
import { closedGate, type Gate } from '../../../commerce/service/gateOrder'
import { isProgramReplayable, offersRestart } from '../../../content/guide/replay'
import { isLockedForProfile, levelToOpen, NO_LEVEL } from '../../../profiles/service/parentalLock'
import type { VideoTitle } from './videoTitle'

/** Whose code opens it. An episode may be locked alone. */
export const requiredParentalLevel = ({ item, unit, programme }: VideoTitle): number =>
  Math.max(levelToOpen(item, programme), hasParentalLock(unit) ? levelToOpen(unit) : NO_LEVEL)

/**
 * `openedLevel`: up to which the code was entered. `wasAdmitted`: it has played here. What was on air or paid for then
 * plays to its end.
 */
export function gateOf(title: VideoTitle, openedLevel = NO_LEVEL, wasAdmitted = false): Gate | undefined {
  const { type, item, unit, programme, isTrailer } = title
  const isReplay = type === 'CatchupTV' && programme !== undefined
  const isFree = isTrailer || wasAdmitted
  return closedGate('player', {
    upsell: () => !isFree && (Boolean(item.upsell) || (isReplay && !isProgramReplayable(item, programme))),
    payment: () => !isFree && mustPayFor(item),
    lock: () =>
      requiredParentalLevel(title) > openedLevel && (isLockedForProfile(item, programme) || hasParentalLock(unit)),
  })
}

/** Whether the viewer may pause it and move in it. */
export function isSeekable({ type, item, programme, isLiveOnly }: VideoTitle): boolean {
  if (isLiveOnly) return false
  if (type !== 'Channels') return type !== 'Cams'
  return programme !== undefined && offersRestart(item)
}
