// What a channel shows. A broadcast day begins in the morning and ends there, so films may run over midnight. It is made
// from the programmes of the channel's genre by channel and date alone: the same at every request.
import { type Random, seededRandom } from '../pictures/random'
import { type ChannelRecord, films, type Programme, programmes } from './records'

/** With the film that it is, if it is one. Times are unix seconds. */
export type Broadcast = { programme: Programme; film?: string; start: number; end: number }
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
  const parts = Object.entries(programmes[channel.genres[0]!]!)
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

type Choice = Pick<Broadcast, 'programme' | 'film'>

function broadcastable(choice: Programme | string): Choice {
  if (typeof choice !== 'string') return { programme: choice }
  const film = films.find(({ id }) => id === choice)!
  const { name, text, genres, age, cast, director } = film
  const minutes = Math.ceil(film.minutes / 5) * 5
  return { film: choice, programme: { name, text, minutes, genre: genres[0]!, age, cast: Object.keys(cast), director } }
}

const shorter = (one: Choice, other: Choice) => (other.programme.minutes < one.programme.minutes ? other : one)

// Everything that still fits is shown once before anything is shown again. The last one runs on until the span ends.
function fill(span: Span, choices: Choice[], random: Random): Broadcast[] {
  const shown: Broadcast[] = []
  let waiting: Choice[] = []
  let start = span.start
  while (start < span.end) {
    const fits = ({ programme }: Choice) => start + programme.minutes * 60 <= span.end
    if (!waiting.some(fits)) waiting = choices.filter(({ programme }) => programme !== shown.at(-1)?.programme)
    const fitting = waiting.filter(fits)
    if (fitting.length === 0) {
      // The night that loses an hour has a part that is too short for any.
      if (shown.length === 0) shown.push({ ...choices.reduce(shorter), start, end: span.end })
      shown.at(-1)!.end = span.end
      break
    }
    const next = random.pick(fitting)
    waiting = waiting.filter(choice => choice !== next)
    const end = start + next.programme.minutes * 60
    shown.push({ ...next, start, end })
    start = end
  }
  return shown
}
