export type TrailerBehavior = { autoplay: boolean; delayMs: number }

type TrailerSetting = { mode?: string; delaySeconds?: unknown }

const DIRECT_DELAY_MS = 500
const DEFAULT_DELAY_MS = 8000

/** Whether and when a trailer starts automatically, from the setting of its screen or rail. */
export function resolveTrailerBehavior(
  setting: TrailerSetting | null | undefined,
  defaultDelayMs = DEFAULT_DELAY_MS,
): TrailerBehavior {
  if (setting?.mode === 'never') return { autoplay: false, delayMs: 0 }
  if (setting?.mode === 'direct') return { autoplay: true, delayMs: DIRECT_DELAY_MS }
  const seconds = setting?.mode === 'delay' ? setting.delaySeconds : undefined
  const isUsable = typeof seconds === 'number' && Number.isFinite(seconds)
  return { autoplay: true, delayMs: isUsable ? Math.min(Math.max(seconds, 1), 25) * 1000 : defaultDelayMs }
}
