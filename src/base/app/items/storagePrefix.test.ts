/*
 * Checks the addresses built for images and files: the snapping of sizes, the size and format
 * parameters, the storage folders and the profile images. Platform, pixel density and base
 * addresses are mocked, while the stores and adapters are real. The mocks read `device` when they
 * are called, so a case can change the platform or density after the import.
 */
import { beforeEach, expect, test, vi } from 'vitest'

/**
 * `vi.mock` calls are moved above the imports, so the object they use has to be hoisted as well.
 */
const device = vi.hoisted(() => ({ density: 1, platform: 'androidtv' }))

vi.mock('../deployment/globals', () => ({
  getGlobals: () => ({ ResizerBase: 'https://resizer.test' }),
  addresses: () => ({
    storageCdn: 'https://cdn.test',
    profileImages: 'https://profile-images.',
    production: { resizerBase: 'https://live-resizer.test' },
  }),
}))
// "android" matches none of these checks and so stands for a mobile device.
vi.mock('../device/platform', () => ({
  isTV: () => device.platform === 'androidtv',
  isWebBased: () => device.platform === 'web',
  isWebTV: () => device.platform === 'tizen',
}))
vi.mock('../../host/window/windowSize', () => ({ pixelDensity: () => device.density }))

import { TIER_FLAGS } from '../performance/performanceTiers'
import { appStore } from '../stores/appStore'
import { performanceStore } from '../stores/performanceStore'
import { registerSubItemAdapter } from './contentAdapters'
import { getCorrectStoragePrefix, getCorrectStoragePrefixForFiles, snapToBreakpoint } from './storagePrefix'

/**
 * The two regions and the service name differ, so an address shows whether it belongs to the
 * deployment or to its service.
 */
const application = {
  client: 'Demo',
  deployment: 'Main',
  branding: { service: 'One' },
  storage: { deployment: { region: 'eu' }, service: { region: 'us' } },
}

// `parentContentType` is what leads images of episodes, also under the alias, to the folder of the
// series.
registerSubItemAdapter({ type: 'SeriesEpisode', aliases: ['series-episodes'], parentContentType: 'Series' } as never)

// Cases change the device, the descriptor and the tier, so each test starts again from the same
// state.
beforeEach(() => {
  Object.assign(device, { density: 1, platform: 'androidtv' })
  appStore.setState({ application })
  performanceStore.setState({ flags: TIER_FLAGS.high })
})

// For 321 x 180 the longer side goes up to 352. The shorter one would be 197.4 and is rounded to a
// multiple of 4, which gives 196. Small sides use a finer multiple: 100 x 150 gives 106.7, rounded
// to 106 in steps of 2. A side that is zero or NaN becomes 0, and the other is snapped alone.
test.each([
  [300, 169, 320, 180],
  [321, 180, 352, 196],
  [1281, 720, 1408, 792],
  [100, 150, 106, 160],
  [10, 10, 32, 32],
  [5000, 100, 3840, 76],
  [500, 0, 512, 0],
  [Number.NaN, 100, 0, 128],
  [0, 0, 0, 0],
])('an image of %i x %i is requested as %i x %i', (width, height, snappedWidth, snappedHeight) => {
  expect(snapToBreakpoint(width, height)).toEqual({ width: snappedWidth, height: snappedHeight })
})

// The density counts fully on a TV, up to 2 on the web, up to 1.5 on mobile and not at all on a
// web TV. On "android" with density 3, 160 * 1.5 = 240 goes up to 256. Blur quarters the size: 320
// becomes 80, which goes up to 96. A strength of 250 is capped at 100, and -5 means no blur, so
// the full size is kept.
test.each([
  ['androidtv', 2, 'high', undefined, '&w=320&h=180&format=webp'],
  ['androidtv', 2, 'lite', undefined, '&w=256&h=144&format=webp'],
  ['androidtv', 2, 'high', true, '&w=96&h=54&format=webp&blur=true'],
  ['androidtv', 2, 'high', 250, '&w=96&h=54&format=webp&blur=100'],
  ['androidtv', 2, 'high', -5, '&w=320&h=180&format=webp'],
  ['tizen', 2, 'high', undefined, '&w=160&h=90&format=webp'],
  ['web', 3, 'high', undefined, '&w=320&h=180&format=webp'],
  ['android', 3, 'high', undefined, '&w=256&h=144&format=webp'],
] as const)(
  'the image size on %s with pixel ratio %i, tier %s and blur %s is requested by "%s"',
  (platform, density, tier, blur, query) => {
    Object.assign(device, { density, platform })
    performanceStore.setState({ flags: TIER_FLAGS[tier] })
    const address = getCorrectStoragePrefix({ imageUrl: 'a.jpg', width: 160, height: 90, blur })
    expect(address).toBe(`https://resizer.test/eu/demo-main/a.jpg?storage=object${query}`)
  },
)

/**
 * Requests without a width and height have no size parameters, just the format.
 */
