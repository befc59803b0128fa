import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'

const device = vi.hoisted(() => ({
  documents: new Map<string, string>(),
  streams: new Set<string>(),
  isReadable: true,
  fetches: [] as string[],
  failing: new Set<string>(),
  breaks: 0,
  busy: undefined as Promise<void> | undefined,
  isFull: false,
  stuck: '',
  network: 'wifi',
}))
const outOfSpace = () => new DOMException('No room', 'QuotaExceededError')
vi.mock('../../base/host/stored/documents', () => ({
  documents: {
    read: async (name: string) => {
      if (!device.isReadable) throw new Error('unreadable')
      return device.documents.get(name)
    },
    write: async (name: string, text: string) => {
      if (device.isFull && device.streams.size > 0) throw outOfSpace()
      device.documents.set(name, text)
    },
    names: async () => [...device.documents.keys()],
    remove: async (name: string) => void device.documents.delete(name),
  },
}))
vi.mock('../../base/host/offline/offlineFiles', () => ({
  offlineFiles: { load: async () => {}, names: () => [], has: () => false, remove: async () => {}, addressOf() {} },
}))
vi.mock('../../base/host/offline/storedStreams', () => ({
  storedStreams: {
    list: async () => [...device.streams].map(uri => ({ uri, isComplete: true })),
    remove: async (uri: string) => {
      if (uri === device.stuck) throw new Error('busy')
      device.streams.delete(uri)
    },
    removeOrphanedSegments: async () => {},
  },
}))
vi.mock('../../base/host/reachability', () => ({
  reachability: () => ({ type: device.network }),
  onReachability: () => () => {},
  onReachable: () => () => {},
}))
vi.mock('../content/connection/network', () => ({ backgroundReachabilityProbe: async () => true }))
vi.mock('./fetchDownload', () => ({
  fetchDownload: async ({ id }: { id: string }) => {
    device.fetches.push(id)
    await device.busy
    if (device.isFull) throw { code: 9001, data: [new TypeError('No copy', { cause: outOfSpace() })] }
    if (device.failing.has(id)) throw new Error('refused')
    if (device.breaks-- > 0) throw new TypeError('Failed to fetch')
    const address = device.streams.has(`offline:${id}`) ? `offline:${id} again` : `offline:${id}`
    device.streams.add(address)
    return { copy: { address, type: 'x' }, files: [] }
  },
}))

async function start() {
  vi.resetModules()
  const { deviceStore } = await import('../../base/app/stores/deviceStore')
  const { profileStore } = await import('../../base/app/stores/profileStore')
  const { setOwner } = await import('../profiles/owner')
  const { downloadManager, removeAccountDownloads: removeDownloadsOf } = await import('./downloadManager')
  const { isCached } = await import('./cachedItems')
  const { initializeRegistryCache } = await import('./registry')
  const { processQueue: workQueue } = await import('./queue')
  setOwner('anna')
  await initializeRegistryCache()
  const selectProfile = (selectedProfileId: string) => profileStore.setState({ selectedProfileId })
  const connect = (isConnectedToNetwork: boolean) => deviceStore.setState({ isConnectedToNetwork })
  const download = (...ids: string[]) =>
    downloadManager.addBatchToQueue(
      ids.map(_id => ({ mediaAsset: { _id }, mediaCollection: { _id } })),
      'Movies',
    )
  selectProfile('one')
  connect(true)
  const { downloadErrorKey: downloadFailure } = await import('./status')
  return {
    ...downloadManager,
    removeDownloadsOf,
    downloadFailure,
    selectProfile,
    connect,
    download,
    isCached,
    workQueue,
    setOwner,
  }
}

beforeEach(() => {
  device.documents.clear()
  device.streams.clear()
  device.failing.clear()
  Object.assign(device, { isReadable: true, fetches: [], breaks: 0, busy: undefined, isFull: false, stuck: '' })
  device.network = 'wifi'
})

test("profiles share one copy, which is deleted with the last of them, and which other accounts can't see", async () => {
  const app = await start()
  await app.download('film')
  await vi.waitFor(() => expect(app.isCached('film')).toBe(true))
  app.selectProfile('two')
  expect(app.getDownloadStatus('film')).toBe('false')
  await app.download('film')
  expect([app.getDownloadStatus('film'), device.fetches]).toEqual(['done', ['film']])

  await app.removeDownload('film')
  app.selectProfile('one')
  expect([app.isCached('film'), device.streams.size]).toEqual([true, 1])
  app.setOwner('ben')
  expect(app.isCached('film')).toBe(false)
  app.setOwner('anna')
  app.selectProfile('one')
  await app.removeDownload('film')
  await vi.waitFor(() => expect(device.streams.size).toBe(0))
  await vi.waitFor(() => expect([...device.documents.keys()]).toHaveLength(1))
})

