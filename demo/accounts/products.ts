// The products that accounts subscribe to.

import type { ProductFile } from '../../src/base/schemas/product'
import { LICENCE_PROOF } from '../media/protectedFilm'
import { productTokenKeys } from '../media/signedStreams'

/**
 * Every product in `PRODUCTS` gets these same bundles. The products differ only in name and
 * settings.
 */
const BUNDLES = {
  movies: ['mo1', 'mo2', 'mo3'],
  series: ['se1'],
  channels: ['li1'],
  albums: ['mu1'],
  podcasts: ['pc1'],
  audiobooks: ['bo1'],
  playlists: ['ls1'],
  rssfeeds: ['fd1'],
  courses: ['cs1'],
  shorts: ['sh1'],
  verticals: ['rl1'],
  games: ['gm1'],
  cams: ['cm1'],
  radios: ['st1'],
  // The application finds the guide of the radio stations by this key.
  radio: ['st1'],
}
/**
 * None of these ids occurs in `BUNDLES`, so they stand for content that a viewer of these products
 * doesn't have yet.
 */
const UPSELL_BUNDLES = { movies: ['mo9'], channels: ['li9'], albums: ['mu9'], verticals: ['rl9'] }

/**
 * The default, with everything allowed. Products that block devices spread this object and replace
 * whole groups, so a replaced group has to list each of its platforms again.
 */
const DEVICES = {
  mediaplayers: { androidtv: true, firetv: true, tvos: true },
  smart_tvs: { tizen: true, webos: true, vidaa: true, titanos: true },
  tablets: { android: true, ios: true },
  phones: { android: true, ios: true },
  web: { osx: true, windows: true },
  stb: { android: true },
}

/**
 * Defaults that a product's own settings override. The empty lists need their types spelled out:
 * otherwise they would be inferred as lists that can't hold anything, and `PRODUCTS` couldn't put
 * an address or a country in them.
 */
const SETTINGS = {
  // Each new browser counts as a device, and the limit must not lock out people who try the demo.
  max_allowed_devices: 10_000,
  ip_access: [] as { ip_address: string }[],
  geolocks: { countries: [] as string[] },
  epg_retention: 7,
  wallet_enabled: true,
  devices: DEVICES,
}

/**
 * Lists only what differs from `SETTINGS`. For example, p7 lowers the device limit from 10,000 to
 * 5 and keeps the rest.
 */
const PRODUCTS: Record<string, { name: string; settings?: Partial<typeof SETTINGS> }> = {
  p1: { name: 'Basic' },
  p3: {
    name: 'On the go',
    settings: {
      devices: {
        ...DEVICES,
        mediaplayers: { androidtv: false, firetv: false, tvos: false },
        smart_tvs: { tizen: false, webos: false, vidaa: false, titanos: false },
      },
    },
  },
  p4: { name: 'Norway', settings: { geolocks: { countries: ['Norway'] } } },
  p5: { name: 'Office', settings: { ip_access: [{ ip_address: '198.51.100.20' }] } },
  p6: { name: 'Big screen', settings: { devices: { ...DEVICES, web: { osx: false, windows: false } } } },
  p7: { name: 'Household', settings: { max_allowed_devices: 5 } },
}

/**
 * Isn't part of `PRODUCTS`, so `productFile` returns undefined for p2 and `productName` returns an
 * empty string.
 */
export const SPORTS_PRODUCT = { _id: 'p2', name: 'Sports', items: { bundles: { channels: ['li2'] } } }

/**
 * An unknown id gives an empty string instead of an error.
 */
export const productName = (id: string) => PRODUCTS[id]?.name ?? ''

export function productFile(id: string, origin: string): ProductFile | undefined {
  // The id comes from the requested address. A plain lookup would also find inherited names such
  // as `constructor`, so only the object's own keys count.
  if (!Object.hasOwn(PRODUCTS, id)) return undefined
  const { name, settings } = PRODUCTS[id]!
  // The settings are merged one level deep: a product's `geolocks` or `devices` replaces the
  // default as a whole. Spreading the missing settings of p1 adds nothing, so it gets the plain
  // defaults. `origin` goes into each address, so that they lead back to the server that was
  // asked.
  return {
    name,
    bundles: BUNDLES,
    upsell_bundles: UPSELL_BUNDLES,
    services: { catchuptv: true, pausetv: true, recordings: { recordings: true, hours: 10 } },
    settings: { ...SETTINGS, ...settings },
    upsell: {
      image: `${origin}/resizer/eu/demo-main/slides/images/more-to-watch-background.jpg?w=1280`,
      url: `${origin}/store/upgrade`,
      title: [
        { language: 'English', title: 'Watch more with Plus' },
        { language: 'Deutsch', title: 'Mehr sehen mit Plus' },
      ],
      descriptions: [
        {
          language: 'English',
          description: 'This title is part of Velqora Plus, with all the finals and the latest films.',
        },
        {
          language: 'Deutsch',
          description: 'Dieser Titel gehört zu Velqora Plus, mit allen Finalspielen und den neuesten Filmen.',
        },
      ],
    },
    app_stores: { google_url: `${origin}/store/google`, apple_url: `${origin}/store/apple` },
    sec: {
      buydrm: {
        license_url_widevine: `${origin}/drm/widevine`,
        license_url_fairplay: `${origin}/drm/fairplay`,
        certificate_url_fairplay: `${origin}/drm/fairplay.cer`,
        custom_data: LICENCE_PROOF,
      },
      token: productTokenKeys,
    },
  }
}
