// A guide's rows as the grid draws them: one local day of each channel, with every hour accounted for.
import { contentStore } from '../../app/stores/contentStore'
import { getTranslation } from '../../app/texts/texts'
import { boundsOfDay } from '../../content/guide/boundsOfDay'
import { offersReplay } from '../../content/guide/replay'
import type { EpgChannel, EpgProgram } from '../../schemas/epg'

const HOUR_SECONDS = 3600
const NEVER = Number.POSITIVE_INFINITY

/** Times are unix seconds. It may begin before the day, and end after it. */
export type GuideProgram = {
  title: string
  start: number
  end: number
  /** As the guide names it. The address is made where it is drawn. */
  image?: string
  /** Its place in the `epg` of its row, -1 for a placeholder, and that row's place among the rows given. */
  data: { program_index: number; channel_index: number }
  /** From when on it can be watched as catch-up. */
  catchupFrom: number
}

export type GuideChannel = {
  id: string
  title: string
  no?: number
  icon?: string
  /** By start. Worked out when first read: of hundreds of rows, a viewer sees a few. */
  readonly programs: readonly GuideProgram[]
}

/** `selectedDate` is any time of the day, in milliseconds. Of rows with the same name and number the first counts. */
export function normalizeRows(rows: readonly EpgChannel[], selectedDate: number): GuideChannel[] {
  const day = boundsOfDay(selectedDate)
  const seen = new Set<string>()
  return rows.flatMap((row, index) => {
    const title = row.n || ' '
    const name = `${row.d} ${title}`
    if (seen.has(name)) return []
    seen.add(name)
    let programs: GuideProgram[] | undefined
    return {
      id: row.i ?? name,
      title,
      no: Number(row.d) || undefined,
      icon: row.m,
      get programs() {
        programs ??= programsOfDay(row, index, day)
        return programs
      },
    }
  })
}

function programsOfDay(row: EpgChannel, channel_index: number, day: ReturnType<typeof boundsOfDay>): GuideProgram[] {
  const catchupFrom = catchupRule(row)
  const cells: GuideProgram[] = (row.epg ?? []).flatMap((program, program_index) => {
    const [start, end] = [Number(program.s), Number(program.e)]
    if (start >= end || end <= day.from || start >= day.to) return []
    const data = { program_index, channel_index }
    return { title: program.n ?? '', start, end, image: program.m, data, catchupFrom: catchupFrom(program) }
  })
  for (let hour = day.from; hour < day.to; hour += HOUR_SECONDS) {
    if (cells.some(({ start, end }) => start <= hour && hour < end)) continue
    const data = { program_index: -1, channel_index }
    cells.push({
      title: getTranslation('no_program_data'),
      start: hour,
      end: Math.min(hour + HOUR_SECONDS, day.to),
      data,
      catchupFrom: NEVER,
    })
  }
  return cells.sort((one, other) => one.start - other.start)
}

/** A programme is caught up on when it has ended; on a channel that can be paused, as soon as it has begun. */
function catchupRule(row: EpgChannel): (program: EpgProgram) => number {
  const channel = contentStore.getState().channelsListFlat.get(row.i ?? '')
  const isOffered = offersReplay(channel)
  return ({ cu, s, e }) => (isOffered && cu ? Number(channel?.interactivetv?.pausetv_enabled ? s : e) : NEVER)
}
