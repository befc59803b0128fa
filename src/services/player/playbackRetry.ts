// Decides when and how often interrupted playback is retried: video for as long as its player is open, audio only for
// some minutes. Later, nobody may be there to turn the audio off.
import { elapsedTimeMs } from '../../base/app/clocks/deviceClock'
import { withJitter } from '../../base/app/clocks/jitter'

/** The time limit of `mayAutoResume`. Most outages are shorter. */
const AUTO_RESUME_WINDOW_MS = 15 * 60_000

/** Whether playback that stopped at this time, by `elapsedTimeMs`, may still resume automatically. */
export const mayAutoResume = (stoppedAt: number): boolean => elapsedTimeMs() - stoppedAt < AUTO_RESUME_WINDOW_MS

/** After this much playback, a failure counts as a new one and no longer as a repetition. */
const RECOVERED_MS = 10_000

export const hasRecovered = (playsSince: number | undefined): boolean =>
  playsSince !== undefined && elapsedTimeMs() - playsSince >= RECOVERED_MS

const RETRY_DELAYS_MS = {
  /**
   * The server didn't respond. The delays are short, as the network may be back at any moment, and requests that don't
   * arrive cost the server nothing.
   */
  noResponse: [1000, 2500, 6000],
  /**
   * The server responded, but has nothing to play, and all viewers of the stream retry. The delays still let them
   * resume within half a minute.
   */
  responded: [6000, 6000, 12_000, 24_000],
  /**
   * Audio is retried by loading its stream, which doesn't tell whether the server responded. So the first delay is
   * short, and the last one long.
   */
  audio: [500, 2000, 15_000],
}

/** `failures`: the number of failures in a row before this one. */
export const retryDelay = (cause: keyof typeof RETRY_DELAYS_MS, failures: number): number =>
  withJitter(RETRY_DELAYS_MS[cause][failures] ?? RETRY_DELAYS_MS[cause].at(-1)!)
