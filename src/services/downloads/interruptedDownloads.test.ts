// Tests downloads during an outage, on a full device, and after their licence has expired.
import { beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { toastStore } from '../../base/app/stores/toastStore'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { files, stubStorage } from '../content/storage.fixture'
import { setOwner } from '../profiles/owner'
import { offlineStreamOf } from './cachedItems'
import { downloadManager } from './downloadManager'
import { downloadErrorKey } from './status'

const names = vi.hoisted(() => ({
  Code: { BAD_HTTP_STATUS: 1001, HTTP_ERROR: 1002, TIMEOUT: 1003, STORAGE_LIMIT_REACHED: 9014 },
}))
/** The stubbed streaming library. */
const library = vi.hoisted(() => ({
  failure: undefined as object | undefined,
  tries: 0,
  copies: [] as { offlineUri: string; expiration: number; appMetadata: object }[],
  lastsMinutes: Number.POSITIVE_INFINITY,
  maxCopies: Number.POSITIVE_INFINITY,
}))
vi.mock('../../base/host/mediaRequests', () => ({}))
vi.mock('shaka-player/dist/shaka-player.compiled-es2021', () => {
  class Storage {
    configure() {}
    store(_: string, appMetadata: object) {
      library.tries += 1
      const expiration = Date.now() + library.lastsMinutes * 60_000
      const copy = { offlineUri: `offline:${crypto.randomUUID()}`, expiration, appMetadata }
      const isFull = library.copies.length >= library.maxCopies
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
vi.mock('../../base/host/offline/offlineFiles', () => ({
  offlineFiles: {
    load: async () => {},
    names: () => [],
    has: () => false,
    remove: async () => {},
    saveFile: async () => {},
  },
}))
vi.mock('../../base/host/stored/documents', async () => {
  const { inMemoryDocuments } = await import('../../base/host/stored/documents.fixture')
  return { documents: inMemoryDocuments() }
})

beforeAll(registerAdapters)

/** Also waits for the code of the downloads, which is imported in real time. */
async function advanceMinutes(minutes: number) {
  for (let second = 0; second < minutes * 60; second += 10) {
    await vi.advanceTimersByTimeAsync(10_000)
    await vi.dynamicImportSettled()
  }
}

async function downloadSeason(season: string, owner = 'anna') {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  vi.stubGlobal('navigator', { onLine: true })
  onTestFinished(() => {
    const endless = Number.POSITIVE_INFINITY
    Object.assign(library, { failure: undefined, lastsMinutes: endless, maxCopies: endless })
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
  ['responds with 503', { code: names.Code.BAD_HTTP_STATUS, data: ['https://cdn.test/a.m3u8', 503] }],
  ["doesn't respond", { code: names.Code.HTTP_ERROR, data: ['https://cdn.test/a.m3u8'] }],
])('a season is downloaded completely, even if its server %s for two minutes', async (_, failure) => {
  library.failure = failure
  const { statuses } = await downloadSeason(String(failure.code))
  await advanceMinutes(2)
  library.failure = undefined
  await advanceMinutes(30)
  expect(statuses()).toEqual(['done', 'done', 'done'])
})

test('a full device reports that once, and tries no further episode', async () => {
  const toast = vi.spyOn(toastStore.getState(), 'showToast')
  library.maxCopies = 0
  const { ids } = await downloadSeason('full')
  await advanceMinutes(1)
  expect(ids.map(downloadErrorKey)).toEqual(ids.map(() => 'download_no_space'))
  expect([library.tries, toast.mock.calls.length]).toEqual([1, 1])
})

test('a full device first deletes the downloads of an account that has signed out', async () => {
  const before = await downloadSeason('left', 'ben')
  await advanceMinutes(1)
  expect(before.statuses()).toEqual(['done', 'done', 'done'])
  library.maxCopies = library.copies.length
  const { statuses } = await downloadSeason('new')
  await advanceMinutes(1)
  expect([statuses(), library.copies.length]).toEqual([['done', 'done', 'done'], library.maxCopies])
})

test("a copy with an expired licence reports that, doesn't play, and can be downloaded again", async () => {
  library.lastsMinutes = 30
  const { ids, statuses } = await downloadSeason('rented')
  await advanceMinutes(2)
  expect([statuses(), offlineStreamOf(ids[0]!)?.type]).toEqual([
    ['done', 'done', 'done'],
    'application/x-offline-manifest',
  ])
  await advanceMinutes(30)
  expect([statuses(), offlineStreamOf(ids[0]!)]).toEqual([['error', 'error', 'error'], undefined])
  expect(ids.map(downloadErrorKey)).toEqual(['expired', 'expired', 'expired'])
  const copies = library.copies.length
  await downloadSeason('rented')
  await advanceMinutes(2)
  expect([statuses(), library.copies.length]).toEqual([['done', 'done', 'done'], copies])
})
