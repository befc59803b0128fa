import { readFileSync } from 'node:fs'
import { runInNewContext } from 'node:vm'
import { expect, test } from 'vitest'

const SCOPE = 'https://host.test/phone/'
const source = readFileSync(new URL('serviceWorker.js', import.meta.url), 'utf8')

type Asked = string | { url: string }
type Event = { request?: object; waitUntil?: (work: Promise<void>) => void; respondWith?: (answer: unknown) => void }
const nameOf = (asked: Asked) => (typeof asked === 'string' ? asked : asked.url)

/** A browser's caches, and a server that has the files of one build. */
function browser() {
  const stores = new Map<string, Map<string, Response>>()
  const server = { files: [] as string[], page: '', status: 200, isSilent: false }
  const device = { isFull: false, openPages: 0 }

  async function fetch(asked: Asked): Promise<Response> {
    const name = nameOf(asked)
    if (server.isSilent) throw new TypeError('Failed to fetch')
    if (server.status !== 200) return new Response('', { status: server.status })
    const isThere = name === SCOPE || server.files.includes(name.slice(SCOPE.length))
    return new Response(name === SCOPE ? server.page : name, { status: isThere ? 200 : 404 })
  }
  async function open(name: string) {
    const store = stores.get(name) ?? new Map<string, Response>()
    stores.set(name, store)
    const put = async (asked: Asked, answer: Response) => {
      if (device.isFull) throw new DOMException('No room', 'QuotaExceededError')
      store.set(nameOf(asked), answer)
    }
    return {
      match: async (asked: Asked) => store.get(nameOf(asked))?.clone(),
      put,
      async addAll(all: Asked[]) {
        const answers = await Promise.all(all.map(fetch))
        if (answers.some(({ ok }) => !ok)) throw new TypeError('Request failed')
        await Promise.all(all.map((asked, place) => put(asked, answers[place]!)))
      },
    }
  }
  const caches = {
    open,
    has: async (name: string) => stores.has(name),
    keys: async () => [...stores.keys()],
    delete: async (name: string) => stores.delete(name),
    match: async (asked: Asked) => [...stores.values()].flatMap(store => store.get(nameOf(asked)) ?? [])[0]?.clone(),
  }

  /** Puts a build on the server, and gives what a page hears from the worker that it brings: a status, or a page's text. */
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
      const answers: unknown[] = []
      const request = { url: SCOPE + name, method: 'GET', mode: name ? 'cors' : 'navigate' }
      handlers.get('fetch')?.({ request, respondWith: answer => void answers.push(answer) })
      const answer = (await answers[0]) as Response | undefined
      return name || !answer?.ok ? answer?.status : answer.text()
    }
  }
  const keptFiles = () => [...stores.values()].flatMap(store => [...store.keys()])
  return { deploy, server, device, keptFiles }
}

test('an open page finds the code of its version after the next one, also past one that could not be kept', async () => {
  const { deploy, keptFiles } = browser()
  await deploy('1')
  await expect(deploy('2', false)).rejects.toThrow()
  const ask = await deploy('3')
  expect(await Promise.all(['assets/search-1.js', 'assets/search-3.js', 'assets/gone.js'].map(ask))).toEqual([
    200, 200, 404,
  ])
  expect(await ask('version.json')).toBeUndefined()

  const next = await deploy('4')
  expect(await Promise.all(['assets/search-1.js', 'assets/search-3.js'].map(next))).toEqual([404, 200])
  expect(keptFiles().filter(name => name.includes('search-1'))).toEqual([])
})

test('after a rollback, the version before is the one to which it led', async () => {
  const { deploy } = browser()
  for (const version of ['1', '2', '1']) await deploy(version)
  const ask = await deploy('3')
  expect(await Promise.all(['assets/search-1.js', 'assets/search-2.js'].map(ask))).toEqual([200, 404])
})

test('while a page is open, nothing goes that it may run', async () => {
  const { deploy, device, keptFiles } = browser()
  device.openPages = 1
  for (const version of ['1', '2', '3']) await deploy(version)
  const ask = await deploy('4')
  expect(await ask('assets/search-1.js')).toBe(200)
  device.openPages = 0
  expect(await ask('')).toBe('4')
  await expect.poll(() => keptFiles().filter(name => name.includes('search')).length).toBe(2)
})

test('the application opens from the device when its server answers with no page, or not at all', async () => {
  const { deploy, server } = browser()
  const ask = await deploy('1')
  server.page = 'newer'
  expect(await ask('')).toBe('newer')
  for (server.status of [403, 404, 429, 503]) expect(await ask('')).toBe('1')
  server.isSilent = true
  expect(await ask('')).toBe('1')
})

test('the fonts that were needed stay over all versions', async () => {
  const { deploy, server } = browser()
  const first = await deploy('1')
  expect(await first('assets/lato.woff2')).toBe(200)
  for (const version of ['2', '3']) await deploy(version)
  const ask = await deploy('4')
  server.isSilent = true
  expect(await ask('assets/lato.woff2')).toBe(200)
})

test('a full device gets the new version from the network, and without one starts the last that it could keep', async () => {
  const { deploy, server, device } = browser()
  await deploy('1')
  device.isFull = true
  await deploy('2')
  const ask = await deploy('3')
  expect([await ask(''), await ask('assets/search-3.js'), await ask('config.js')]).toEqual(['3', 200, 200])
  server.isSilent = true
  expect([await ask(''), await ask('assets/search-1.js')]).toEqual(['1', 200])
})
