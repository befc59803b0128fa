import { afterEach, expect, test, vi } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'

afterEach(() => vi.unstubAllGlobals())

// The window is 960 by 540.
test.each([
  ['androidtv', 'rails', 0.8 * 540],
  ['androidtv', 'collapsible', 0.9 * 540],
  ['web', 'rails', 0.95 * 540],
] as const)('on %s a hero in the layout "%s" is %d high', async (platform, layout, height) => {
  stubPlatform(platform)
  const { getHeroHeight } = await import('./heights')
  expect(getHeroHeight({ layout })).toBeCloseTo(height)
})

test('on an unfolded phone, the window also shows what is below the hero', async () => {
  stubPlatform('android')
  const { getHeroHeight } = await import('./heights')
  expect(getHeroHeight({ layout: 'rails' })).toBeLessThan(0.9 * 540)
})

test("on other phones, the hero keeps its height when the browser's bars disappear", async () => {
  const heights: number[] = []
  for (const innerHeight of [664, 745]) {
    stubPlatform('android')
    Object.assign(window, { innerWidth: 390, innerHeight })
    const { getHeroHeight } = await import('./heights')
    heights.push(getHeroHeight({ layout: 'rails' }))
  }
  expect(heights[1]).toBe(heights[0])
})

test('the height of a single hero includes the space that the menus cover', async () => {
  stubPlatform('androidtv')
  const { getSingleHeroExpandedHeight } = await import('./carousel/singleHeroSizes')
  const { registerHeroPresentation, resolveHeroIntrinsicHeight } = await import('./presentations')
  registerHeroPresentation('singles', { intrinsicHeight: getSingleHeroExpandedHeight })
  const single = { singles: { type: 'Single' } } as never
  const carousel = Math.round((960 - 80) / (433 / 160))
  expect(resolveHeroIntrinsicHeight(single)).toBeCloseTo(50 + carousel + 58)
  expect(resolveHeroIntrinsicHeight(single, 90)).toBeCloseTo(90 + carousel + 58)
  expect(resolveHeroIntrinsicHeight({ sliders: {} } as never)).toBeUndefined()
})
