// Prepares one day of a guide for the grid.
import { contentStore } from '../../base/app/stores/contentStore'
import { getTranslation } from '../../base/app/texts/texts'
import type { EpgChannel, EpgProgram } from '../../base/schemas/epg'
import { boundsOfDay } from '../content/guide/boundsOfDay'
import { offersReplay } from '../content/guide/replay'

const HOUR_SECONDS = 3600
const NEVER = Number.POSITIVE_INFINITY

/** Times are Unix times in seconds. */
export type GuideProgram = {
  title: string
  start: number
  end: number
  /** The programme's image, as named in the guide. */
  image?: string
  /**
   * `program_index` is the programme's index in the `epg` of its row, or -1 for a placeholder. `channel_index` is the
   * index of that row in the list that was passed to `guideChannelsOfDay`.
   */
  data: { program_index: number; channel_index: number }
  /** The time from which the programme is available as catch-up, or infinity. */
  catchupFrom: number
}

export type GuideChannel = {
  id: string
  title: string
  no?: number
  icon?: string
  /** Sorted by start. */
  readonly programs: readonly GuideProgram[]
}

/** `selectedDate` is any time of the day, in milliseconds. */
export function guideChannelsOfDay(rows: readonly EpgChannel[], selectedDate: number): GuideChannel[] {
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
  const catchupStartOf = createCatchupRule(row)
  const cells: GuideProgram[] = (row.epg ?? []).flatMap((program, program_index) => {
    const [start, end] = [Number(program.s), Number(program.e)]
    if (start >= end || end <= day.from || start >= day.to) return []
    const data = { program_index, channel_index }
    return { title: program.n ?? '', start, end, image: program.m, data, catchupFrom: catchupStartOf(program) }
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

/** Catch-up, if offered, begins at the programme's end, or at its start if the channel can be paused. */
function createCatchupRule(row: EpgChannel): (program: EpgProgram) => number {
  const channel = contentStore.getState().channelsListFlat.get(row.i ?? '')
  const isOffered = offersReplay(channel)
  return ({ cu, s, e }) => (isOffered && cu ? Number(channel?.interactivetv?.pausetv_enabled ? s : e) : NEVER)
}
