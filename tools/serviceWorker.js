// Runs beside the pages of a phone, a tablet or a browser, and keeps the application's own files for a start without a
// connection. It never answers for the service. The build puts in which files there are.
// @ts-nocheck A worker has other globals than a page.
const FILES = __FILES__
/** Builds that share an origin each have a folder of it, and caches of their own. */
const FOLDER = new URL(registration.scope).pathname
const OWN = `code:${FOLDER}:`
const CACHE = OWN + __VERSION__
/** Of the many fonts, those that a text has needed. The next versions need them too. */
const FONTS = `fonts:${FOLDER}`
/** After this time a network that doesn't answer counts as none. */
const NETWORK_TIMEOUT_MS = 4000

const addressOf = name => new URL(name, registration.scope).href
const PAGE = addressOf('./')
const CONFIG = addressOf('config.js')

/** The one that was installed last stands last. */
const versions = async () => (await caches.keys()).filter(name => name.startsWith(OWN))

async function install() {
  const isRunning = (await versions()).pop() === CACHE
  // After a rollback it is the newest again.
  if (!isRunning) await caches.delete(CACHE)
  try {
    const cache = await caches.open(CACHE)
    const own = [PAGE, CONFIG].map(address => new Request(address, { cache: 'reload' }))
    await cache.addAll([...FILES.map(addressOf), ...own])
  } catch (error) {
    // An empty cache would count as a version, and push out the one that open pages need.
    if (!isRunning) await caches.delete(CACHE)
    // A full device gets the new version from the network.
    if (error.name !== 'QuotaExceededError') throw error
  }
  await skipWaiting()
}

/** An open page may run any of them. The one before stays: it stands in where there was no room for this one. */
async function dropOldVersions() {
  const pages = await clients.matchAll({ type: 'window', includeUncontrolled: true })
  if (pages.length > 0) return
  const others = (await versions()).filter(name => name !== CACHE)
  await Promise.all(others.slice(0, -1).map(name => caches.delete(name)))
}

async function activate() {
  await dropOldVersions()
  await clients.claim()
}

/** On a device without room for it, the answer serves this once. */
const keep = (cache, address, response) => cache.put(address, response.clone()).catch(() => {})

/**
 * The page is only kept together with its code: a newer one may need other files. A copy stands in for a network that is
 * slow, and for an answer that is no page; one of another version only for the latter.
 */
async function networkFirst(request, address) {
  const cache = (await caches.has(CACHE)) && (await caches.open(CACHE))
  const own = cache && (await cache.match(address))
  const instead = async () => own || caches.match(address)
  const answer = fetch(request).then(
    async response => {
      if (response.status >= 400) return (await instead()) ?? response
      if (response.ok && own && address === CONFIG) await keep(cache, address, response)
      return response
    },
    async error => (await instead()) ?? Promise.reject(error),
  )
  return own ? Promise.race([answer, new Promise(resolve => setTimeout(resolve, NETWORK_TIMEOUT_MS, own))]) : answer
}

/** An open page of another version asks for files that only its own cache still has. */
const cacheFirst = async request => (await caches.match(request.url)) ?? fetch(request)

async function fontFor(request) {
  const fonts = await caches.open(FONTS)
  const kept = await fonts.match(request.url)
  if (kept) return kept
  const response = await cacheFirst(request)
  if (response.ok) await keep(fonts, request.url, response)
  return response
}

function answerTo(request) {
  const address = request.url.split(/[?#]/)[0]
  if (request.method !== 'GET') return undefined
  if (request.mode === 'navigate' && (address === PAGE || address === addressOf('index.html'))) {
    dropOldVersions().catch(() => {})
    return networkFirst(request, PAGE)
  }
  if (address === CONFIG) return networkFirst(request, CONFIG)
  if (!address.startsWith(addressOf('assets/'))) return undefined
  return address.endsWith('.woff2') ? fontFor(request) : cacheFirst(request)
}

addEventListener('install', event => event.waitUntil(install()))
addEventListener('activate', event => event.waitUntil(activate()))
addEventListener('fetch', event => {
  const answer = answerTo(event.request)
  if (answer) event.respondWith(answer)
})
