import { expect, test } from 'vitest'
import { TIER_FLAGS } from '../../../base/app/performance/performanceTiers'
import type { AppDescriptor } from '../../../base/schemas/descriptor'
import { DEFAULT_THRESHOLDS, readPerformanceConfig } from './tierConfig'

type Settings = NonNullable<AppDescriptor['settings']>
const read = (performance: unknown) => readPerformanceConfig({ performance } as Settings)

test.each([[undefined], [{}], [{ enabled: 'true', tier_overrides: { lite: { hero: 'static' } } }], [{ enabled: 1 }]])(
  'with %o the tiers are disabled',
  performance => {
    const off = { enabled: false, buckets: [], tierFlags: TIER_FLAGS, thresholds: DEFAULT_THRESHOLDS }
    expect(read(performance)).toEqual(off)
  },
)

test.each([
  ['hero', 'crossfade', 'heroMode', 'full'],
  ['hero', 'full', 'heroMode', 'simple'],
  ['hero', 3, 'heroMode', 'simple'],
  ['heroMode', 'static', 'heroMode', 'static'],
  ['gradients', 'scrim', 'gradients', 'flat'],
  ['anim_durations', 'normal', 'animationScale', 1],
  ['anim_durations', 0.5, 'animationScale', 0.5],
  ['video_abr', 'auto', 'abrNudge', false],
  ['video_abr', false, 'abrNudge', true],
  ['background_audio', 'yes', 'backgroundAudio', false],
  ['railVideoPreviews', true, 'railVideoPreviews', true],
  ['constructor', 'x', 'constructor', Object],
])('the override "%s: %o" sets the flag %s of the tier "lite" to %o', (key, value, flag, expected) => {
  const { lite } = read({ enabled: true, tier_overrides: { lite: { [key]: value } } }).tierFlags
  expect(lite[flag as keyof typeof lite]).toBe(expected)
  expect(Object.keys(lite)).toEqual(Object.keys(TIER_FLAGS.lite))
})

test('invalid thresholds keep their defaults', () => {
  const thresholds = {
    heartbeat_ms: 0,
    window_ms: '5',
    critical_freeze_ms: -1,
    soft_windows: 5,
    boot_grace_ms: 0,
    other: 1,
  }
  expect(read({ enabled: true, thresholds }).thresholds).toEqual({
    ...DEFAULT_THRESHOLDS,
    softWindows: 5,
    bootGraceMs: 0,
  })
})

test('an override of the draw distance takes precedence over its threshold', () => {
  const given = { enabled: true, thresholds: { draw_distance_scale_lite: 0.3 } }
  expect(read(given).tierFlags.lite.drawDistanceScale).toBe(0.3)
  const overridden = read({ ...given, tier_overrides: { lite: { prerender_scale: 0.6 } } })
  expect(overridden.tierFlags.lite.drawDistanceScale).toBe(0.6)
})

test('buckets without a name, a known tier or conditions are dropped', () => {
  const good = { name: 'old', tier: 'lite', match: {} }
  const buckets = [
    { ...good, name: undefined },
    { ...good, tier: 'medium' },
    { ...good, match: undefined },
    { ...good, pin: 'yes' },
  ]
  expect(read({ enabled: true, buckets }).buckets).toEqual([{ ...good, pin: false }])
})
