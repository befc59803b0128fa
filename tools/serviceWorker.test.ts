import { readFileSync } from 'node:fs'
import { runInNewContext } from 'node:vm'
import { expect, test } from 'vitest'

const SCOPE = 'https://host.test/phone/'
const source = readFileSync(new URL('serviceWorker.js', import.meta.url), 'utf8')

type RequestOrUrl = string | { url: string }
type Event = { request?: object; waitUntil?: (work: Promise<void>) => void; respondWith?: (answer: unknown) => void }
const urlOf = (request: RequestOrUrl) => (typeof request === 'string' ? request : request.url)

/** Simulates the caches of a browser, and a server that has the files of one build. */
function browser() {
  const stores = new Map<string, Map<string, Response>>()
  const server = { files: [] as string[], page: '', status: 200, headers: {}, isSilent: false }
  const device = { isFull: false, openPages: 0 }

  async function fetch(request: RequestOrUrl): Promise<Response> {
    const name = urlOf(request)
    if (server.isSilent) throw new TypeError('Failed to fetch')
    if (server.status !== 200) return new Response('', { status: server.status, headers: server.headers })
    const exists = name === SCOPE || server.files.includes(name.slice(SCOPE.length))
    return new Response(name === SCOPE ? server.page : name, { status: exists ? 200 : 404 })
  }
  async function open(name: string) {
    const store = stores.get(name) ?? new Map<string, Response>()
    stores.set(name, store)
    const put = async (request: RequestOrUrl, response: Response) => {
      if (device.isFull) throw new DOMException('No room', 'QuotaExceededError')
      store.set(urlOf(request), response)
    }
    return {
      match: async (request: RequestOrUrl) => store.get(urlOf(request))?.clone(),
      put,
      async addAll(all: RequestOrUrl[]) {
        const responses = await Promise.all(all.map(fetch))
        if (responses.some(({ ok }) => !ok)) throw new TypeError('Request failed')
        await Promise.all(all.map((request, index) => put(request, responses[index]!)))
      },
    }
  }
  const caches = {
    open,
    has: async (name: string) => stores.has(name),
    keys: async () => [...stores.keys()],
    delete: async (name: string) => stores.delete(name),
    match: async (request: RequestOrUrl) =>
      [...stores.values()].flatMap(store => store.get(urlOf(request)) ?? [])[0]?.clone(),
  }

  /**
   * Deploys a build and starts its service worker. Returns a function that requests a file and returns the status, or
   * the text of the page.
   */
  async function deploy(version: string, isWhole = true) {
    const files = [`assets/search-${version}.js`]
    Object.assign(server, { files: ['config.js', 'assets/lato.woff2', ...(isWhole ? files : [])], page: version })
    const handlers = new Map<string, (event: Event) => void>()
    const text = source.replace('__FILES__', JSON.stringify(files)).replace('__VERSION__', JSON.stringify(version))
    runInNewContext(text, {
      ...{ caches, fetch, URL, setTimeout, registration: { scope: SCOPE }, skipWaiting: async () => {} },
      clients: { claim: async () => {}, matchAll: async () => Array(device.openPages) },
      Request: class {
        constructor(readonly url: string) {}
      },
      addEventListener: (name: string, handler: (event: Event) => void) => handlers.set(name, handler),
    })
    for (const name of ['install', 'activate'])
      await new Promise<void>((resolve, reject) =>
        handlers.get(name)?.({ waitUntil: work => void work.then(resolve, reject) }),
      )
    return async (name: string): Promise<number | string | undefined> => {
      const responses: unknown[] = []
      const request = { url: SCOPE + name, method: 'GET', mode: name ? 'cors' : 'navigate' }
      handlers.get('fetch')?.({ request, respondWith: response => void responses.push(response) })
      const response = (await responses[0]) as Response | undefined
      return name || !response?.ok ? response?.status : response.text()
    }
  }
  const cachedFiles = () => [...stores.values()].flatMap(store => [...store.keys()])
  return { deploy, server, device, cachedFiles }
}

test("an open page finds the files of its version after an update, even if a version in between couldn't be installed", async () => {
  const { deploy, cachedFiles } = browser()
  await deploy('1')
  await expect(deploy('2', false)).rejects.toThrow()
  const request = await deploy('3')
  expect(await Promise.all(['assets/search-1.js', 'assets/search-3.js', 'assets/gone.js'].map(request))).toEqual([
    200, 200, 404,
  ])
  expect(await request('version.json')).toBeUndefined()

  const next = await deploy('4')
  expect(await Promise.all(['assets/search-1.js', 'assets/search-3.js'].map(next))).toEqual([404, 200])
  expect(cachedFiles().filter(name => name.includes('search-1'))).toEqual([])
})

test('after a rollback, the version that was restored counts as the previous one', async () => {
  const { deploy } = browser()
  for (const version of ['1', '2', '1']) await deploy(version)
  const request = await deploy('3')
  expect(await Promise.all(['assets/search-1.js', 'assets/search-2.js'].map(request))).toEqual([200, 404])
})

test('no version is deleted while a page is open', async () => {
  const { deploy, device, cachedFiles } = browser()
  device.openPages = 1
  for (const version of ['1', '2', '3']) await deploy(version)
  const request = await deploy('4')
  expect(await request('assets/search-1.js')).toBe(200)
  device.openPages = 0
  expect(await request('')).toBe('4')
  await expect.poll(() => cachedFiles().filter(name => name.includes('search')).length).toBe(2)
})

test('the cached page opens if the server responds with an error or not at all', async () => {
  const { deploy, server } = browser()
  const request = await deploy('1')
  server.page = 'newer'
  expect(await request('')).toBe('newer')
  for (server.status of [403, 404, 429, 503]) expect(await request('')).toBe('1')
  server.isSilent = true
  expect(await request('')).toBe('1')
})

test("the page of a gateway isn't taken for the configuration", async () => {
  const { deploy, server } = browser()
  const request = await deploy('1')
  Object.assign(server, { status: 203, headers: { 'Content-Type': 'text/html' } })
  expect(await request('config.js')).toBe(200)
})

test('fonts that were needed stay cached in all later versions', async () => {
  const { deploy, server } = browser()
  const first = await deploy('1')
  expect(await first('assets/lato.woff2')).toBe(200)
  for (const version of ['2', '3']) await deploy(version)
  const request = await deploy('4')
  server.isSilent = true
  expect(await request('assets/lato.woff2')).toBe(200)
})

test('a device without free storage loads a new version from the network, and opens the last cached one offline', async () => {
  const { deploy, server, device } = browser()
  await deploy('1')
  device.isFull = true
  await deploy('2')
  const request = await deploy('3')
  expect([await request(''), await request('assets/search-3.js'), await request('config.js')]).toEqual(['3', 200, 200])
  server.isSilent = true
  expect([await request(''), await request('assets/search-1.js')]).toEqual(['1', 200])
})
