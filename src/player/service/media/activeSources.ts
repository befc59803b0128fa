// What the media cores play, for whoever has to know what a lost network means to the viewer.
import { isOnDevice } from '../engine/streamSource'

type Element = { currentTime: number } & Partial<
  Pick<HTMLMediaElement, 'autoplay' | 'paused' | 'duration' | 'buffered'>
>
type Core = { readonly active: Element }

/** For so long what plays is to go on with what has arrived, before anything else may use the line. */
const AHEAD_SECONDS = 5

const sources = new Map<Core, { url: string }>()

/** `source`: what the core plays from now on. */
export function setActiveSource(core: Core, source: { url: string } | undefined): void {
  if (source) sources.set(core, source)
  else sources.delete(core)
}

/** Such a title needs no network. */
export const isPlayingFromDevice = (): boolean => [...sources.values()].some(isOnDevice)

function mayStall({ currentTime, autoplay, paused, duration = Infinity, buffered }: Element): boolean {
  if (paused && !autoplay) return false
  const arrived = buffered?.length ? buffered.end(buffered.length - 1) : currentTime
  // Before the first picture nobody knows how long it is.
  return arrived < Math.min(currentTime + AHEAD_SECONDS, duration - 1 || Infinity)
}

/** Whether something that plays, or is about to, still waits for what comes over the network. */
export const isWaitingForNetwork = (): boolean =>
  [...sources].some(([{ active }, source]) => !isOnDevice(source) && mayStall(active))

/** Another one than before tells that something has moved. */
export const sumOfPositions = (): number => [...sources.keys()].reduce((sum, { active }) => sum + active.currentTime, 0)