test("a failed download doesn't stop the next one, and is retried when it is requested again", async () => {
  device.failing.add('first')
  const app = await start()
  await app.download('first', 'second')
  await vi.waitFor(() => expect(app.isCached('second')).toBe(true))
  expect(app.getDownloadStatus('first')).toBe('error')
  device.failing.clear()
  await app.download('first', 'second')
  await vi.waitFor(() => expect(app.isCached('first')).toBe(true))
  expect(device.fetches).toEqual(['first', 'second', 'first'])
})

test('a full device fails all queued downloads, and they can be requested again when there is space', async () => {
  const app = await start()
  device.isFull = true
  await app.download('first', 'second')
  await vi.waitFor(() => expect(app.getDownloadStatus('second')).toBe('error'))
  expect(['first', 'second'].map(app.downloadFailure)).toEqual(['download_no_space', 'download_no_space'])
  expect(device.fetches).toEqual(['first'])
  device.isFull = false
  device.failing.add('first')
  await app.download('first', 'second')
  await vi.waitFor(() => expect(app.isCached('second')).toBe(true))
  expect(app.downloadFailure('first')).toBe('error')
  await app.removeDownload('first')
  expect(app.getDownloadStatus('first')).toBe('false')
})

test("a removal frees space on a full device, and a copy that can't be deleted doesn't stop the others", async () => {
  const app = await start()
  await app.download('film')
  await vi.waitFor(() => expect(app.isCached('film')).toBe(true))
  device.isFull = true
  await app.removeDownload('film')
  expect([app.getDownloadStatus('film'), device.streams.size]).toEqual(['false', 0])

  Object.assign(device, { isFull: false, stuck: 'offline:one' })
  await app.download('one', 'two')
  await vi.waitFor(() => expect(app.isCached('two')).toBe(true))
  await app.removeDownload('one')
  await app.removeDownload('two')
  await vi.waitFor(() => expect([...device.streams]).toEqual(['offline:one']))
  device.stuck = ''
  app.workQueue()
  await vi.waitFor(() => expect(device.streams.size).toBe(0))
})

test('an interrupted connection only fails a download after a quarter of an hour', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const app = await start()
  const becomes = async (id: string, status: string) => {
    await app.download(id)
    await vi.waitFor(async () => {
      await vi.advanceTimersByTimeAsync(10_000)
      expect(app.getDownloadStatus(id)).toBe(status)
    }, 10_000)
  }
  device.breaks = 9
  await becomes('film', 'done')
  device.breaks = 99
  await becomes('other', 'error')
  vi.useRealTimers()
})

test("a short loss of the connection doesn't abort the running download", async () => {
  const app = await start()
  let finish = () => {}
  device.busy = new Promise(resolve => {
    finish = resolve
  })
  await app.download('film')
  await vi.waitFor(() => expect(device.fetches).toEqual(['film']))
  app.connect(false)
  finish()
  await vi.waitFor(() => expect(app.isCached('film')).toBe(true))
})

test('over mobile data, the setting of the requesting profile counts, not that of the current one', async () => {
  const app = await start()
  const { profileStore } = await import('../../base/app/stores/profileStore')
  const profiles = [{ id: 'one' }, { id: 'two', cellularDownload: true }]
  const selectWithSettings = (id: string) => {
    app.selectProfile(id)
    profileStore.setState({ allProfiles: { profiles }, currentProfile: profiles.find(one => one.id === id) })
  }
  device.network = 'cellular'
  selectWithSettings('one')
  await app.download('film')
  selectWithSettings('two')
  await app.download('other')
  selectWithSettings('one')
  await vi.waitFor(() => expect(app.getDownloadStatus('film')).toBe('queued'))
  await vi.waitFor(() => expect(device.fetches).toEqual(['other']))
  // A profile that allows mobile data requests the film too.
  selectWithSettings('two')
  await app.download('film')
  await vi.waitFor(() => expect(device.fetches).toEqual(['other', 'film']))
})

test('a download waits while the player needs the network', async () => {
  const app = await start()
  const { mediaCores } = await import('../player/media/mediaCores')
  mediaCores.add({ source: { url: 'https://cdn.test/a.m3u8' }, active: { buffered: [] } } as never)
  await app.download('film')
  await vi.waitFor(() => expect(app.getDownloadStatus('film')).toBe('loading'))
  expect(device.fetches).toEqual([])
  mediaCores.clear()
  await vi.waitFor(() => expect(app.isCached('film')).toBe(true))
})

test('the queue waits for the connection, even after a restart', async () => {
  const before = await start()
  before.connect(false)
  await before.download('film')
  expect([before.getDownloadStatus('film'), device.fetches]).toEqual(['queued', []])
  const app = await start()
  app.workQueue()
  await vi.waitFor(() => expect(app.isCached('film')).toBe(true))
})

