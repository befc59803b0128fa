// Checks the gates before a video.
import { hasParentalLock } from '../../../base/app/items/ageRating'
import { mustPayFor } from '../../commerce/entitlements'
import { findClosedGate, type Gate } from '../../commerce/gateSequence'
import { isProgramReplayable, offersRestart } from '../../content/guide/replay'
import { isLockedForProfile, NO_LEVEL, requiredLevelToOpen } from '../../profiles/parentalLock'
import type { VideoTitle } from './videoTitle'

/** The age rating level whose parental code unlocks the title. */
export const requiredParentalLevel = ({ item, unit, program }: VideoTitle): number =>
  Math.max(requiredLevelToOpen(item, program), hasParentalLock(unit) ? requiredLevelToOpen(unit) : NO_LEVEL)

/** `openedLevel`: the level whose parental code was entered. `wasAdmitted`: the title has passed its gates before. */
export function closedGateOf(title: VideoTitle, openedLevel = NO_LEVEL, wasAdmitted = false): Gate | undefined {
  const { type, item, unit, program, isTrailer } = title
  const isReplay = type === 'CatchupTV' && program !== undefined
  const isFree = isTrailer || wasAdmitted
  return findClosedGate('player', {
    upsell: () => !isFree && (Boolean(item.upsell) || (isReplay && !isProgramReplayable(item, program))),
    payment: () => !isFree && mustPayFor(item),
    lock: () =>
      requiredParentalLevel(title) > openedLevel && (isLockedForProfile(item, program) || hasParentalLock(unit)),
  })
}

/** Whether the viewer may pause and seek. */
export function isSeekable({ type, item, program, isLiveOnly }: VideoTitle): boolean {
  if (isLiveOnly) return false
  if (type !== 'Channels') return type !== 'Cams'
  return program !== undefined && offersRestart(item)
}
