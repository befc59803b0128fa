// Where the code stands before the sound. A right one holds until the service is stopped, or has been silent for an hour.
import { isLockedForProfile, levelToOpen, NO_LEVEL } from '../../profiles/service/parentalLock'
import type { ContentItem } from '../../schemas/contentItem'
import { audioStore } from './audioStore'
import { playingUnit } from './playingUnit'

const SILENCE_MS = 3600_000

/** Up to which level the code was entered. */
function openedLevel(): number {
  const { level, at } = audioStore.getState().opened
  const heardAt = Math.max(at, playingUnit()?.soundedAt ?? 0)
  return Math.abs(Date.now() - heardAt) < SILENCE_MS ? level : NO_LEVEL
}

/** For the next unit. `item`: the code was just entered for it. */
export function extendParentalUnlock(item?: ContentItem): void {
  const level = Math.max(openedLevel(), item ? levelToOpen(item) : NO_LEVEL)
  audioStore.setState({ opened: { level, at: Date.now() } })
}

export const needsParentalCode = (item: ContentItem): boolean =>
  isLockedForProfile(item) && levelToOpen(item) > openedLevel()
