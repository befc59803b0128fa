// How far the programme on air has been broadcast, by the stream's own dates: a device's clock may be wrong.
import { playerStore } from '../../../app/stores/playerStore'
import { tunedProgramSpan } from './mediaCoreSource'

const TOLERANCE = 5

export function trackLiveEdge() {
  /** How far the newest picture seen was behind the clock. It holds from one programme to the next. */
  let lag: number | undefined
  const clock = () => Date.now() / 1000
  const span = () => (playerStore.getState().pdtLiveEdgeEnabled ? tunedProgramSpan() : undefined)

  function write(): void {
    const program = span()
    const liveEdgeSec =
      program && lag !== undefined ? Math.min(clock() - lag, program.end + TOLERANCE) - program.start : null
    if (playerStore.getState().liveEdgeSec !== liveEdgeSec) playerStore.setState({ liveEdgeSec })
  }
  function clear(): void {
    lag = undefined
    write()
  }

  // The broadcast goes on while the viewer pauses or has gone back.
  const tick = setInterval(write, 1000)
  const unsubscribe = playerStore.subscribe(({ pdtLiveEdgeEnabled, liveEdgeSec }) => {
    if (!pdtLiveEdgeEnabled && liveEdgeSec !== null) clear()
  })

  return {
    clear,
    /** `time`: what is being played, since the programme's start. */
    see(time: number): void {
      const program = span()
      if (!program || time < -TOLERANCE || time > program.end - program.start + TOLERANCE) return
      const behind = clock() - program.start - time
      if (lag !== undefined && behind >= lag) return
      lag = behind
      write()
    },
    stop(): void {
      clearInterval(tick)
      unsubscribe()
      clear()
    },
  }
}
