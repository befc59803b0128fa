// For developers: how long the steps of a start took.
import { Event, type PlayerStartStep } from '../../../base/app/event'

/** Milliseconds, by `awakeTimeMs`. */
type Marks = Partial<Record<PlayerStartStep, number>>

/** Milliseconds; `from` counts from the start. */
type StartBar = { title: string; from: number; duration: number }
export type StartTimings = { lines: [label: string, duration: number][]; bars: StartBar[]; span: number }

const START: PlayerStartStep = 'player_load_start'
const STEPS: [title: string, line: string, from: PlayerStartStep, to: PlayerStartStep][] = [
  ['IP', 'Ip aquisition duration', 'ip_acquisition_start', 'ip_acquisition_end'],
  ['Token', 'Token aquisition duration', START, 'player_token_acquisition'],
  ['DRM', 'DRM aquisition duration', 'player_token_acquisition', 'player_drm_acquisition'],
  [
    'Stream params',
    'Stream params aquisition duration',
    'player_stream_params_acquisition_start',
    'player_stream_params_acquisition_end',
  ],
  ['Castoola', 'Castoola duration', 'player_stream_params_acquisition_end', 'player_castoolavast'],
  ['Watching', 'Watching duration', 'player_watching_start', 'player_watching_end'],
  ['Recommendations', 'Recommendations duration', 'player_recommendations_start', 'player_recommendations_end'],
  ['TheoLoaded', 'Player load data duration', 'player_start_loading', 'loaded_data'],
  ['FirstFrame', 'Duration between loaded data and first frame', 'loaded_data', 'player_playing'],
]
const TOTALS: [line: string, to: PlayerStartStep][] = [
  ['Duration until first frame', 'player_playing'],
  ['Duration until necessary params', 'player_loading_start_state'],
  ['Duration until player start loading', 'player_start_loading'],
  ['Duration until player loaded data', 'loaded_data'],
]
const MARKS = new Set([...STEPS.flatMap(([, , from, to]) => [from, to]), ...TOTALS.map(([, to]) => to)])

/** A step with a missing mark counts as 0 ms. */
export function startTimingsOf(marks: Marks): StartTimings {
  const between = (from: PlayerStartStep, to: PlayerStartStep) =>
    marks[from] === undefined || marks[to] === undefined ? undefined : Math.max(0, marks[to] - marks[from])
  const steps = STEPS.map(([title, line, from, to]) => ({
    title,
    line,
    from: between(START, from),
    duration: between(from, to),
  }))
  const stepLines = steps.map(({ line, duration = 0 }): [string, number] => [line, duration])
  return {
    lines: [
      ...TOTALS.map(([line, to]): [string, number] => [line, between(START, to) ?? 0]),
      ...stepLines.slice(-2).reverse(),
      ...stepLines.slice(0, -2),
    ],
    bars: steps.map(({ title, from, duration }) => ({
      title,
      from: duration === undefined ? 0 : (from ?? 0),
      duration: duration ?? 0,
    })),
    span: between(START, 'player_playing') ?? 0,
  }
}

/** The returned function cancels the measurement. */
export function measureStart(onDone: (times: StartTimings) => void): () => void {
  const marks: Marks = {}
  const unsubscribers = Array.from(MARKS, name =>
    Event.subscribe(name, ({ ts }) => {
      marks[name] = ts
      if (name !== 'player_playing') return
      stop()
      onDone(startTimingsOf(marks))
    }),
  )
  function stop(): void {
    for (const unsubscribe of unsubscribers) unsubscribe()
  }
  return stop
}
