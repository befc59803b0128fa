import type { EpgProgram } from '../../../base/schemas/epg'
import { resumePosition } from '../../player/titles/titleProgress'
import { watchedPercentage } from '../lists/watchings'
import { elapsedPercentage, progressEntryOf } from './contentProgress'
import { useProgressSelector } from './useProgressSelector'

const LIVE_TYPES = ['Program', 'Channels']
const STORED_TYPES = ['Movie', 'Course', 'Short', 'Recording', 'Movies', 'Courses', 'Shorts']

/** `type` is the name of a route or of a content type. */
type Subject = { itemId?: string; type?: string; program?: Pick<EpgProgram, 'i' | 's' | 'e'> | null }

const bar = (progressPercentage: number, remainingTime: number) => ({
  progressPercentage,
  /** In seconds. */
  remainingTime,
  hasProgress: progressPercentage > 0,
})

export function progressCalc({ itemId, type = '', program }: Subject, now: number) {
  if (!itemId) return bar(0, 0)
  if (program && LIVE_TYPES.includes(type)) return bar(elapsedPercentage(program, now), Number(program.e) - now)
  const stored = STORED_TYPES.includes(type) ? progressEntryOf({ _id: itemId, _contentType: type, program }) : undefined
  const percentage = watchedPercentage(stored)
  if (!stored || percentage < 0) return bar(0, 0)
  const position = resumePosition(stored)
  return bar(Math.round(percentage), position && Number(stored.duration) - position)
}

export const useProgressCalc = (subject: Subject) =>
  useProgressSelector(
    now => progressCalc(subject, now),
    result => [Math.floor(result.progressPercentage), Math.floor(result.remainingTime / 60), result.hasProgress],
  )
