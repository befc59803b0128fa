// The rules of the programme strip: how its selection moves, and what a press on a programme does.

import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'
import { isOnAir } from '../../../services/content/guide/onAir'
import { offersRestart } from '../../../services/content/guide/replay'

export const clampedIndex = (index: number, count: number) => Math.max(0, Math.min(index, count - 1))

/**
 * The list wraps around. From index -1, a channel outside the list, up leads to the last channel and down to the first.
 */
export const adjacentChannelIndex = (index: number, step: 1 | -1, count: number) =>
  index < 0 && step < 0 ? count - 1 : (index + step + count) % count

/** Index of the row to which a scrolled list snaps, or -1 if there are no rows or they have no height. */
export const getSnappedIndex = (offset: number, itemSize: number, count: number) =>
  count > 0 && itemSize > 0 ? clampedIndex(Math.round(offset / itemSize), count) : -1

type Press = { channel: ContentItem; program: EpgProgram | undefined; now: number }

/** "choice": the viewer chooses between live and the start of the programme. */
export function pressOutcome({ channel, program, now }: Press): 'details' | 'choice' | 'live' {
  if (!program) return 'live'
  if (!isOnAir(program, now)) return 'details'
  return offersRestart(channel) ? 'choice' : 'live'
}
