// Serves the built application. Its three builds share all files except config.js.

import { readFileInFolder } from './files'
import type { DemoRequest, DemoResponse } from './http'
import { mimeTypeOf, textResponse } from './http'
import { DEMO_REPORT_KEY } from './reportRoutes'

/**
 * The first folder that matches wins. Every path starts with a slash, so the last entry has to
 * stay last, or it would take the requests of the other two.
 */
const BUILDS = [
  { folder: '/web/', platform: 'web' },
  { folder: '/phone/', platform: 'android' },
  { folder: '/', platform: 'androidtv' },
]

// For all builds, the identity provider returns to one URL. That redirects to the path that is stored here.
const STORE_BUILD_PATH = String.raw`window.sessionStorage?.setItem(
  'demo-build',
  window.location.pathname + (/[?&]packageid=[\w.-]+/.exec(window.location.search)?.[0] ?? '').replace('&', '?'),
)
`

/**
 * The result differs between builds only in `platform`.
 */
function configScript(origin: string, platform: string): string {
  const endpoints = {
    appApi: `${origin}/api/v1`,
    authApi: `${origin}/api/v1`,
    reportingApi: `${origin}/api/v1`,
    proxy: `${origin}/proxy/`,
    resizerBase: `${origin}/resizer`,
  }
  // The braces around region and bucket have no dollar sign, so they stay in the text as
  // placeholders.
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
  // `JSON.stringify` turns the values into valid JavaScript literals. The last part stores the
  // path of the current build: /phone/?a=1&packageid=x becomes /phone/?packageid=x.
  return `window.PLATFORM = ${JSON.stringify(platform)}
window.AppPackageID = 'com.velqora.apps'
window.WidevineKeySystem = 'org.w3.clearkey'
window.updates = true
window.crashReports = { address: '${origin}/api/v1/crashes', key: '${DEMO_REPORT_KEY}', webKey: '${DEMO_REPORT_KEY}' }
window.bugReports = { address: '${origin}/api/v1/bugs', key: '${DEMO_REPORT_KEY}' }
window.PlaceholderMobile = '0031655500100'
// The tabs of this browser act as devices in one home network, so a television can get its account from a phone.
window.localNetwork = 'tabs'
window.addresses = ${JSON.stringify(addresses, null, 2)}
${STORE_BUILD_PATH}`
}

// Without `dist`, the application's files come from the development server, except config.js.
export async function applicationFile(
  request: DemoRequest,
  dist: string | undefined,
): Promise<DemoResponse | undefined> {
  // Without the slash at the end, the path would match only the last build, which would look for
  // web.html, and relative addresses in the page would start from the root. The redirect keeps the
  // query.
  if (request.path === '/web' || request.path === '/phone') {
    const query = request.query.size ? `?${request.query}` : ''
    return { ...textResponse(302, ''), headers: { Location: `${request.path}/${query}` } }
  }
  const build = BUILDS.find(({ folder }) => request.path.startsWith(folder))
  if (!build) return undefined
  // An empty rest means the start page, and a name without an extension is a page: /phone/ gives
  // index.html, and /web/assets/a.js gives assets/a.js.
  const requestedFile = request.path.slice(build.folder.length) || 'index'
  const path = /\.\w+$/.test(requestedFile) ? requestedFile : `${requestedFile}.html`
  // Comes before the check of `dist`, because this file is generated in both cases. It depends on
  // the origin and the build, so it must not be stored.
  if (path === 'config.js') {
    const body = configScript(request.origin, build.platform)
    return { type: mimeTypeOf(path), headers: { 'Cache-Control': 'no-store' }, body }
  }
  if (!dist) return undefined
  const body = await readFileInFolder(dist, path)
  if (!body) return undefined
  // Names under assets/ carry a hash of their content.
  const caching = path.startsWith('assets/') ? 'public, max-age=31536000, immutable' : 'no-store'
  // Files with a hash may be kept for a year, since changed content gets a new name. Pages keep
  // their names, so they are fetched each time and lead to the current assets.
  return { type: mimeTypeOf(path), headers: { 'Cache-Control': caching }, body }
}
