// Where the strip's keys and drags lead, and what a press on a programme does.

import { isOnAir } from '../../content/guide/onAir'
import { offersRestart } from '../../content/guide/replay'
import type { ContentItem } from '../../schemas/contentItem'
import type { EpgProgram } from '../../schemas/epg'

export const clampedIndex = (index: number, count: number) => Math.max(0, Math.min(index, count - 1))

/** The list goes round. From a channel that isn't in it (-1), up leads to the last one and down to the first. */
export const adjacentChannelIndex = (index: number, step: 1 | -1, count: number) =>
  index < 0 && step < 0 ? count - 1 : (index + step + count) % count

/** The row at which a dragged list comes to rest; -1 without any. */
export const getSnappedIndex = (offset: number, itemSize: number, count: number) =>
  count > 0 && itemSize > 0 ? clampedIndex(Math.round(offset / itemSize), count) : -1

type Press = { channel: ContentItem; program: EpgProgram | undefined; now: number }

/** "choice": between live and from the start. A channel without programmes has only its picture to offer. */
export function pressOutcome({ channel, program, now }: Press): 'details' | 'choice' | 'live' {
  if (!program) return 'live'
  if (!isOnAir(program, now)) return 'details'
  return offersRestart(channel) ? 'choice' : 'live'
}
