import { afterEach, beforeEach, expect, test, vi } from 'vitest'

beforeEach(() => vi.resetModules())
afterEach(() => vi.unstubAllGlobals())

type Device = { isTablet?: boolean; isVR?: boolean; isPwa?: boolean; isPwaTablet?: boolean }

// Imports the modules for a platform and a window size.
async function importFor(PLATFORM: string, width: number, height: number, device: Device = {}, more = {}) {
  const page = Object.assign(new EventTarget(), { PLATFORM, innerWidth: width, innerHeight: height, ...more })
  vi.stubGlobal('window', page)
  const { deviceStore } = await import('../stores/deviceStore')
  deviceStore.setState(device)
  return {
    ...(await import('../device/platform')),
    ...(await import('./sizes')),
    ...(await import('./fontSize')),
    resize(innerWidth: number, innerHeight: number) {
      Object.assign(page, { innerWidth, innerHeight })
      page.dispatchEvent(new Event('resize'))
    },
  }
}

const phone = ['isPhone', 'isHandheld', 'isPersonalDevice', 'isMobile', 'isAndroid', 'isAndroidBased', 'isAndroidPhone']
const web = ['isWeb', 'isWebBased', 'isPersonalDevice']

test.each([
  ['androidtv', {}, ['isTV', 'isAndroidTV', 'isAndroidBased']],
  ['tvos', {}, ['isTV', 'isTvOS', 'isAppleTV', 'isApple']],
  ['tizen', {}, ['isTV', 'isTizen', 'isWebTV', 'isWebBased']],
  ['android', {}, phone],
  ['android', { isTablet: true }, ['isTablet', 'isAndroidTablet', ...phone.slice(1, -1)]],
  ['android', { isVR: true }, [...phone.slice(3), 'isVR']],
  ['web', {}, [...web, 'isBrowser']],
  ['web', { isPwa: true }, [...web, 'isPhone', 'isHandheld', 'isPWA']],
  ['web', { isPwaTablet: true }, [...web, 'isTablet', 'isHandheld', 'isPWATablet']],
  ['toaster', {}, []],
])('for %s with %o, only its own platform checks are true', async (platform, device, expected) => {
  const { isPortraitLayout: _, ...app } = await importFor(platform, 1280, 720, device)
  const predicates = Object.entries(app).filter(([name]) => name.startsWith('is')) as [string, () => boolean][]
  const matches = predicates.filter(([, predicate]) => predicate()).map(([name]) => name)
  expect(matches.sort()).toEqual([...expected].sort())
})

test('a platform without a value of its own, or with null, has the default', async () => {
  const { selectPlatform } = await importFor('androidtv', 1920, 1080)
  expect([selectPlatform({ androidtv: null, default: 1 }), selectPlatform({ default: 2 })]).toEqual([1, 2])
})

test.each([
  ['a television', 'androidtv', 1920, 1080, {}, { unit: 2, real: [1920, 1080], player: [1920, 1080], text: 24 }],
  [
    'a phone in landscape',
    'android',
    800,
    400,
    {},
    { unit: 400 / 412, real: [400, 800], player: [800, 400], text: 14 },
  ],
  [
    'a tablet in portrait',
    'android',
    1024,
    1366,
    { isTablet: true },
    { unit: 1366 / 960, real: [1024, 1366], player: [1024, 1366], text: 17.075 },
  ],
  ['a browser', 'web', 1920, 1080, {}, { unit: 2, real: [1920, 1080], player: [1920, 1080], text: 24 }],
  [
    'a phone browser',
    'web',
    390,
    844,
    { isPwa: true },
    { unit: 390 / 412, real: [390, 844], player: [844, 390], text: 14 },
  ],
  [
    'a tablet browser',
    'web',
    768,
    1024,
    { isPwaTablet: true },
    { unit: 1024 / 960, real: [768, 1024], player: [1024, 768], text: 12 },
  ],
])(
  '%s has the right scale, window size, player size and text size',
  async (_, platform, width, height, device, { unit, real, player, text }) => {
    const app = await importFor(platform, width, height, device)
    expect(app.s(-10)).toBeCloseTo(-10 * unit)
    expect([app.getRealWidth(), app.getRealHeight()]).toEqual(real)
    expect([app.getPlayerWidth(), app.getPlayerHeight()]).toEqual(player)
    expect(app.getFontSize('text-base')).toBeCloseTo(text)
  },
)

test.each([
  ['zoomed to 200 %', 960, 500, { devicePixelRatio: 2, outerWidth: 1920, outerHeight: 1080 }, 2, 24],
  ['zoomed to 300 %, where only texts still grow', 427, 240, { devicePixelRatio: 3, outerWidth: 1280 }, 2, 16],
  [
    "zoomed in a browser that doesn't report its outer size",
    640,
    360,
    { devicePixelRatio: 2, outerWidth: 640, outerHeight: 440 },
    2,
    16,
  ],
  ['small', 640, 360, { devicePixelRatio: 1, outerWidth: 640, outerHeight: 440 }, 1, 10],
  ['on a dense display', 1520, 700, { devicePixelRatio: 1.25, outerWidth: 1536, outerHeight: 820 }, 1, 16],
  ['half as wide as a dense display', 720, 800, { devicePixelRatio: 2, outerWidth: 720, outerHeight: 900 }, 1, 10],
])('layout and texts have the right size in a window that is %s', async (_, width, height, more, zoom, text) => {
  const { getFontSize, s } = await importFor('web', width, height, {}, more)
  expect(getFontSize('text-base')).toBe(text)
  expect(s(1)).toBeCloseTo((zoom * Math.hypot(width, height)) / Math.hypot(960, 540))
})

test('a television keeps its first scale, and an invalid size becomes 0', async () => {
  const { s, resize } = await importFor('androidtv', 1920, 1080)
  expect(s(10)).toBe(20)
  resize(1280, 720)
  expect(s(10)).toBe(20)
  expect([s(Number.NaN), s(Number.POSITIVE_INFINITY), s(undefined as unknown as number)]).toEqual([0, 0, 0])
})

test.each([
  ['a phone', 'android', {}],
  ['a phone browser', 'web', { isPwa: true }],
])("the on-screen keyboard of %s doesn't change sizes, not even during a rotation", async (_, platform, device) => {
  const { getRealHeight, resize, s } = await importFor(platform, 412, 844, device)
  const document = { activeElement: { matches: () => true } }
  Object.assign(window, { document })
  for (const [width, height] of [
    [412, 360],
    [844, 120],
    [844, 412],
    [412, 844],
  ] as const) {
    resize(width, height)
    expect([s(1), getRealHeight()]).toEqual([1, 844])
  }
  resize(412, 360)
  // Unfolding the phone changes the sizes, even while the keyboard is open.
  resize(824, 900)
  expect(s(1)).toBe(2)
  document.activeElement.matches = () => false
  resize(824, 880)
  expect(getRealHeight()).toBe(880)
})

test.each([
  [1280, 'text-base', 16],
  [1279, 'text-base', 14],
  [767, 'text-xxs', 7],
  [767, 'text-3xl', 20],
  [768, 'text-3xl', 23],
  [1920, 'text-9xl', 192],
  [1280, 'constructor', 18],
])('in a browser window of width %i, %s is %i px', async (width, sizeClass, size) => {
  const { getFontSize } = await importFor('web', width, 700)
  expect(getFontSize(sizeClass)).toBe(size)
})
