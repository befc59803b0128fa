// Runs beside the pages of a phone, a tablet or a browser, and keeps the application's own files for a start without a
// connection. It never answers for the service. The build puts in which files there are.
// @ts-nocheck A worker has other globals than a page.
const FILES = __FILES__
/** Builds that share an origin each have a folder of it, and caches of their own. */
const OWN = `code:${new URL(registration.scope).pathname}:`
const CACHE = OWN + __VERSION__
/** Pages that are still open may need code of the version before. */
const KEPT_VERSIONS = 2
/** After this time a network that doesn't answer counts as none. */
const PATIENCE_MS = 4000

const addressOf = name => new URL(name, registration.scope).href
const PAGE = addressOf('./')
const CONFIG = addressOf('config.js')
const code = new Set(FILES.map(addressOf))

async function install() {
  const isNew = !(await caches.has(CACHE))
  try {
    const cache = await caches.open(CACHE)
    await cache.addAll([...code, ...[PAGE, CONFIG].map(address => new Request(address, { cache: 'reload' }))])
  } catch (error) {
    // An empty cache would count as a version, and push out the one that open pages need.
    if (isNew) await caches.delete(CACHE)
    throw error
  }
  await skipWaiting()
}

async function activate() {
  const versions = (await caches.keys()).filter(name => name.startsWith(OWN))
  const old = versions.filter(name => name !== CACHE).slice(0, 1 - KEPT_VERSIONS)
  await Promise.all(old.map(name => caches.delete(name)))
  await clients.claim()
}

const keptCopy = async address => (await caches.open(CACHE)).match(address)

/** On a device without room for it, the answer serves this once. */
const keep = async (address, response) => {
  const copy = response.clone()
  await caches
    .open(CACHE)
    .then(cache => cache.put(address, copy))
    .catch(() => {})
}

/** The page is only kept together with its code: a newer one may need other files. */
async function networkFirst(request, address) {
  const kept = await keptCopy(address)
  const answer = fetch(request).then(async response => {
    if (response.ok && address === CONFIG) await keep(address, response)
    return response.status < 500 || !kept ? response : kept
  })
  if (!kept) return answer
  const impatience = new Promise(resolve => setTimeout(resolve, PATIENCE_MS, kept))
  return Promise.race([answer, impatience]).catch(() => kept)
}

/** An open page of the version before asks for files that only its own cache still has. */
async function cacheFirst(request, isKept) {
  const kept = await caches.match(request.url)
  if (kept) return kept
  const response = await fetch(request)
  if (response.ok && isKept) await keep(request.url, response)
  return response
}

function answerTo(request) {
  const address = request.url.split(/[?#]/)[0]
  if (request.method !== 'GET') return undefined
  if (request.mode === 'navigate' && (address === PAGE || address === addressOf('index.html')))
    return networkFirst(request, PAGE)
  if (address === CONFIG) return networkFirst(request, CONFIG)
  // Of the many fonts, only those that a text has needed are kept.
  const isAsset = address.startsWith(addressOf('assets/'))
  const isKept = code.has(address) || (isAsset && address.endsWith('.woff2'))
  return isKept || isAsset ? cacheFirst(request, isKept) : undefined
}

addEventListener('install', event => event.waitUntil(install()))
addEventListener('activate', event => event.waitUntil(activate()))
addEventListener('fetch', event => {
  const answer = answerTo(event.request)
  if (answer) event.respondWith(answer)
})
