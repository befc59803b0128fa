import { expect, test } from 'vitest'
import { resolveMorphingTrailerBehavior, resolvePlayerTileTrailerBehavior } from './previewTiming'

const delay = (delaySeconds: unknown) => ({ mode: 'delay', delaySeconds })

test.each([
  [undefined, [2000, 500], [2000, 1000]],
  [delay('soon'), [2000, 500], [2000, 1000]],
  [{ mode: 'direct' }, [0, null], [500, null]],
  [delay(0.2), [500, null], [1000, null]],
  [delay(2), [1500, 500], [2000, 1000]],
  [delay(10), [9500, 7500], [10_000, 8000]],
  [delay(60), [24_500, 22_500], [25_000, 23_000]],
])(
  'with the setting %j a poster plays and preloads %j ms after unfolding, a wide tile %j ms after its focus',
  (setting, poster, wide) => {
    const times = [resolveMorphingTrailerBehavior(setting), resolvePlayerTileTrailerBehavior(setting)]
    expect(times.map(({ delayMs, preloadDelayMs }) => [delayMs, preloadDelayMs])).toEqual([poster, wide])
  },
)
