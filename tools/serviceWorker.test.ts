import { readFileSync } from 'node:fs'
import { runInNewContext } from 'node:vm'
import { expect, test } from 'vitest'

const SCOPE = 'https://host.test/phone/'
const source = readFileSync(new URL('serviceWorker.js', import.meta.url), 'utf8')

/** A browser's caches, and a server that has the files of one build. */
function browser() {
  const stores = new Map<string, Map<string, Response>>()
  let served: string[] = []
  const nameOf = (request: string | { url: string }) => (typeof request === 'string' ? request : request.url)
  const fetch = async (request: string | { url: string }) =>
    new Response(nameOf(request), { status: served.includes(nameOf(request)) ? 200 : 404 })
  const open = async (name: string) => {
    const store = stores.get(name) ?? new Map<string, Response>()
    stores.set(name, store)
    return {
      match: async (address: string) => store.get(address)?.clone(),
      put: async (address: string, response: Response) => void store.set(address, response),
      async addAll(requests: (string | { url: string })[]) {
        const answers = await Promise.all(requests.map(fetch))
        if (answers.some(({ ok }) => !ok)) throw new TypeError('Request failed')
        requests.forEach((request, place) => void store.set(nameOf(request), answers[place]!))
      },
    }
  }
  const caches = {
    open,
    has: async (name: string) => stores.has(name),
    keys: async () => [...stores.keys()],
    delete: async (name: string) => stores.delete(name),
    match: async (address: string) =>
      [...stores.values()]
        .find(store => store.has(address))
        ?.get(address)
        ?.clone(),
  }

  type Event = { request?: object; waitUntil?: (work: Promise<void>) => void; respondWith?: (answer: unknown) => void }
  /** Puts a build on the server, and gives the worker that it brings. */
  async function deploy(version: string, files: string[], isWhole = true) {
    served = [SCOPE, `${SCOPE}config.js`, ...(isWhole ? files : []).map(name => SCOPE + name)]
    const handlers = new Map<string, (event: Event) => void>()
    const text = source.replace('__FILES__', JSON.stringify(files)).replace('__VERSION__', JSON.stringify(version))
    runInNewContext(text, {
      ...{ caches, fetch, URL, setTimeout, registration: { scope: SCOPE } },
      ...{ skipWaiting: async () => {}, clients: { claim: async () => {} } },
      Request: class {
        constructor(readonly url: string) {}
      },
      addEventListener: (name: string, handler: (event: Event) => void) => handlers.set(name, handler),
    })
    const run = (name: string) =>
      new Promise<void>((resolve, reject) =>
        handlers.get(name)?.({ waitUntil: work => void work.then(resolve, reject) }),
      )
    await run('install')
    await run('activate')
    return async (name: string): Promise<number | undefined> => {
      const answers: unknown[] = []
      const request = { url: SCOPE + name, method: 'GET', mode: 'cors' }
      handlers.get('fetch')?.({ request, respondWith: answer => void answers.push(answer) })
      return ((await answers[0]) as Response | undefined)?.status
    }
  }
  return { deploy, keptFiles: () => [...stores.values()].flatMap(store => [...store.keys()]) }
}

test('an open page finds the code of its version after the next one, also past one that could not be kept', async () => {
  const { deploy, keptFiles } = browser()
  await deploy('1', ['assets/search-1.js'])
  await expect(deploy('2', ['assets/search-2.js'], false)).rejects.toThrow()
  const ask = await deploy('3', ['assets/search-3.js', 'assets/late-3.js'])
  expect(await Promise.all(['assets/search-1.js', 'assets/late-3.js', 'assets/gone.js'].map(ask))).toEqual([
    200, 200, 404,
  ])
  expect(await ask('version.json')).toBeUndefined()

  const next = await deploy('4', ['assets/search-4.js'])
  expect(await Promise.all(['assets/search-1.js', 'assets/search-3.js'].map(next))).toEqual([404, 200])
  expect(keptFiles().filter(name => name.includes('search-1'))).toEqual([])
})