test("a tab that only waits doesn't stop another tab from downloading", async () => {
  const locks = new Map<string, Promise<unknown>>()
  const request = (name: string, work: () => Promise<unknown>) => {
    const turn = (locks.get(name) ?? Promise.resolve()).then(work)
    locks.set(name, turn)
    return turn
  }
  vi.stubGlobal('navigator', { onLine: true, locks: { request } })
  onTestFinished(() => void vi.unstubAllGlobals())
  const waiting = await start()
  waiting.connect(false)
  await waiting.download('film')
  const other = await start()
  other.setOwner('ben')
  await other.download('match')
  await vi.waitFor(() => expect(other.isCached('match')).toBe(true))
  expect(device.fetches).toEqual(['match'])
})

test('a removal frees the space at once, even while the queue waits', async () => {
  const app = await start()
  await app.download('film')
  await vi.waitFor(() => expect(app.isCached('film')).toBe(true))
  app.connect(false)
  await app.download('other')
  await app.removeDownload('film')
  await vi.waitFor(() => expect([device.streams.size, app.getDownloadStatus('other')]).toEqual([0, 'queued']))
})

test('a download that is requested again before its space is freed is still available', async () => {
  const app = await start()
  await app.download('film')
  await vi.waitFor(() => expect(app.isCached('film')).toBe(true))
  let finish = () => {}
  device.busy = new Promise(resolve => {
    finish = resolve
  })
  await app.download('other')
  await vi.waitFor(() => expect(device.fetches).toEqual(['film', 'other']))
  await app.removeDownload('film')
  expect(app.isCached('film')).toBe(false)
  await app.download('film')
  finish()
  await vi.waitFor(() => expect(app.isCached('other')).toBe(true))
  expect([app.isCached('film'), device.fetches, device.streams.size]).toEqual([true, ['film', 'other'], 2])
})

test("nothing is deleted if the registry can't be read", async () => {
  const before = await start()
  await before.download('film')
  await vi.waitFor(() => expect(before.isCached('film')).toBe(true))
  device.isReadable = false
  const app = await start()
  app.workQueue()
  await new Promise(resolve => setTimeout(resolve, 50))
  device.isReadable = true
  expect([device.streams.size, (await start()).isCached('film')]).toEqual([1, true])
})

const serviceOf = (name: string) => `--${name}`

const startIn = async (service: string, profile: string) => {
  const app = await start()
  const { appStore } = await import('../../base/app/stores/appStore')
  const { profileStore } = await import('../../base/app/stores/profileStore')
  appStore.getState().setApplication({ branding: { service } })
  profileStore.getState().setAllProfiles({ profiles: [{ id: profile }] })
  return app
}

test('the downloads of a deleted profile are deleted at the next start, but not in another service', async () => {
  const app = await startIn('sports', 'one')
  await app.download('film')
  await vi.waitFor(() => expect(app.isCached('film')).toBe(true))
  for (const [service, left] of [
    ['films', 1],
    ['sports', 0],
  ] as const) {
    const next = await startIn(service, 'two')
    next.workQueue()
    await new Promise(resolve => setTimeout(resolve, 50))
    await vi.waitFor(() => expect(device.streams.size).toBe(left))
  }
})

test('queued downloads are neither requested from another service, nor deleted with the same account there', async () => {
  const before = await startIn('sports', 'one')
  before.connect(false)
  await before.download('match')
  const other = await startIn('films', 'one')
  await other.download('film')
  await vi.waitFor(() => expect(other.isCached('film')).toBe(true))
  await other.removeDownloadsOf('anna', serviceOf('films'))
  await vi.waitFor(() => expect(device.streams.size).toBe(0))
  const app = await startIn('sports', 'one')
  expect([device.fetches, app.getDownloadStatus('match')]).toEqual([['film'], 'queued'])
  app.workQueue()
  await vi.waitFor(() => expect(app.isCached('match')).toBe(true))
})

test('two services can have a download of the same title, and each deletes only its own', async () => {
  const before = await startIn('sports', 'one')
  before.connect(false)
  await before.download('match')
  const other = await startIn('films', 'two')
  other.selectProfile('two')
  await other.download('match')
  await vi.waitFor(() => expect(other.isCached('match')).toBe(true))
  const app = await startIn('sports', 'one')
  expect(app.getDownloadStatus('match')).toBe('queued')
  app.workQueue()
  await vi.waitFor(() => expect(app.isCached('match')).toBe(true))
  await app.removeDownloadsOf('anna', serviceOf('sports'))
  await vi.waitFor(() => expect(device.streams.size).toBe(1))
  const again = await startIn('films', 'two')
  again.selectProfile('two')
  expect(again.isCached('match')).toBe(true)
})

test("the viewer sees an error if a download can't be stored", async () => {
  const app = await start()
  const { toastStore } = await import('../../base/app/stores/toastStore')
  device.isReadable = false
  await expect(app.download('film')).rejects.toThrow('unreadable')
  expect(toastStore.getState().current).toMatchObject({ messageKey: 'error', variant: 'error' })
})
