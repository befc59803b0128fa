import { afterEach, expect, test, vi } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'

afterEach(() => vi.unstubAllGlobals())

// In the test window, a design unit is a CSS pixel on televisions and in browsers.
async function geometryOn(platform: string) {
  stubPlatform(platform)
  const { appStore } = await import('../../base/app/stores/appStore')
  const theme = { images: { margin: 3 }, focus: { rails: { type: 'border', focus: { borderWidth: 2 } } } }
  appStore.setState({ application: { ...appStore.getState().application, theme } })
  return import('./railSizing')
}

test.each([
  ['androidtv', 'Rectangle', {}, [138, 208]],
  ['androidtv', 'Widescreen', { height: '90' }, [160, 90]],
  ['androidtv', 'Long', { height: '' }, [295, 81]],
  ['androidtv', 'Promo', { styling: { placement: { card_ratio: '2.4/1' } } }, [252, 105]],
  ['androidtv', 'Promo', { styling: { placement: { card_ratio: '5/1' } } }, [210, 105]],
  ['web', 'Rectangle', {}, [132, 198]],
  ['web', 'Banner', {}, [467, 121]],
])('on %s a %s tile with %j measures %j', async (platform, railsType, more, [width, height]) => {
  const { getRailSizing } = await geometryOn(platform)
  expect(getRailSizing({ railsType, ...more })).toMatchObject({
    contentWidth: width,
    contentHeight: height,
    imageWidth: width! - 10,
    imageHeight: height! - 10,
  })
})

test("without a focus border, the image of a grid's tile is smaller than the tile only by the margin", async () => {
  const { getTileSizing } = await geometryOn('androidtv')
  const sizing = getTileSizing({ tileType: 'Square', elementType: 'Border', width: 80, height: 50, applyScaler: false })
  expect(sizing).toMatchObject({ contentWidth: 80, imageWidth: 74, imageHeight: 44 })
})
