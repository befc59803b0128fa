// The built application: one folder, served as three builds that differ by their config.js alone.

import { readFileInFolder } from './files'
import type { DemoRequest, DemoResponse } from './http'
import { mimeTypeOf, textResponse } from './http'
import { DEMO_REPORT_KEY } from './reportRoutes'

const BUILDS = [
  { folder: '/web/', platform: 'web' },
  { folder: '/phone/', platform: 'android' },
  { folder: '/', platform: 'androidtv' },
]

// The demo's provider of identities leads back to one address, whatever build has called it.
const NOTE_BUILD = String.raw`window.sessionStorage?.setItem(
  'demo-build',
  window.location.pathname + (/[?&]packageid=[\w.-]+/.exec(window.location.search)?.[0] ?? '').replace('&', '?'),
)
`

function configScript(origin: string, platform: string): string {
  const endpoints = {
    appApi: `${origin}/api/v1`,
    authApi: `${origin}/api/v1`,
    reportingApi: `${origin}/api/v1`,
    proxy: `${origin}/proxy/`,
    resizerBase: `${origin}/resizer`,
  }
  const addresses = {
    production: endpoints,
    staging: endpoints,
    contentCdn: `${origin}/content/`,
    storageCdn: `${origin}/storage`,
    cartBucket: `${origin}/storage/{region}/{bucket}/`,
    profileBucket: `${origin}/storage/{region}/{bucket}/`,
    profileImages: 'https://profile-images.',
    adServer: `${origin}/ads`,
    pixel: `${origin}/pixel`,
    licences: `${origin}/drm`,
    store: `${origin}/store`,
    speedTest: `${origin}/content/speedtest.bin`,
  }
  return `window.PLATFORM = ${JSON.stringify(platform)}
window.WidevineKeySystem = 'org.w3.clearkey'
window.updates = true
window.crashReports = { address: '${origin}/api/v1/crashes', key: '${DEMO_REPORT_KEY}', webKey: '${DEMO_REPORT_KEY}' }
window.bugReports = { address: '${origin}/api/v1/bugs', key: '${DEMO_REPORT_KEY}' }
window.PlaceholderMobile = '0031655500100'
// The tabs of this browser are the devices of one home: a television asks a phone for its account.
window.localNetwork = 'tabs'
window.addresses = ${JSON.stringify(addresses, null, 2)}
${NOTE_BUILD}`
}

// Without a folder of built files only config.js is answered: the rest is the development server's.
export async function applicationFile(call: DemoRequest, dist: string | undefined): Promise<DemoResponse | undefined> {
  if (call.path === '/web' || call.path === '/phone') {
    const query = call.query.size ? `?${call.query}` : ''
    return { ...textResponse(302, ''), headers: { Location: `${call.path}/${query}` } }
  }
  const build = BUILDS.find(({ folder }) => call.path.startsWith(folder))
  if (!build) return undefined
  const asked = call.path.slice(build.folder.length) || 'index'
  const path = /\.\w+$/.test(asked) ? asked : `${asked}.html`
  if (path === 'config.js') {
    const body = configScript(call.origin, build.platform)
    return { type: mimeTypeOf(path), headers: { 'Cache-Control': 'no-store' }, body }
  }
  if (!dist) return undefined
  const body = await readFileInFolder(dist, path)
  if (!body) return undefined
  // Names under assets/ carry a hash of their content.
  const caching = path.startsWith('assets/') ? 'public, max-age=31536000, immutable' : 'no-store'
  return { type: mimeTypeOf(path), headers: { 'Cache-Control': caching }, body }
}
