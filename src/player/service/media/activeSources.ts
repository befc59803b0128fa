// Keeps track of what the media cores play, for downloads and for the handling of a lost connection.
import { isOnDevice } from '../engine/streamSource'

type Element = { currentTime: number } & Partial<
  Pick<HTMLMediaElement, 'autoplay' | 'paused' | 'duration' | 'buffered'>
>
type Core = { readonly active: Element }

/** With less than this in the buffer, playback has priority over everything else on the network. */
const MIN_BUFFERED_SECONDS = 5

const sources = new Map<Core, { url: string }>()

/** Called whenever a core loads something else. Without a source the core plays nothing. */
export function setActiveSource(core: Core, source: { url: string } | undefined): void {
  if (source) sources.set(core, source)
  else sources.delete(core)
}

export const isPlayingFromDevice = (): boolean => [...sources.values()].some(isOnDevice)

function mayStall({ currentTime, autoplay, paused, duration = Infinity, buffered }: Element): boolean {
  if (paused && !autoplay) return false
  const bufferedEnd = buffered?.length ? buffered.end(buffered.length - 1) : currentTime
  // The duration isn't known before the metadata has loaded.
  return bufferedEnd < Math.min(currentTime + MIN_BUFFERED_SECONDS, duration - 1 || Infinity)
}

/** Whether a title that plays, or is about to, still needs more data from the network. */
export const isWaitingForNetwork = (): boolean =>
  [...sources].some(([{ active }, source]) => !isOnDevice(source) && mayStall(active))

/** The sum of all cores' playback positions. While it changes, playback hasn't stalled. */
export const sumOfPlaybackPositions = (): number =>
  [...sources.keys()].reduce((sum, { active }) => sum + active.currentTime, 0)
