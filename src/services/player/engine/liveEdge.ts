// Tracks how much of the current programme has been broadcast.
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { contentStore } from '../../../base/app/stores/contentStore'
import { playerStore } from '../../../base/app/stores/playerStore'
import { channelProgramSpan } from './mediaCoreSource'

const TOLERANCE = 5

export function trackLiveEdge() {
  /** The fewest seconds that playback of the channel has been behind the service's time. */
  let lag: number | undefined
  let channelId: string | undefined
  const clock = () => serviceTimeMs() / 1000

  function updateStore(): void {
    const program = channelProgramSpan()
    const liveEdgeSec =
      program && lag !== undefined ? Math.min(clock() - lag, program.end + TOLERANCE) - program.start : null
    if (playerStore.getState().liveEdgeSec !== liveEdgeSec) playerStore.setState({ liveEdgeSec })
  }
  function clear(): void {
    lag = undefined
    updateStore()
  }

  // The live edge also advances while the viewer has paused or gone back.
  const tick = setInterval(updateStore, 1000)

  return {
    /** The live edge of a channel stays known when it is loaded again, because it may then play behind that edge. */
    onSourceChange(): void {
      const { item } = contentStore.getState().channelNav
      if (item?._id !== channelId) clear()
      channelId = item?._id
    },
    /** `time`: the playback position since the programme's start. */
    update(time: number): void {
      const program = channelProgramSpan()
      if (!program || time < -TOLERANCE || time > program.end - program.start + TOLERANCE) return
      const behind = clock() - program.start - time
      if (lag !== undefined && behind >= lag) return
      lag = behind
      updateStore()
    },
    stop(): void {
      clearInterval(tick)
      clear()
    },
  }
}
