import { resolveObjectURL } from 'node:buffer'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { offlineFiles } from '../../base/host/offline/offlineFiles'
import { fetchFile, saveLargeFile } from './fetchFile'

const storedFiles = vi.hoisted(() => new Map<string, Blob>())
vi.mock('idb-keyval', () => ({
  createStore: () => () => {},
  entries: async () => [...storedFiles],
  get: async (name: string) => storedFiles.get(name),
  set: async (name: string, file: Blob) => void storedFiles.set(name, file),
  delMany: async (names: string[]) => names.forEach(name => void storedFiles.delete(name)),
}))
vi.mock('../../base/host/stored/space', () => ({ storageSpace: async () => ({ used: 0, free: 50_000_000 }) }))

const MEGABYTE = 1_000_000
const { signal } = new AbortController()
const saveFilm = (onProgress = (_: number) => {}) =>
  saveLargeFile('media:film', 'https://cdn.test/a.mp4', signal, onProgress)

/** With `breaksAt`, the connection breaks after so many megabytes. */
function film(megabytes: number, breaksAt = megabytes): Response {
  let sent = 0
  const body = new ReadableStream({
    pull(stream) {
      if (sent === breaksAt) return sent === megabytes ? stream.close() : stream.error(new TypeError('network error'))
      stream.enqueue(new Uint8Array(MEGABYTE).fill(sent++))
    },
  })
  return new Response(body, {
    headers: { 'Content-Length': String(megabytes * MEGABYTE), 'Content-Type': 'video/mp4' },
  })
}

beforeEach(() => storedFiles.clear())
afterEach(() => vi.unstubAllGlobals())

test('a film is stored in chunks, and can be read as a whole', async () => {
  vi.stubGlobal('fetch', async () => film(20))
  const progress: number[] = []
  const names = await saveFilm(fraction => progress.push(fraction))
  expect([names, Math.max(...[...storedFiles.values()].map(({ size }) => size))]).toEqual([
    [...storedFiles.keys()],
    8 * MEGABYTE,
  ])
  expect(progress.at(-1)).toBe(1)
  const storedFilm = resolveObjectURL(offlineFiles.addressOf('media:film')!)!
  expect([storedFilm.size, storedFilm.type]).toEqual([20 * MEGABYTE, 'video/mp4'])
  const bytes = new Uint8Array(await storedFilm.arrayBuffer())
  expect([0, 7, 8, 19].map(megabyte => bytes[megabyte * MEGABYTE])).toEqual([0, 7, 8, 19])

  await offlineFiles.remove(names)
  expect(offlineFiles.addressOf('media:film')).toBeUndefined()
})

test("an interrupted film leaves no chunks behind, and one that doesn't fit isn't started", async () => {
  vi.stubGlobal('fetch', async () => film(20, 10))
  await expect(saveFilm()).rejects.toThrow(TypeError)
  vi.stubGlobal('fetch', async () => film(51))
  await expect(saveFilm()).rejects.toThrow('Not enough storage')
  expect(storedFiles.size).toBe(0)
})

test.each<[what: string, fetch: (mode?: string) => Promise<Response>, isRefused: boolean]>([
  ['is missing the file', async () => new Response('', { status: 404 }), true],
  [
    'refuses cross-origin requests',
    mode => (mode ? Promise.resolve(new Response()) : Promise.reject(new TypeError())),
    true,
  ],
  ["doesn't respond", () => Promise.reject(new TypeError()), false],
  ['is unavailable', async () => new Response('', { status: 503 }), false],
  ['is hidden behind the HTML page of a gateway', async () => new Response('<!DOCTYPE html><title>Sign in'), false],
])(
  '`fetchFile` distinguishes a refused file from a temporary failure if the server %s',
  async (_, respond, isRefused) => {
    vi.stubGlobal('fetch', (_: string, { mode }: RequestInit) => respond(mode))
    const file = fetchFile('https://cdn.test/a.vtt', signal)
    if (isRefused) expect(await file).toBeUndefined()
    else await expect(file).rejects.toThrow(TypeError)
  },
)
