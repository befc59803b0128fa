// Tells what the media cores play, for downloads and for the handling of a lost connection.
import { isOnDevice } from '../engine/streamSource'
import type { MediaCore } from './MediaCore'
import { mediaCores } from './mediaCores'

/** With less than this in the buffer, playback has priority over downloads. */
const MIN_BUFFERED_SECONDS = 5

/**
 * Whether playback has stalled, or has little in the buffer although the server offers more. A live stream with low
 * latency never has much ahead of its position, so half of what is available is enough.
 */
function mayStall({ active, availableEnd }: MediaCore): boolean {
  const { currentTime, autoplay, paused, ended, buffered, duration, readyState } = active
  if (ended || (paused && !autoplay)) return false
  const bufferedEnd = buffered.length > 0 ? buffered.end(buffered.length - 1) : currentTime
  // A radio station sends its audio as it is broadcast: everything that is available is in the buffer.
  const end = availableEnd ?? (duration === Infinity ? bufferedEnd : duration)
  const isEnough = bufferedEnd - currentTime >= Math.min(MIN_BUFFERED_SECONDS, (end - currentTime) / 2)
  // Before the metadata has loaded, `end` is `NaN`, so `isEnough` is false.
  return readyState < active.HAVE_FUTURE_DATA || !isEnough
}

export const isPlayingFromDevice = (): boolean =>
  [...mediaCores].some(({ source }) => source !== undefined && isOnDevice(source))

/** Whether a title that plays, or is about to, still needs more data from the network. */
export const isWaitingForNetwork = (): boolean =>
  [...mediaCores].some(core => core.source && !isOnDevice(core.source) && mayStall(core))

/** The sum of all playback positions. If it stays the same, nothing is playing. */
export const sumOfPlaybackPositions = (): number =>
  [...mediaCores].reduce((sum, { source, active }) => sum + (source ? active.currentTime : 0), 0)
