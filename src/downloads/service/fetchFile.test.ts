import { resolveObjectURL } from 'node:buffer'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { offlineFiles } from '../../host/offline/offlineFiles'
import { fetchFile, saveLargeFile } from './fetchFile'

const disk = vi.hoisted(() => new Map<string, Blob>())
vi.mock('idb-keyval', () => ({
  createStore: () => () => {},
  entries: async () => [...disk],
  get: async (name: string) => disk.get(name),
  set: async (name: string, file: Blob) => void disk.set(name, file),
  delMany: async (names: string[]) => names.forEach(name => void disk.delete(name)),
}))
vi.mock('../../host/stored/space', () => ({ storageSpace: async () => ({ used: 0, free: 50_000_000 }) }))

const MEGABYTE = 1_000_000
const { signal } = new AbortController()
const keep = (onProgress = (_: number) => {}) =>
  saveLargeFile('media:film', 'https://cdn.test/a.mp4', signal, onProgress)

/** `breaksAt`: the line, after so many megabytes. */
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

beforeEach(() => disk.clear())
afterEach(() => vi.unstubAllGlobals())

test('a film comes onto the device in pieces, and is whole there', async () => {
  vi.stubGlobal('fetch', async () => film(20))
  const shown: number[] = []
  const names = await keep(fraction => shown.push(fraction))
  expect([names, Math.max(...[...disk.values()].map(({ size }) => size))]).toEqual([[...disk.keys()], 8 * MEGABYTE])
  expect(shown.at(-1)).toBe(1)
  const whole = resolveObjectURL(offlineFiles.addressOf('media:film')!)!
  expect([whole.size, whole.type]).toEqual([20 * MEGABYTE, 'video/mp4'])
  const bytes = new Uint8Array(await whole.arrayBuffer())
  expect([0, 7, 8, 19].map(place => bytes[place * MEGABYTE])).toEqual([0, 7, 8, 19])

  await offlineFiles.remove(names)
  expect(offlineFiles.addressOf('media:film')).toBeUndefined()
})

test('nothing stays of one whose line breaks, and one for which there is no room is not begun', async () => {
  vi.stubGlobal('fetch', async () => film(20, 10))
  await expect(keep()).rejects.toThrow(TypeError)
  vi.stubGlobal('fetch', async () => film(51))
  await expect(keep()).rejects.toThrow('No room')
  expect(disk.size).toBe(0)
})

test.each<[what: string, fetch: (mode?: string) => Promise<Response>, isRefused: boolean]>([
  ['lacks the file', async () => new Response('', { status: 404 }), true],
  ['lets no page read it', mode => (mode ? Promise.resolve(new Response()) : Promise.reject(new TypeError())), true],
  ["doesn't answer", () => Promise.reject(new TypeError()), false],
  ['is out of order', async () => new Response('', { status: 503 }), false],
])('a host that %s', async (_, answer, isRefused) => {
  vi.stubGlobal('fetch', (_: string, { mode }: RequestInit) => answer(mode))
  const file = fetchFile('https://cdn.test/a.vtt', signal)
  if (isRefused) expect(await file).toBeUndefined()
  else await expect(file).rejects.toThrow(TypeError)
})
