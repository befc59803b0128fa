// Decides when interrupted playback is retried.
import { elapsedTimeMs } from '../../base/app/clocks/deviceClock'
import { withJitter } from '../../base/app/clocks/jitter'

/** After this time `mayAutoResume` returns false, as nobody might be there to turn the audio off. */
const AUTO_RESUME_WINDOW_MS = 15 * 60_000

/** Whether playback that stopped at this time, by `elapsedTimeMs`, may still resume automatically. */
export const mayAutoResume = (stoppedAt: number): boolean => elapsedTimeMs() - stoppedAt < AUTO_RESUME_WINDOW_MS

/** How long a film, an episode or a recording that has never played is retried, by the meaning of its failure. */
export const UNPLAYED_TIMEOUT_MS = { ok: 0, refused: 0, gone: 60_000, outage: AUTO_RESUME_WINDOW_MS }

/** A failure that comes this long after playback began counts as a new one, not as a repetition. */
const RECOVERED_MS = 10_000

export const hasRecovered = (playsSince: number | undefined): boolean =>
  playsSince !== undefined && elapsedTimeMs() - playsSince >= RECOVERED_MS

const RETRY_DELAYS_MS = {
  /** Short delays, as the network may be back at any moment. */
  noResponse: [1000, 2500, 6000],
  /** Longer delays, as other viewers may retry at the same time. */
  responded: [6000, 6000, 12_000, 24_000],
  /** Audio has the same delays whether the server responded or not. */
  audio: [500, 2000, 15_000],
}

export const retryDelay = (cause: keyof typeof RETRY_DELAYS_MS, failures: number): number =>
  withJitter(RETRY_DELAYS_MS[cause][failures] ?? RETRY_DELAYS_MS[cause].at(-1)!)
