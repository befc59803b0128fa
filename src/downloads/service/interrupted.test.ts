// A season that is downloaded: an outage only delays it, and a device that is too full for it says so once.
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import { deviceStore } from '../../app/stores/deviceStore'
import { profileStore } from '../../app/stores/profileStore'
import { toastStore } from '../../app/stores/toastStore'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { files, stubStorage } from '../../content/storage.fixture'
import { setOwner } from '../../profiles/service/owner'
import { offlineStreamOf } from './cachedItems'
import { downloadManager } from './downloadManager'
import { downloadFailure } from './status'

const names = vi.hoisted(() => ({
  Code: { BAD_HTTP_STATUS: 1001, HTTP_ERROR: 1002, TIMEOUT: 1003, STORAGE_LIMIT_REACHED: 9014 },
}))
/** Why the library can't store a stream just now. */
const library = vi.hoisted(() => ({
  failure: undefined as object | undefined,
  tries: 0,
  copies: [] as { offlineUri: string; expiration: number; appMetadata: object }[],
  lastsMinutes: Number.POSITIVE_INFINITY,
  /** For so many copies. */
  room: Number.POSITIVE_INFINITY,
}))
vi.mock('shaka-player/dist/shaka-player.compiled-es2021', () => {
  class Storage {
    configure() {}
    store(_: string, appMetadata: object) {
      library.tries += 1
      const expiration = Date.now() + library.lastsMinutes * 60_000
      const copy = { offlineUri: `offline:${crypto.randomUUID()}`, expiration, appMetadata }
      const isFull = library.copies.length >= library.room
      const failure = library.failure ?? (isFull ? { code: names.Code.STORAGE_LIMIT_REACHED } : undefined)
      if (!failure) library.copies.push(copy)
      const promise = failure ? Promise.reject(failure) : Promise.resolve(copy)
      return { promise, abort: async () => {} }
    }
    list = async () => library.copies
    async remove(uri: string) {
      library.copies = library.copies.filter(({ offlineUri }) => offlineUri !== uri)
    }
    async destroy() {}
  }
  class Player {
    async destroy() {}
  }
  return { default: { polyfill: { installAll() {} }, Player, offline: { Storage }, util: { Error: names } } }
})
vi.mock('../../host/offline/offlineFiles', () => ({
  offlineFiles: {
    load: async () => {},
    names: () => [],
    has: () => false,
    remove: async () => {},
    saveFile: async () => {},
  },
}))
vi.mock('../../host/stored/documents', async () => {
  const { inMemoryDocuments } = await import('../../host/stored/documents.fixture')
  return { documents: inMemoryDocuments() }
})

beforeAll(registerAdapters)

/** The code for downloads is fetched meanwhile, in real time. */
async function pass(minutes: number) {
  for (let second = 0; second < minutes * 60; second += 10) {
    await vi.advanceTimersByTimeAsync(10_000)
    await vi.dynamicImportSettled()
  }
}

async function order(season: string, owner = 'anna') {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  vi.stubGlobal('navigator', { onLine: true })
  onTestFinished(() => {
    const endless = Number.POSITIVE_INFINITY
    Object.assign(library, { failure: undefined, lastsMinutes: endless, room: endless })
    vi.useRealTimers()
    vi.unstubAllGlobals()
  })
  stubStorage()
  library.tries = 0
  setOwner(owner)
  profileStore.setState({ selectedProfileId: 'one' })
  deviceStore.setState({ isConnectedToNetwork: true })
  const ids = ['1', '2', '3'].map(number => `${season}-${number}`)
  const films = ids.map(_id => ({
    _id,
    name: _id,
    streams: { url: `https://cdn.test/${_id}.m3u8`, allow_downloads: true },
  }))
  for (const film of films) files.set(`movies/details/${film._id}_details.json`, film)
  await downloadManager.addBatchToQueue(
    films.map(film => ({ mediaAsset: film, mediaCollection: film })),
    'Movies',
  )
  return { ids, statuses: () => ids.map(downloadManager.getDownloadStatus) }
}

test.each([
  ['answers 503', { code: names.Code.BAD_HTTP_STATUS, data: ['https://cdn.test/a.m3u8', 503] }],
  ["doesn't answer", { code: names.Code.HTTP_ERROR, data: ['https://cdn.test/a.m3u8'] }],
])('a season comes whole, though its host %s for two minutes', async (_, failure) => {
  library.failure = failure
  const { statuses } = await order(String(failure.code))
  await pass(2)
  library.failure = undefined
  await pass(30)
  expect(statuses()).toEqual(['done', 'done', 'done'])
})

test('a device that is nearly full says so, and tries no further episode', async () => {
  const toast = vi.spyOn(toastStore.getState(), 'showToast')
  library.room = 0
  const { ids } = await order('full')
  await pass(1)
  expect(ids.map(downloadFailure)).toEqual(ids.map(() => 'download_no_space'))
  expect([library.tries, toast.mock.calls.length]).toEqual([1, 1])
})

test('it first gives up what an account had that has left it', async () => {
  const before = await order('left', 'ben')
  await pass(1)
  expect(before.statuses()).toEqual(['done', 'done', 'done'])
  library.room = library.copies.length
  const { statuses } = await order('new')
  await pass(1)
  expect([statuses(), library.copies.length]).toEqual([['done', 'done', 'done'], library.room])
})

test('a copy whose licence is over says so, does not play, and can be fetched anew', async () => {
  library.lastsMinutes = 30
  const { ids, statuses } = await order('rented')
  await pass(2)
  expect([statuses(), offlineStreamOf(ids[0]!)?.type]).toEqual([
    ['done', 'done', 'done'],
    'application/x-offline-manifest',
  ])
  await pass(30)
  expect([statuses(), offlineStreamOf(ids[0]!)]).toEqual([['error', 'error', 'error'], undefined])
  expect(ids.map(downloadFailure)).toEqual(['expired', 'expired', 'expired'])
  const copies = library.copies.length
  await order('rented')
  await pass(2)
  expect([statuses(), library.copies.length]).toEqual([['done', 'done', 'done'], copies])
})
