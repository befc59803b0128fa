import { isOnDevice } from '../engine/streamSource'
import type { MediaCore } from './MediaCore'
import { mediaCores } from './mediaCores'

/** Playback with more than this in the buffer doesn't hold up downloads, unless it has stalled. */
const MIN_BUFFERED_SECONDS = 5

/** Whether playback has stalled or may stall soon. */
function mayStall({ active, availableEnd }: MediaCore): boolean {
  const { currentTime, autoplay, paused, ended, buffered, duration, readyState } = active
  if (ended || (paused && !autoplay)) return false
  const bufferedEnd = buffered.length > 0 ? buffered.end(buffered.length - 1) : currentTime
  // A radio station sends its audio as it is broadcast: everything that is available is in the buffer.
  const end = availableEnd ?? (duration === Infinity ? bufferedEnd : duration)
  const isEnough = bufferedEnd - currentTime >= Math.min(MIN_BUFFERED_SECONDS, (end - currentTime) / 2)
  return readyState < active.HAVE_FUTURE_DATA || !isEnough
}

export const isPlayingFromDevice = (): boolean =>
  [...mediaCores].some(({ source }) => source !== undefined && isOnDevice(source))

/** Whether playback from the network may stall. */
export const doesPlaybackNeedNetwork = (): boolean =>
  [...mediaCores].some(core => core.source && !isOnDevice(core.source) && mayStall(core))

/** Changes while something plays on this device. */
export const sumOfPlaybackPositions = (): number =>
  [...mediaCores].reduce((sum, { source, active }) => sum + (source ? active.currentTime : 0), 0)
