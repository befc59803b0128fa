// Reads the configuration of the performance tiers from the operator's descriptor.
import { type PerfFlags, type PerfTier, TIER_FLAGS, TIER_ORDER } from '../../../base/app/performance/performanceTiers'
import type { AppDescriptor } from '../../../base/schemas/descriptor'
import { isPlainObject } from '../../../base/schemas/values'

type Settings = NonNullable<AppDescriptor['settings']>
type Performance = NonNullable<Settings['performance']>

export const DEFAULT_THRESHOLDS = {
  heartbeatMs: 500,
  windowMs: 10_000,
  /** The total delay of heartbeats that makes a window bad, in percent of the window's length. */
  badWindowDriftPct: 20,
  softWindows: 3,
  criticalFreezeMs: 2000,
  heapCriticalPct: 85,
  memSoftPct: 70,
  cooldownMs: 180_000,
  probationSettleMs: 45_000,
  recoveryCleanSessions: 3,
  bootGraceMs: 20_000,
}

export type PerfThresholds = typeof DEFAULT_THRESHOLDS

/** Devices to which the operator assigns a tier. */
export type PerfBucket = { name: string; tier: PerfTier; pin: boolean; match: BucketMatch }
type BucketMatch = NonNullable<NonNullable<Performance['buckets']>[number]['match']>

export type PerfConfig = {
  enabled: boolean
  buckets: PerfBucket[]
  tierFlags: Record<PerfTier, Readonly<PerfFlags>>
  thresholds: PerfThresholds
}

export const isTier = (name: unknown): name is PerfTier => TIER_ORDER.includes(name as PerfTier)

export function readPerformanceConfig(settings: Settings | undefined): PerfConfig {
  const given: Performance = settings?.performance?.enabled === true ? settings.performance : {}
  const thresholds = given.thresholds ?? {}
  const lite = { ...TIER_FLAGS.lite }
  if (typeof thresholds.draw_distance_scale_lite === 'number') {
    lite.drawDistanceScale = thresholds.draw_distance_scale_lite
  }
  const tierFlags = { ...TIER_FLAGS, lite }
  for (const tier of TIER_ORDER) tierFlags[tier] = applyOverrides(tierFlags[tier], given.tier_overrides?.[tier] ?? {})
  return {
    enabled: given.enabled === true,
    buckets: (given.buckets ?? []).flatMap(({ name, tier, pin, match }) =>
      typeof name === 'string' && isTier(tier) && isPlainObject(match) ? { name, tier, pin: pin === true, match } : [],
    ),
    tierFlags,
    thresholds: readThresholds(thresholds),
  }
}

/** These thresholds keep their default value if the descriptor sets them to 0 or less. */
const ABOVE_ZERO = ['heartbeatMs', 'windowMs', 'criticalFreezeMs']

/** The descriptor's keys are in snake case, such as `window_ms` for `windowMs`. */
function readThresholds(given: Record<string, unknown>): PerfThresholds {
  const entries = Object.entries(DEFAULT_THRESHOLDS).map(([name, defaultValue]) => {
    const value = given[name.replace(/[A-Z]/g, letter => `_${letter.toLowerCase()}`)]
    const isValid = typeof value === 'number' && (value > 0 || !ABOVE_ZERO.includes(name))
    return [name, isValid ? value : defaultValue]
  })
  return Object.fromEntries(entries)
}

/** The names of flags and of their values in the descriptor. */
const FLAG_KEYS = new Map<string, [flag: keyof PerfFlags, values?: Record<string, unknown>]>([
  ['rail_video_previews', ['railVideoPreviews']],
  ['tile_morph', ['tileMorphing']],
  ['detail_trailer', ['detailTrailerAutoplay']],
  ['blur', ['clientBlur']],
  ['hero', ['heroMode', { crossfade: 'full', instant_cuts: 'simple', static: 'static' }]],
  ['focus_indication', ['focusAnimator', { zoom: 'scale', border: 'border' }]],
  ['scroll_feel', ['scrollAnimation']],
  ['gradients', ['gradients', { full: 'full', scrim: 'flat', flat: 'flat' }]],
  ['anim_durations', ['animationScale', { normal: 1, zero: 0 }]],
  ['image_resolution', ['imageResolutionScale', { native: 1, step_down: 0.75 }]],
  ['image_caching', ['imageCachePolicy', { ram_disk: 'memory-disk', disk: 'disk' }]],
  ['prerender_scale', ['drawDistanceScale']],
  ['video_abr', ['abrNudge', { auto: false, performance: true }]],
  ['page_transitions', ['pageTransitions']],
  ['chrome_animations', ['chromeAnimations']],
  ['background_audio', ['backgroundAudio']],
  ['rail_limit_pct', ['railLimitPct']],
])

const ALLOWED_VALUES: Record<string, string[]> = {
  heroMode: ['full', 'simple', 'static'],
  focusAnimator: ['scale', 'border'],
  scrollAnimation: ['spring', 'timed', 'instant'],
  gradients: ['full', 'flat'],
  imageCachePolicy: ['memory-disk', 'disk'],
}

function applyOverrides(flags: Readonly<PerfFlags>, changes: Record<string, unknown>): PerfFlags {
  const result: Record<string, unknown> = { ...flags }
  for (const [key, given] of Object.entries(changes)) {
    const [flag, values] = FLAG_KEYS.get(key) ?? [key]
    if (!Object.hasOwn(flags, flag)) continue
    const value = values && typeof given !== 'number' ? values[String(given)] : given
    const isValid =
      typeof value === 'string' ? ALLOWED_VALUES[flag]?.includes(value) : typeof value === typeof result[flag]
    if (isValid) result[flag] = value
  }
  return result as PerfFlags
}
