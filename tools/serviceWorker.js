// The service worker, which caches the application's own files for a start without a connection. The build inserts the
// list of files.
// @ts-nocheck A worker has other globals than a page.
const FILES = __FILES__
/** Builds that share an origin are in different folders, and each has its own caches. */
const FOLDER = new URL(registration.scope).pathname
const CACHE_PREFIX = `code:${FOLDER}:`
const CACHE = CACHE_PREFIX + __VERSION__
/** The cache of the fonts that texts have needed. Later versions continue to use it. */
const FONTS = `fonts:${FOLDER}`
/** After this time without a response, the cached file is used. */
const NETWORK_TIMEOUT_MS = 4000

const addressOf = name => new URL(name, registration.scope).href
const PAGE = addressOf('./')
const CONFIG = addressOf('config.js')

/** The names of this build's caches, by time of installation. */
const versions = async () => (await caches.keys()).filter(name => name.startsWith(CACHE_PREFIX))

async function install() {
  const isCurrent = (await versions()).pop() === CACHE
  // The cache is deleted and created again, so that after a rollback this version counts as the newest.
  if (!isCurrent) await caches.delete(CACHE)
  try {
    const cache = await caches.open(CACHE)
    const pageRequests = [PAGE, CONFIG].map(address => new Request(address, { cache: 'reload' }))
    await cache.addAll([...FILES.map(addressOf), ...pageRequests])
  } catch (error) {
    // An empty cache would count as a version, and replace the one that open pages need.
    if (!isCurrent) await caches.delete(CACHE)
    // A device without free storage loads the new version from the network.
    if (error.name !== 'QuotaExceededError') throw error
  }
  await skipWaiting()
}

/**
 * Open pages may need any version, so nothing is deleted while there are some. The previous version always stays, in
 * case there was no storage for this one.
 */
async function dropOldVersions() {
  const pages = await clients.matchAll({ type: 'window', includeUncontrolled: true })
  if (pages.length > 0) return
  const otherVersions = (await versions()).filter(name => name !== CACHE)
  await Promise.all(otherVersions.slice(0, -1).map(name => caches.delete(name)))
}

async function activate() {
  await dropOldVersions()
  await clients.claim()
}

/** Without free storage, the response is still used, but not cached. */
const putIfPossible = (cache, address, response) => cache.put(address, response.clone()).catch(() => {})

/**
 * If the network fails or responds with an error, returns a cached copy of any version. On a slow network, the copy has
 * to be of this version.
 */
async function networkFirst(request, address) {
  const cache = (await caches.has(CACHE)) && (await caches.open(CACHE))
  const cached = cache && (await cache.match(address))
  const fallback = async () => cached || caches.match(address)
  const networkResponse = fetch(request).then(
    async response => {
      // A gateway, such as that of a hotel's network, may respond with a page of its own. That is only certain for
      // config.js, because the application's page is HTML too.
      const isGatewayPage = address === CONFIG && /html/.test(response.headers.get('Content-Type'))
      if (response.status >= 400 || isGatewayPage) return (await fallback()) ?? response
      // The page itself isn't updated in the cache, because a newer one may need other files.
      if (response.ok && cached && address === CONFIG) await putIfPossible(cache, address, response)
      return response
    },
    async error => (await fallback()) ?? Promise.reject(error),
  )
  return cached
    ? Promise.race([networkResponse, new Promise(resolve => setTimeout(resolve, NETWORK_TIMEOUT_MS, cached))])
    : networkResponse
}

/** Searches the caches of all versions, because an open page may need files of an older one. */
const cacheFirst = async request => (await caches.match(request.url)) ?? fetch(request)

async function fontResponse(request) {
  const fonts = await caches.open(FONTS)
  const cached = await fonts.match(request.url)
  if (cached) return cached
  const response = await cacheFirst(request)
  if (response.ok) await putIfPossible(fonts, request.url, response)
  return response
}

function respondTo(request) {
  const address = request.url.split(/[?#]/)[0]
  if (request.method !== 'GET') return undefined
  if (request.mode === 'navigate' && (address === PAGE || address === addressOf('index.html'))) {
    dropOldVersions().catch(() => {})
    return networkFirst(request, PAGE)
  }
  if (address === CONFIG) return networkFirst(request, CONFIG)
  if (!address.startsWith(addressOf('assets/'))) return undefined
  return address.endsWith('.woff2') ? fontResponse(request) : cacheFirst(request)
}

addEventListener('install', event => event.waitUntil(install()))
addEventListener('activate', event => event.waitUntil(activate()))
addEventListener('fetch', event => {
  const response = respondTo(event.request)
  if (response) event.respondWith(response)
})
