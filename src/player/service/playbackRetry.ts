// What was playing and has broken off is tried again: a picture until the viewer leaves it. Nobody may be near to sound, so
// that goes on by itself only for some minutes, and never in the middle of the night.
import { withJitter } from '../../app/clocks/jitter'

/** Longer than most outages. */
const AUTO_RESUME_WINDOW_MS = 15 * 60_000

/** Whether what has been silent since then still begins to sound by itself. A clock may have been set meanwhile. */
export const mayAutoResume = (silentSince: number, now = Date.now()): boolean =>
  Math.abs(now - silentSince) < AUTO_RESUME_WINDOW_MS

/** After so much picture or sound, a new break isn't one more of the same. */
const RECOVERED_MS = 10_000

export const hasRecovered = (playsSince: number | undefined): boolean =>
  playsSince !== undefined && Math.abs(Date.now() - playsSince) >= RECOVERED_MS

const RETRY_DELAYS_MS = {
  /** The line may be back at any moment, and asking costs nobody anything. */
  silent: [1000, 2500, 6000],
  /** All its viewers ask a host that is there but has nothing to play. Once it has, they are back within half a minute. */
  answered: [6000, 6000, 12_000, 24_000],
  /** Here each try loads it, and nobody knows who is silent. */
  sound: [500, 2000, 15_000],
}

/** `failures`: those in a row before this one. */
export const retryDelay = (from: keyof typeof RETRY_DELAYS_MS, failures: number): number =>
  withJitter(RETRY_DELAYS_MS[from][failures] ?? RETRY_DELAYS_MS[from].at(-1)!)
