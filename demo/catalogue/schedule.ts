// Creates a channel's schedule from the programmes of its genre. The random choice is seeded, so that repeated requests
// get the same schedule.
import { type Random, seededRandom } from '../images/random'
import { type ChannelRecord, films, type Program, programs } from './records'

/** `film` is the film's id, if the broadcast is one. Times are Unix seconds. */
export type Broadcast = { program: Program; film?: string; start: number; end: number }
type Span = { start: number; end: number }

const nextDay = (date: Date, days = 1) => new Date(date.getFullYear(), date.getMonth(), date.getDate() + days)

/** Unix seconds of a time such as "20:15". */
function timeOn(date: Date, time: string): number {
  const [hours, minutes] = time.split(':').map(Number)
  return new Date(date.getFullYear(), date.getMonth(), date.getDate(), hours, minutes).getTime() / 1000
}

/** The broadcasts of a day, including one that began the evening before. */
export function scheduleOf(channel: ChannelRecord, date: Date): Broadcast[] {
  if (channel.guide === false) return []
  const [from, to] = [timeOn(date, '00:00'), timeOn(nextDay(date), '00:00')]
  return [...broadcastDay(channel, nextDay(date, -1)), ...broadcastDay(channel, date)].filter(
    ({ start, end }) => start < to && end > from,
  )
}

// A broadcast day lasts from morning to morning, so films can run over midnight.
function broadcastDay(channel: ChannelRecord, date: Date): Broadcast[] {
  const blocks = Object.entries(programs[channel.genres[0]!]!)
  const offAir = channel.offAir?.[date.getDate() % channel.offAir.length]
  const offAirSpan = offAir && { start: timeOn(date, offAir[0]), end: timeOn(date, offAir[1]) }
  const random = seededRandom(`${channel.id} ${date.toDateString()}`)
  return blocks.flatMap(([time, choices], index) => {
    const next = blocks[index + 1]
    const block = {
      start: timeOn(date, time),
      end: next ? timeOn(date, next[0]) : timeOn(nextDay(date), blocks[0]![0]),
    }
    return excludeSpan(block, offAirSpan).flatMap(span => fill(span, choices.map(toChoice), random))
  })
}

const excludeSpan = (span: Span, excluded: Span | undefined): Span[] =>
  excluded && excluded.start < span.end && excluded.end > span.start
    ? [
        { start: span.start, end: excluded.start },
        { start: excluded.end, end: span.end },
      ]
    : [span]

type Choice = Pick<Broadcast, 'program' | 'film'>

function toChoice(choice: Program | string): Choice {
  if (typeof choice !== 'string') return { program: choice }
  const film = films.find(({ id }) => id === choice)!
  const { name, text, genres, age, cast, director } = film
  const minutes = Math.ceil(film.minutes / 5) * 5
  return { film: choice, program: { name, text, minutes, genre: genres[0]!, age, cast: Object.keys(cast), director } }
}

const shorter = (one: Choice, other: Choice) => (other.program.minutes < one.program.minutes ? other : one)

// Avoids repetitions as far as possible. The last programme is extended to the end of the span.
function fill(span: Span, choices: Choice[], random: Random): Broadcast[] {
  const shown: Broadcast[] = []
  let unused: Choice[] = []
  let start = span.start
  while (start < span.end) {
    const fits = ({ program }: Choice) => start + program.minutes * 60 <= span.end
    if (!unused.some(fits)) unused = choices.filter(({ program }) => program !== shown.at(-1)?.program)
    const fitting = unused.filter(fits)
    if (fitting.length === 0) {
      // In the night that is an hour shorter, a block may be too short for every programme.
      if (shown.length === 0) shown.push({ ...choices.reduce(shorter), start, end: span.end })
      shown.at(-1)!.end = span.end
      break
    }
    const next = random.pick(fitting)
    unused = unused.filter(choice => choice !== next)
    const end = start + next.program.minutes * 60
    shown.push({ ...next, start, end })
    start = end
  }
  return shown
}
