import { MORPH_DELAY_MS, PLAY_AFTER_MORPH_MS, PLAYER_TILE_AUTOPLAY_MS } from '../../../base/app/constants'
import { resolveTrailerBehavior } from '../../../base/app/items/trailerTiming'

type Setting = Parameters<typeof resolveTrailerBehavior>[0]

const PRELOAD_LEAD_MS = 2000
const EARLIEST_PRELOAD_MS = 1000

/** `preloadDelayMs` is null if nothing is preloaded. */
export type PreviewTiming = { autoplay: boolean; delayMs: number; preloadDelayMs: number | null }

function timingOf(setting: Setting, defaultDelayMs: number, elapsedMs: number): PreviewTiming {
  const { autoplay, delayMs } = resolveTrailerBehavior(setting, defaultDelayMs)
  if (!autoplay) return { autoplay, delayMs: 0, preloadDelayMs: null }
  const preload = Math.max(delayMs - PRELOAD_LEAD_MS, EARLIEST_PRELOAD_MS)
  const left = (time: number) => Math.max(time - elapsedMs, 0)
  return { autoplay, delayMs: left(delayMs), preloadDelayMs: preload < delayMs ? left(preload) : null }
}

/** Delays after the tile got the focus. */
export const resolvePlayerTileTrailerBehavior = (setting: Setting): PreviewTiming =>
  timingOf(setting, PLAYER_TILE_AUTOPLAY_MS, 0)

/** Delays after the poster starts to unfold. */
export const resolveMorphingTrailerBehavior = (setting: Setting): PreviewTiming =>
  timingOf(setting, MORPH_DELAY_MS + PLAY_AFTER_MORPH_MS, MORPH_DELAY_MS)
