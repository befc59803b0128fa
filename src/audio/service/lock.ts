// Where the code stands before the sound. A right one holds until the service is stopped, or has been silent for an hour.
import { asksForCode, levelToOpen, NO_LEVEL } from '../../profiles/service/parentalLock'
import type { ContentItem } from '../../schemas/contentItem'
import { audioStore } from './audioStore'
import { playingUnit } from './playingUnit'

const SILENCE_MS = 3600_000

/** Up to which level the code was entered. */
export function openedLevel(): number {
  const { level, at } = audioStore.getState().opened ?? { level: NO_LEVEL, at: 0 }
  const heardAt = Math.max(at, playingUnit()?.soundedAt ?? 0)
  return Math.abs(Date.now() - heardAt) < SILENCE_MS ? level : NO_LEVEL
}

export const isLocked = (item: ContentItem | null | undefined, level = openedLevel()): boolean =>
  Boolean(item && asksForCode(item)) && levelToOpen(item as ContentItem) > level
