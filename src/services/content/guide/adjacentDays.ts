// The operator splits its guide at its own midnight, into files of one day each. On a device in another time zone, the
// rest of a day is in the files of the day before or after.
import dayjs from 'dayjs'
import type { EpgChannel, EpgProgram } from '../../../base/schemas/epg'
import { boundsOfDay } from './boundsOfDay'
import { guideOfChannel } from './guideOfChannel'

/** A smaller gap at midnight doesn't count as missing data. */
const MARGIN_SECONDS = 900

const startOf = ([first]: readonly EpgProgram[]) => Number(first?.s)
const endOf = (programs: readonly EpgProgram[]) => Number(programs[programs.length - 1]?.e)

/**
 * The days whose files may have the rest of the guide of `day`. A gap counts if more than a quarter of the channels
 * with programmes have it.
 */
export function missingAdjacentDays(guide: readonly EpgChannel[], day: Date): Date[] {
  const lists = guide.flatMap(({ epg }) => (epg?.length ? [epg] : []))
  if (lists.length === 0) return []
  const { from, to } = boundsOfDay(day.getTime())
  const affectsManyChannels = (lacks: (programs: readonly EpgProgram[]) => boolean) =>
    lists.filter(lacks).length * 4 > lists.length
  const lacksBeginning = affectsManyChannels(programs => startOf(programs) > from + MARGIN_SECONDS)
  const lacksEnd = affectsManyChannels(programs => endOf(programs) < to - MARGIN_SECONDS)
  return [lacksBeginning && -1, lacksEnd && 1].flatMap(step => (step ? [dayjs(day).add(step, 'day').toDate()] : []))
}

/** Adds to each channel the programmes of `day` that are only in the guides of the adjacent days. */
export function* withAdjacentDays(guide: readonly EpgChannel[], adjacentGuides: readonly EpgChannel[][], day: Date) {
  const { from, to } = boundsOfDay(day.getTime())
  const merged: EpgChannel[] = []
  for (const row of guide) {
    const programs = row.epg ?? []
    const adjacentPrograms = adjacentGuides
      .flatMap(other => guideOfChannel(other, row.i ?? '')?.epg ?? [])
      .filter(({ s, e }) => Number(s) < to && Number(e) > from)
    // A programme that crosses the operator's midnight may be in both files, so programmes that overlap with the
    // channel's own are left out.
    const before = adjacentPrograms.filter(({ e }) => Number(e) <= startOf(programs))
    const after = adjacentPrograms.filter(({ s }) => programs.length === 0 || Number(s) >= endOf(programs))
    merged.push({ ...row, epg: [...before, ...programs, ...after] })
    yield
  }
  return merged
}
