// Keeps track of what the media cores play, for downloads and for the handling of a lost connection.
import { isOnDevice } from '../engine/streamSource'

type Element = { currentTime: number } & Partial<
  Pick<HTMLMediaElement, 'autoplay' | 'paused' | 'ended' | 'duration' | 'buffered' | 'readyState'>
>
/** `availableEnd`: the end of what a stream offers so far, if that isn't the duration. */
type Core = { readonly active: Element; readonly availableEnd?: number }

/** With less than this in the buffer, playback has priority over everything else on the network. */
const MIN_BUFFERED_SECONDS = 5
/** `HTMLMediaElement.HAVE_FUTURE_DATA`: below this, playback has stalled or hasn't begun. */
const HAVE_FUTURE_DATA = 3

const sources = new Map<Core, { url: string }>()

/** Called whenever a core loads something else. Without a source the core plays nothing. */
export function setActiveSource(core: Core, source: { url: string } | undefined): void {
  if (source) sources.set(core, source)
  else sources.delete(core)
}

export const isPlayingFromDevice = (): boolean => [...sources.values()].some(isOnDevice)

/**
 * Whether playback has stalled, or has little in the buffer although the server offers more. A live stream with low
 * latency never has much ahead of its position, so half of what is available is enough.
 */
function mayStall({ active, availableEnd }: Core): boolean {
  const { currentTime, autoplay, paused, ended, buffered, readyState = HAVE_FUTURE_DATA } = active
  if (ended || (paused && !autoplay)) return false
  const bufferedEnd = buffered?.length ? buffered.end(buffered.length - 1) : currentTime
  // A radio station sends its audio as it is broadcast: everything that is available is in the buffer.
  const end = availableEnd ?? (active.duration === Infinity ? bufferedEnd : (active.duration ?? Number.NaN))
  const isEnough = bufferedEnd - currentTime >= Math.min(MIN_BUFFERED_SECONDS, (end - currentTime) / 2)
  // Before the metadata has loaded, `end` is `NaN`, so `isEnough` is false.
  return readyState < HAVE_FUTURE_DATA || !isEnough
}

/** Whether a title that plays, or is about to, still needs more data from the network. */
export const isWaitingForNetwork = (): boolean =>
  [...sources].some(([core, source]) => !isOnDevice(source) && mayStall(core))

/** The sum of all cores' playback positions. While it changes, playback hasn't stalled. */
export const sumOfPlaybackPositions = (): number =>
  [...sources.keys()].reduce((sum, { active }) => sum + active.currentTime, 0)
