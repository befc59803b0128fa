// Decides when audio needs the parental code.
import { elapsedTimeMs } from '../../base/app/clocks/deviceClock'
import type { ContentItem } from '../../base/schemas/contentItem'
import { isLockedForProfile, NO_LEVEL, requiredLevelToOpen } from '../profiles/parentalLock'
import { audioStore } from './audioStore'
import { playingUnit } from './playingUnit'

const UNLOCK_TIMEOUT_MS = 3600_000

/** The highest age level that the entered codes unlock. */
function unlockedLevel(): number {
  const { level, at } = audioStore.getState().parentalUnlock
  const lastPlayedAt = Math.max(at, playingUnit()?.lastPlayedAt ?? 0)
  return elapsedTimeMs() - lastPlayedAt < UNLOCK_TIMEOUT_MS ? level : NO_LEVEL
}

/** `item`: the title whose code was just entered. */
export function extendParentalUnlock(item?: ContentItem): void {
  const level = Math.max(unlockedLevel(), item ? requiredLevelToOpen(item) : NO_LEVEL)
  audioStore.setState({ parentalUnlock: { level, at: elapsedTimeMs() } })
}

export const needsParentalCode = (item: ContentItem): boolean =>
  isLockedForProfile(item) && requiredLevelToOpen(item) > unlockedLevel()
