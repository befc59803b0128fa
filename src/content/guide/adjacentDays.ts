// The operator cuts its guide into files at its own midnight. For a device in another time zone, the rest of a day stands
// in the file before or after.
import dayjs from 'dayjs'
import type { EpgChannel, EpgProgram } from '../../schemas/epg'
import { boundsOfDay } from './boundsOfDay'
import { guideOfChannel } from './guideOfChannel'

/** No two time zones lie closer together, and a guide may begin or end a little beside midnight. */
const MARGIN_SECONDS = 900

const startOf = ([first]: readonly EpgProgram[]) => Number(first?.s)
const endOf = (programs: readonly EpgProgram[]) => Number(programs[programs.length - 1]?.e)

/**
 * The days whose files hold what the guide of `day` lacks. A few channels may end early, and others show one programme all
 * night: more than a quarter of them count.
 */
export function missingAdjacentDays(guide: readonly EpgChannel[], day: Date): Date[] {
  const lists = guide.flatMap(({ epg }) => (epg?.length ? [epg] : []))
  if (lists.length === 0) return []
  const { from, to } = boundsOfDay(day.getTime())
  const isCommon = (lacks: (programs: readonly EpgProgram[]) => boolean) =>
    lists.filter(lacks).length * 4 > lists.length
  const lacksBeginning = isCommon(programs => startOf(programs) > from + MARGIN_SECONDS)
  const lacksEnd = isCommon(programs => endOf(programs) < to - MARGIN_SECONDS)
  return [lacksBeginning && -1, lacksEnd && 1].flatMap(step => (step ? [dayjs(day).add(step, 'day').toDate()] : []))
}

/** Each channel with those programmes of `day` that only a guide of `beside` has. */
export function* withAdjacentDays(guide: readonly EpgChannel[], beside: readonly EpgChannel[][], day: Date) {
  const { from, to } = boundsOfDay(day.getTime())
  const whole: EpgChannel[] = []
  for (const row of guide) {
    const own = row.epg ?? []
    const others = beside
      .flatMap(other => guideOfChannel(other, row.i ?? '')?.epg ?? [])
      .filter(({ s, e }) => Number(s) < to && Number(e) > from)
    // A programme that runs over the operator's midnight stands in both files.
    const before = others.filter(({ e }) => Number(e) <= startOf(own))
    const after = others.filter(({ s }) => own.length === 0 || Number(s) >= endOf(own))
    whole.push({ ...row, epg: [...before, ...own, ...after] })
    yield
  }
  return whole
}
