// The performance tiers, and the effects that each of them enables.
export const TIER_ORDER = ['high', 'balanced', 'lite'] as const

export type PerfTier = (typeof TIER_ORDER)[number]

export type PerfFlags = {
  railVideoPreviews: boolean
  tileMorphing: boolean
  detailTrailerAutoplay: boolean
  heroMode: 'full' | 'simple' | 'static'
  focusAnimator: 'scale' | 'border'
  scrollAnimation: 'spring' | 'timed' | 'instant'
  gradients: 'full' | 'flat'
  clientBlur: boolean
  /** Factor for the durations of animations. */
  animationScale: number
  imageResolutionScale: number
  imageCachePolicy: 'memory-disk' | 'disk'
  drawDistanceScale: number
  abrNudge: boolean
  pageTransitions: boolean
  chromeAnimations: boolean
  backgroundAudio: boolean
  /** The percentage of their rails that most screens show. */
  railLimitPct: number
}

const high: PerfFlags = {
  railVideoPreviews: true,
  tileMorphing: true,
  detailTrailerAutoplay: true,
  heroMode: 'full',
  focusAnimator: 'scale',
  scrollAnimation: 'spring',
  gradients: 'full',
  clientBlur: true,
  animationScale: 1,
  imageResolutionScale: 1,
  imageCachePolicy: 'disk',
  drawDistanceScale: 1,
  abrNudge: false,
  pageTransitions: true,
  chromeAnimations: true,
  backgroundAudio: true,
  railLimitPct: 100,
}

const balanced: PerfFlags = {
  ...high,
  railVideoPreviews: false,
  scrollAnimation: 'timed',
  clientBlur: false,
  chromeAnimations: false,
}

const lite: PerfFlags = {
  ...balanced,
  tileMorphing: false,
  detailTrailerAutoplay: false,
  heroMode: 'simple',
  focusAnimator: 'border',
  scrollAnimation: 'instant',
  gradients: 'flat',
  animationScale: 0,
  imageResolutionScale: 0.75,
  drawDistanceScale: 0.5,
  abrNudge: true,
  pageTransitions: false,
  backgroundAudio: false,
}

export const TIER_FLAGS: Readonly<Record<PerfTier, Readonly<PerfFlags>>> = { high, balanced, lite }

/** The flags of a device that hasn't yet proven to be fast enough for its tier. */
export const PROBATION_FLAGS: Readonly<PerfFlags> = { ...balanced, heroMode: 'simple' }

const tierAt = (index: number): PerfTier => TIER_ORDER[Math.min(Math.max(index, 0), TIER_ORDER.length - 1)]!

/** The next tier with fewer effects; for "lite", that tier itself. */
export const tierBelow = (tier: string) => tierAt(TIER_ORDER.indexOf(tier as PerfTier) + 1)
/** The next tier with more effects; for "high", that tier itself. */
export const tierAbove = (tier: string) => tierAt(TIER_ORDER.indexOf(tier as PerfTier) - 1)
