// What a channel shows. A broadcast day begins in the morning and ends there, so films may run over midnight. It is made
// from the programmes of the channel's genre by channel and date alone: the same at every request.
import { type Random, seededRandom } from '../pictures/random'
import { type ChannelRecord, films, type Program, programs } from './records'

/** With the film that it is, if it is one. Times are unix seconds. */
export type Broadcast = { program: Program; film?: string; start: number; end: number }
type Span = { start: number; end: number }

const nextDay = (date: Date, days = 1) => new Date(date.getFullYear(), date.getMonth(), date.getDate() + days)

/** `time` is "20:15". */
function moment(date: Date, time: string): number {
  const [hours, minutes] = time.split(':').map(Number)
  return new Date(date.getFullYear(), date.getMonth(), date.getDate(), hours, minutes).getTime() / 1000
}

/** All that is on between midnight and midnight, with what began the evening before. */
export function scheduleOf(channel: ChannelRecord, date: Date): Broadcast[] {
  if (channel.guide === false) return []
  const [from, to] = [moment(date, '00:00'), moment(nextDay(date), '00:00')]
  return [...broadcastDay(channel, nextDay(date, -1)), ...broadcastDay(channel, date)].filter(
    ({ start, end }) => start < to && end > from,
  )
}

function broadcastDay(channel: ChannelRecord, date: Date): Broadcast[] {
  const parts = Object.entries(programs[channel.genres[0]!]!)
  const breaks = channel.offAir?.[date.getDate() % channel.offAir.length]
  const silence = breaks && { start: moment(date, breaks[0]), end: moment(date, breaks[1]) }
  const random = seededRandom(`${channel.id} ${date.toDateString()}`)
  return parts.flatMap(([time, choices], index) => {
    const next = parts[index + 1]
    const part = { start: moment(date, time), end: next ? moment(date, next[0]) : moment(nextDay(date), parts[0]![0]) }
    return without(part, silence).flatMap(span => fill(span, choices.map(broadcastable), random))
  })
}

const without = (span: Span, gap: Span | undefined): Span[] =>
  gap && gap.start < span.end && gap.end > span.start
    ? [
        { start: span.start, end: gap.start },
        { start: gap.end, end: span.end },
      ]
    : [span]

type Choice = Pick<Broadcast, 'program' | 'film'>

function broadcastable(choice: Program | string): Choice {
  if (typeof choice !== 'string') return { program: choice }
  const film = films.find(({ id }) => id === choice)!
  const { name, text, genres, age, cast, director } = film
  const minutes = Math.ceil(film.minutes / 5) * 5
  return { film: choice, program: { name, text, minutes, genre: genres[0]!, age, cast: Object.keys(cast), director } }
}

const shorter = (one: Choice, other: Choice) => (other.program.minutes < one.program.minutes ? other : one)

// Everything that still fits is shown once before anything is shown again. The last one runs on until the span ends.
function fill(span: Span, choices: Choice[], random: Random): Broadcast[] {
  const shown: Broadcast[] = []
  let waiting: Choice[] = []
  let start = span.start
  while (start < span.end) {
    const fits = ({ program }: Choice) => start + program.minutes * 60 <= span.end
    if (!waiting.some(fits)) waiting = choices.filter(({ program }) => program !== shown.at(-1)?.program)
    const fitting = waiting.filter(fits)
    if (fitting.length === 0) {
      // The night that loses an hour has a part that is too short for any.
      if (shown.length === 0) shown.push({ ...choices.reduce(shorter), start, end: span.end })
      shown.at(-1)!.end = span.end
      break
    }
    const next = random.pick(fitting)
    waiting = waiting.filter(choice => choice !== next)
    const end = start + next.program.minutes * 60
    shown.push({ ...next, start, end })
    start = end
  }
  return shown
}