const stored = (name: string) => `https://resizer.test/eu/demo-main/${name}?storage=object&format=webp`

// A name that already contains a folder before "/images/" keeps it, whatever the content type.
// `fromDeployment` has an effect just for requests without `imageUrl`; named images use the
// deployment's folder. Addresses that already point to a resizer stay unchanged, even with a
// width, so they aren't resized twice.
test.each([
  [{ imageUrl: 'm1.jpg', contentType: 'Movies' }, stored('movies/images/m1.jpg')],
  [{ imageUrl: 'e1.jpg', contentType: 'SeriesEpisode' }, stored('series/images/e1.jpg')],
  [{ imageUrl: 'e1.jpg', contentType: 'series-episodes' }, stored('series/images/e1.jpg')],
  [{ imageUrl: 'p.jpg', contentType: 'Actors' }, stored('actors/images/p.jpg')],
  [{ imageUrl: 'x.jpg', contentType: 'Unheard of' }, stored('x.jpg')],
  [{ imageUrl: 'a/b/movies/images/x.jpg', contentType: 'Series' }, stored('movies/images/x.jpg')],
  [{ imageUrl: 'x.jpg', fromDeployment: false }, stored('x.jpg')],
  [{ imageUrl: 'Part #2.jpg', contentType: 'Movies' }, stored('movies/images/Part %232.jpg')],
  [{ imageUrl: 'blob:1', width: 100 }, 'blob:1'],
  [
    { imageUrl: 'https://a.test/x?y=1', format: 'jpg' },
    'https://resizer.test?img=https%3A%2F%2Fa.test%2Fx%3Fy%3D1&format=jpg',
  ],
  [{ imageUrl: stored('x.jpg'), width: 100 }, stored('x.jpg')],
  [{ imageUrl: 'https://live-resizer.test?img=x' }, 'https://live-resizer.test?img=x'],
  [{}, 'https://cdn.test/eu/demo-main/'],
  [{ fromDeployment: false }, 'https://cdn.test/us/demo-main-one/'],
])('the image request %o has the address %s', (request, address) => {
  expect(getCorrectStoragePrefix(request)).toBe(address)
})

const service = 'https://profile-images.test'

// 200 x 200 is snapped to 224 x 224 in the path. An aspect ratio alone also selects the sized
// path, with 0x0. In the blurred case the inner address keeps 224, while the outer one asks for
// 200 * 0.25 = 50, snapped to 64.
test.each([
  [{ imageUrl: `${service}/img/a`, width: 200, height: 200 }, `${service}/cdn/224x224/9/a.webp`],
  [{ imageUrl: `${service}/cdn/a`, width: 200, height: 200 }, `${service}/cdn/224x224/9/cdn/a.webp`],
  [{ imageUrl: `${service}/img/a`, aspectRatio: '1:1' }, `${service}/cdn/0x0/9/a.webp`],
  [{ imageUrl: `${service}/img/a` }, `${service}/cdn/img/a`],
  [{ imageUrl: `${service}/cdn/a` }, `${service}/cdn/a`],
  [{ imageUrl: `${service}/a`, width: 200, height: 200 }, `${service}/a.webp`],
  [
    { imageUrl: `${service}/img/a`, width: 200, height: 200, blur: true },
    `https://resizer.test?img=${encodeURIComponent(`${service}/cdn/224x224/9/a.webp`)}&w=64&h=64&format=webp&blur=true`,
  ],
])('the profile image request %o has the address %s', (request, address) => {
  expect(getCorrectStoragePrefix(request)).toBe(address)
})

test('files are in the folder of the deployment or of its service', () => {
  expect(getCorrectStoragePrefixForFiles({ fileUrl: 'a.json' })).toBe('https://cdn.test/eu/demo-main/a.json')
  expect(getCorrectStoragePrefixForFiles({ fileUrl: 'a.json', fromDeployment: false })).toBe(
    'https://cdn.test/us/demo-main-one/a.json',
  )
  // The joined name is encoded as a whole, so a slash in the client's name doesn't start another
  // folder.
  appStore.setState({ application: { ...application, client: 'Films & more/..' } })
  expect(getCorrectStoragePrefixForFiles({ fileUrl: 'a.json' })).toBe(
    'https://cdn.test/eu/films%20%26%20more%2F..-main/a.json',
  )
})

// The first descriptor lacks the region, the second the client, and the third both.
test.each([{ ...application, storage: undefined }, { ...application, client: undefined }, {}])(
  'without a storage region or name in the descriptor, images have no address',
  descriptor => {
    appStore.setState({ application: descriptor })
    expect([getCorrectStoragePrefix({ imageUrl: 'a.jpg' }), getCorrectStoragePrefix({})]).toEqual(['', ''])
    // Unlike an image, a file keeps its bare name when there is no folder.
    expect(getCorrectStoragePrefixForFiles({ fileUrl: 'a.json' })).toBe('a.json')
  },
)
