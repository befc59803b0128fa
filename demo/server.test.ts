/*
 * Tests the demo server through real HTTP requests. One server, started on a temporary folder with
 * a tiny build, is shared by nearly all tests, so a test that adds a rule has to remove it again.
 * Most requests go through `get` and `readJson`, which need the address that is only known once
 * the server listens.
 */
import { mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { request } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import sharp from 'sharp'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { createDemoServer, type DemoServer } from './server'

const TRANSLATIONS = '/storage/eu/demo-main/appbuilder/translations'

/**
 * Lies one level above the served `dist`, so that it can hold a file which must not be reachable.
 */
const folder = mkdtempSync(join(tmpdir(), 'operator-'))
const dist = join(folder, 'dist')
let operator: DemoServer
let address: string
let port: number

beforeAll(async () => {
  mkdirSync(join(dist, 'assets'), { recursive: true })
  writeFileSync(join(folder, 'secret.txt'), 'secret')
  writeFileSync(join(dist, 'index.html'), '<!doctype html>')
  writeFileSync(join(dist, '.hidden'), 'secret')
  // The length matters: the test of compression and ranges counts on 5000 bytes.
  writeFileSync(join(dist, 'assets/main-1a2b.js'), 'x'.repeat(5000))
  // The link's own path is inside the served folder, but its target is outside.
  symlinkSync(join(folder, 'secret.txt'), join(dist, 'link.txt'))
  // Port 0 lets the system choose a free one, so test runs do not collide.
  operator = createDemoServer({ dist })
  ;({ address, port } = await operator.listen(0))
})

afterAll(async () => {
  await operator.close()
  rmSync(folder, { recursive: true })
})

afterEach(() => {
  vi.restoreAllMocks()
})

const get = (path: string, headers: Record<string, string> = {}) => fetch(address + path, { headers })
const readJson = async (path: string) => (await get(path)).json()

// `fetch` would normalise the path.
const statusOfRawPath = (path: string) =>
  new Promise<number | undefined>((resolve, reject) => {
    // Sends the path exactly as written. The body is discarded with `resume`, as an unread
    // response would keep its connection busy.
    request({ port, path }, response => resolve(response.resume().statusCode))
      .on('error', reject)
      .end()
  })

// Covers plain and encoded dots, slashes and backslashes, a symbolic link, a hidden file, a folder
// and a null byte. The last two paths try to leave the folders of the translations and of the
// artwork.
test.each([
  '/../secret.txt',
  '/%2e%2e/secret.txt',
  '/assets/..%2f..%2fsecret.txt',
  '/web/..%5c..%5csecret.txt',
  '//../secret.txt',
  '/link.txt',
  '/.hidden',
  '/assets',
  '/index.html%00.js',
  `${TRANSLATIONS}/..%2fdevices.json`,
  '/content/art/..%2ffiles.svg',
])('a path outside the served folders is not found: %s', async path => {
  expect(await statusOfRawPath(path)).toBe(404)
})

test('the application is served as three builds', async () => {
  for (const [path, platform] of [
    ['/', 'androidtv'],
    ['/web/', 'web'],
    ['/phone/', 'android'],
  ]) {
    const page = await get(path!)
    expect(page.headers.get('cache-control')).toBe('no-store')
    expect(await page.text()).toBe('<!doctype html>')
    // The script runs as a function whose parameter is called `window`, so what it assigns ends up
    // in this object and can be inspected.
    const window: { PLATFORM?: string; addresses?: { contentCdn: string } } = {}
    new Function('window', await (await get(`${path}config.js`)).text())(window)
    expect(window.PLATFORM).toBe(platform)
    expect(window.addresses?.contentCdn).toBe(`${address}/content/`)
  }
  // `fetch` follows the redirect, so `url` is the final address. The query has to survive the
  // added slash.
  expect((await get('/web?packageid=a')).url).toBe(`${address}/web/?packageid=a`)
})

test('files can be requested compressed, in ranges, or with HEAD', async () => {
  // `fetch` asks for compression by itself and unpacks the body, hence the full 5000 characters
  // despite the gzip header.
  const whole = await get('/assets/main-1a2b.js')
  expect(whole.headers.get('content-encoding')).toBe('gzip')
  expect(whole.headers.get('cache-control')).toContain('immutable')
  expect(await whole.text()).toHaveLength(5000)

  // An open range runs to the last byte: 4990 to 4999 are ten bytes. Offset 5000 is the first one
  // past the end, hence 416 below.
  const part = await get('/assets/main-1a2b.js', { Range: 'bytes=4990-' })
  expect([part.status, part.headers.get('content-range')]).toEqual([206, 'bytes 4990-4999/5000'])
  expect(await part.text()).toHaveLength(10)
  expect((await get('/assets/main-1a2b.js', { Range: 'bytes=5000-' })).status).toBe(416)

  // Without compression the length in the header is that of the file itself.
  const head = await fetch(`${address}/assets/main-1a2b.js`, {
    method: 'HEAD',
    headers: { 'Accept-Encoding': 'identity' },
  })
  expect(head.headers.get('content-length')).toBe('5000')
  expect(await head.text()).toBe('')
})

test('the application finds its descriptor, translations, cart and location at its start', async () => {
  const domains = '/content/donotremove/kortam/domains'
  expect(await readJson(`${domains}/com.velqora.apps/app.json`)).toMatchObject({ client: 'Demo', deployment: 'Main' })
  expect((await get(`${domains}/com.velqora.apps/app.staging.json`)).status).toBe(200)
  expect((await get(`${domains}/com.unknown/app.json`)).status).toBe(404)
  expect(await readJson('/storage/eu/demo-main-one/carts/guest_cart.json')).toHaveProperty('customer')
  expect(await readJson('/content/ip.php')).toEqual({ ip: '203.0.113.7' })
  expect(await readJson('/content/location.php')).toMatchObject({ country: 'NL' })

  const english = Object.keys((await readJson(`${TRANSLATIONS}/English.json`)).language)
  const german = (await readJson(`${TRANSLATIONS}/Deutsch.json`)).language
  // Comparing with an empty list makes a failure name the missing keys. Additional German keys are
  // not noticed.
  expect(english.filter(key => !(key in german))).toEqual([])
})

test('the response for a missing file is plain text, with CORS headers', async () => {
  const missing = await get('/storage/eu/demo-main/movies/bundles/none_bundle_v3.json')
  expect([missing.status, missing.headers.get('content-type')]).toEqual([404, 'text/plain; charset=utf-8'])
  expect(missing.headers.get('access-control-allow-origin')).toBe('*')
  const preflight = await fetch(`${address}/api/v1/auth/login`, { method: 'OPTIONS' })
  expect(preflight.status).toBe(204)
  expect(preflight.headers.get('access-control-allow-headers')).toContain('Content-Type')
})

test('a rule changes responses until it is removed or used up', async () => {
  const path = '/content/ip.php'
  // Both rules match the path. The first request gets the replaced body, which uses up that rule's
  // single time, and the second gets the 503. Removing a used-up rule must not fail either.
  const removeStatusRule = operator.rule({ path, status: 503 })
  const removeBodyRule = operator.rule({ path: /ip\.php$/, body: { ip: '' }, times: 1 })
  expect(await readJson(path)).toEqual({ ip: '' })
  expect((await get(path)).status).toBe(503)
  removeStatusRule()
  removeBodyRule()

  const started = performance.now()
  // A rule with only a delay leaves the response as it is. The bound below is ten milliseconds
  // lower than the delay, as timers can fire slightly early.
  const removeDelayRule = operator.rule({ path, delay: 150 })
  expect(await readJson(path)).toEqual({ ip: '203.0.113.7' })
  expect(performance.now() - started).toBeGreaterThan(140)
  removeDelayRule()

  // The server never answers here, so only the timeout of the client ends the request.
  const removeHangRule = operator.rule({ path, hang: true })
  await expect(fetch(address + path, { signal: AbortSignal.timeout(100) })).rejects.toThrow(/timeout/)
  removeHangRule()
  expect((await get(path)).status).toBe(200)
})

test('query parameters are recorded for tests, but never logged', async () => {
  // Also keeps the output of the test run quiet; `afterEach` restores the console.
  const log = vi.spyOn(console, 'log').mockReturnValue()
  // A server of its own, since the list of requests is compared as a whole and must hold no
  // request of another test.
  const logging = createDemoServer({ log: true })
  await fetch(`${(await logging.listen(0)).address}/api/v1/search/get?token=hidden`)
  await logging.close()
  expect(logging.requests).toEqual([{ method: 'GET', path: '/api/v1/search/get', query: { token: 'hidden' } }])
  expect(log).toHaveBeenCalledOnce()
  expect(log.mock.calls.flat().join()).not.toContain('hidden')
})

test('the proxy only forwards requests to its own server', async () => {
  const getProxied = (target: string) => get(`/proxy/?url=${encodeURIComponent(target)}`)
  expect(await (await getProxied(`${address}/content/ip.php`)).json()).toEqual({ ip: '203.0.113.7' })
  // Another host, another port of the same machine, another protocol, text that is no URL, and the
  // proxy itself with one letter encoded.
  for (const target of [
    'http://example.org/',
    `http://localhost:${port + 1}/`,
    'file:///etc/passwd',
    'no address',
    `${address}/%70roxy/`,
  ]) {
    expect((await getProxied(target)).status).toBe(403)
  }
})

// Each row has the width and height to expect. One given side yields the other from the shape of
// the picture: a poster of 400 is 600 high. Without any, the height is 800. A width of 1e9 is cut
// to 3840, and the negative height is ignored, which leaves 2160. The logo takes its shape from
// its own file.
test.each([
  ['eu/demo-main/movies/images/harbour-poster.jpg?storage=object&w=300&h=170&format=webp', 300, 170],
  ['eu/demo-main/movies/images/harbour-poster.jpg?w=400', 400, 600],
  ['eu/demo-main/movies/images/harbour-widescreen.jpg?h=180&blur=true', 320, 180],
  ['eu/demo-main/actors/images/ann-bo.jpg', 800, 800],
  ['eu/demo-main/movies/images/x.jpg?w=1e9&h=-5', 3840, 2160],
  ['?img=https%3A%2F%2Fexample.org%2Fpictures%2Fharbour-square.png&w=64&h=64', 64, 64],
  ['?img={address}%2Fcontent%2Fart%2Flogo.svg&w=215', 215, 50],
])('an image has the requested size: %s', async (path, width, height) => {
  // The table is evaluated before the server listens, so its address can only be filled in here.
  const target = path.replace('{address}', encodeURIComponent(address))
  const image = await get(target.startsWith('?') ? `/resizer${target}` : `/resizer/${target}`)
  // Measures the bytes received, not what the headers claim.
  const { format, ...size } = await sharp(Buffer.from(await image.arrayBuffer())).metadata()
  expect(size).toMatchObject({ width, height })
  const isLettering = path.includes('logo')
  expect(format).toBe(isLettering ? 'svg' : 'webp')
  expect(image.headers.get('content-type')).toContain(isLettering ? 'image/svg+xml' : 'image/webp')
})

test('a stored image is only found in the folder of its type', async () => {
  // The second name lacks the "images" folder that the resizer demands of stored pictures.
  const statusOf = async (name: string) => (await get(`/resizer/eu/demo-main/${name}`)).status
  expect(await Promise.all(['movies/images/harbour-poster.jpg', 'harbour-poster.jpg'].map(statusOf))).toEqual([
    200, 404,
  ])
})

test('a poster that is requested by its width alone has no lettering', async () => {
  const lengthOf = async (size: string) =>
    (await (await get(`/resizer/eu/demo-main/movies/images/harbour-poster.jpg?${size}`)).arrayBuffer()).byteLength
  // Both pictures measure 400 by 600, so the missing title accounts for the smaller file. With
  // both sides given the title is drawn, because 600 stays below 612, which is 1.53 times the
  // width and the limit for key art.
  expect(await lengthOf('w=400')).toBeLessThan(await lengthOf('w=400&h=600'))
})

test('a request body that is too large is refused', async () => {
  const { status } = await fetch(`${address}/api/v1/auth/login`, { method: 'POST', body: 'x'.repeat(6_000_000) })
  expect(status).toBe(413)
})

test('only the beginning of a very long image name is drawn', async () => {
  const getImage = async (words: number) =>
    (await get(`/resizer/movies/images/${'word-'.repeat(words)}poster.jpg`)).text()
  // Forty words already make a title of 199 characters, and both are cut to the same first 100, so
  // the drawings have to be identical.
  expect(await getImage(2500)).toBe(await getImage(40))
})
