// Files that the application requests before the sign-in.

import { descriptorOf } from './descriptor'
import { ART_FOLDER, DATA_FOLDER, readFileInFolder } from './files'
import type { DemoResponse, DemoRoute } from './http'
import { json, mimeTypeOf } from './http'
import { VIEWER_IP } from './media/signedStreams'

const noCache = { 'Cache-Control': 'no-cache' }

async function dataFile(path: string): Promise<DemoResponse | undefined> {
  const body = await readFileInFolder(DATA_FOLDER, path)
  return body && { type: mimeTypeOf(path), headers: noCache, body }
}

export const startRoutes: DemoRoute[] = [
  {
    path: /^\/content\/donotremove\/kortam\/domains\/([^/]+)\/app(?:\.staging)?\.json$/,
    respond: async ({ origin }, packageId = '') => {
      const descriptor = await descriptorOf(packageId, origin)
      return descriptor ? { ...json(descriptor), headers: noCache } : undefined
    },
  },
  {
    path: /^\/storage\/eu\/demo-main\/appbuilder\/translations\/([^/]+\.json)$/,
    respond: (_, file) => dataFile(`translations/${file}`),
  },
  {
    path: /^\/storage\/eu\/demo-main-[^/]+\/carts\/([^/]+_cart\.json)$/,
    respond: (_, file) => dataFile(`carts/${file}`),
  },
  {
    path: /^\/content\/nl-ams-1\/donotremove\/kortam\/devices\/devices\.json$/,
    respond: () => dataFile('devices.json'),
  },
  {
    path: /^\/storage\/eu\/demo-main\/Demo\/Main\/messages\/0_ota\.json$/,
    respond: () => ({
      ...json({ title: 'A new Velqora is here', sub: 'Updating takes a moment, and you’ll stay signed in' }),
      headers: noCache,
    }),
  },
  {
    path: /^\/content\/ip\.php$/,
    respond: () => ({ ...json({ ip: VIEWER_IP }), headers: { 'Cache-Control': 'no-store' } }),
  },
  {
    path: /^\/content\/location\.php$/,
    respond: () => ({
      ...json({ country: 'NL', city: 'AMSTERDAM', latitude: '52.3740', longitude: '4.8897' }),
      headers: { 'Cache-Control': 'no-store' },
    }),
  },
  {
    // The application requests PNG files, but gets SVG drawings.
    path: /^\/content\/donotremove\/kortam\/onboardings\/app\/(\w+)\.png$/,
    respond: async (_, name = '') => {
      const body = await readFileInFolder(ART_FOLDER, `onboarding/${name.replace(/2$/, '')}.svg`)
      return body && { type: mimeTypeOf('.svg'), headers: { 'Cache-Control': 'public, max-age=3600' }, body }
    },
  },
  {
    path: /^\/content\/art\/([^/]+\.svg)$/,
    respond: async (_, file = '') => {
      const body = await readFileInFolder(ART_FOLDER, file)
      return body && { type: mimeTypeOf(file), headers: { 'Cache-Control': 'public, max-age=3600' }, body }
    },
  },
]
