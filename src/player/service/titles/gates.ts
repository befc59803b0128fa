// What stands between a viewer and a title, whichever way they came to the player.
import { hasParentalLock } from '../../../app/items/ageRating'
import { mustPayFor } from '../../../commerce/service/entitlements'
import { closedGate, type Gate } from '../../../commerce/service/gateOrder'
import { isProgramReplayable, offersRestart } from '../../../content/guide/replay'
import { isLockedForProfile, levelToOpen, NO_LEVEL } from '../../../profiles/service/parentalLock'
import type { VideoTitle } from './videoTitle'

/** Whose code opens it. An episode may be locked alone. */
export const requiredParentalLevel = ({ item, unit, program }: VideoTitle): number =>
  Math.max(levelToOpen(item, program), hasParentalLock(unit) ? levelToOpen(unit) : NO_LEVEL)

/**
 * `openedLevel`: up to which the code was entered. `wasAdmitted`: it has played here. What was on air or paid for then
 * plays to its end.
 */
export function gateOf(title: VideoTitle, openedLevel = NO_LEVEL, wasAdmitted = false): Gate | undefined {
  const { type, item, unit, program, isTrailer } = title
  const isReplay = type === 'CatchupTV' && program !== undefined
  const isFree = isTrailer || wasAdmitted
  return closedGate('player', {
    upsell: () => !isFree && (Boolean(item.upsell) || (isReplay && !isProgramReplayable(item, program))),
    payment: () => !isFree && mustPayFor(item),
    lock: () =>
      requiredParentalLevel(title) > openedLevel && (isLockedForProfile(item, program) || hasParentalLock(unit)),
  })
}

/** Whether the viewer may pause it and move in it. */
export function isSeekable({ type, item, program, isLiveOnly }: VideoTitle): boolean {
  if (isLiveOnly) return false
  if (type !== 'Channels') return type !== 'Cams'
  return program !== undefined && offersRestart(item)
}
