// For tests: a running demo operator and any number of devices, each with its own instance of the application's
// modules, its own storage and its own connection.
import { mkdtempSync } from 'node:fs'
import { rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { onTestFinished, vi } from 'vitest'
import { signedDocumentAddress } from '../../../demo/accounts/documents'
import { createDemoServer } from '../../../demo/server'
import { inMemoryDocuments } from '../../base/host/stored/documents.fixture'
import type { AllProfiles, ProfileData } from '../../base/schemas/profiles'

export function installFakeTimers() {
  const before = performance.now()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date', 'performance'], shouldAdvanceTime: true })
  // Adds the time before the switch, because the fake `performance.now()` starts from 0, and the real one never goes
  // back.
  const { now } = performance
  performance.now = () => before + now.call(performance)
}

const realTimeout = setTimeout

/** Advances the fake timers quickly until `work` is done. */
export async function fastForwardUntil<Result>(work: Promise<Result>): Promise<Result> {
  let isDone = false
  const finish = () => (isDone = true)
  work.then(finish, finish)
  while (!isDone) {
    await vi.advanceTimersByTimeAsync(200)
    await new Promise(resolve => realTimeout(resolve, 5))
  }
  return work
}

type DeviceOptions = {
  name?: string
  platform?: string
  storage?: Map<string, string>
  files?: Map<string, string>
}

export const film = (_id: string) => ({ _id, _contentType: 'Movies', name: `Film ${_id}`, images: { poster: 'p.jpg' } })

export const idsOf = (list: (string | { _id?: string })[] | undefined) =>
  list?.map(entry => (typeof entry === 'string' ? entry : entry._id))

export async function openHousehold(profiles: object = {}) {
  const dataFolder = mkdtempSync(join(tmpdir(), 'household-'))
  let operator = createDemoServer({ dataFolder })
  const { address, port } = await operator.listen(0)
  const switchOffs: (() => void)[] = []
  onTestFinished(async () => {
    for (const switchOff of switchOffs) switchOff()
    vi.useRealTimers()
    vi.unstubAllGlobals()
    await operator.close()
    // The deletion is retried, because a write that is still in progress may create a file meanwhile.
    await rm(dataFolder, { recursive: true, force: true, maxRetries: 5 })
  })

  const read = async (owner: string, file: string) => (await fetch(signedDocumentAddress(address, owner, file))).json()

  async function startDevice({
    name = 'tv',
    platform = 'androidtv',
    storage = new Map(),
    files = new Map(),
  }: DeviceOptions = {}) {
    const device = {
      storage,
      files,
      isOn: true,
      isStorageFull: false,
      /** How many of the next writes and orders arrive, but lose their responses. */
      lostResponses: 0,
      /** How many of the next writes and orders fail on the device, although the service completes them later. */
      abortedRequests: 0,
      /** While the device sleeps, no response reaches the application. It wakes up when this resolves. */
      sleep: undefined as Promise<void> | undefined,
      switchOff() {
        device.isOn = false
      },
      /** The storage keys of the device's pending changes and orders. */
      waiting: () => [...storage.keys()].filter(key => key.startsWith('pending')),
      /** The changes that are stored under this name. */
      storedUnder: (name: string) =>
        [...storage].filter(([key]) => key.startsWith(`${name}/`)).map(([, text]) => JSON.parse(text)),
    }
    switchOffs.push(device.switchOff)

    vi.resetModules()
    const api = `${address}/api/v1`
    const endpoints = { appApi: api, authApi: api, proxy: `${address}/proxy/` }
    vi.stubGlobal(
      'window',
      Object.assign(new EventTarget(), { PLATFORM: platform, profiles, addresses: { production: endpoints } }),
    )
    vi.doMock('../../base/host/stored/storage', () => ({
      browserStorage: {
        get: (key: string) => (device.isOn ? storage.get(key) : undefined),
        set(key: string, text: string) {
          if (device.isStorageFull) throw new Error('The storage is full')
          if (device.isOn) storage.set(key, text)
        },
        remove: (key: string) => device.isOn && storage.delete(key),
        keys: () => (device.isOn ? [...storage.keys()] : []),
      },
      keyValueStorage: {
        get: async (key: string) => storage.get(key),
        set: async (key: string, text: string) => void storage.set(key, text),
        remove: async (key: string) => void storage.delete(key),
      },
    }))
    vi.doMock('../../base/host/stored/documents', () => ({ documents: inMemoryDocuments(files) }))
    vi.doMock('../../base/app/requests/fetchWithTimeout', async original => {
      const real = await original<typeof import('../../base/app/requests/fetchWithTimeout')>()
      const noResponse = new Promise<never>(() => {})
      const fetchWithTimeout: typeof real.fetchWithTimeout = async (url, options) => {
        if (!device.isOn) return noResponse
        const isCounted = options?.method === 'PUT' || url.includes('/payperview/')
        if (isCounted && device.abortedRequests-- > 0) {
          void real.fetchWithTimeout(url, options).catch(() => {})
          throw new TypeError('Failed to fetch')
        }
        const response = await real.fetchWithTimeout(url, options)
        await device.sleep
        if (isCounted && device.lostResponses-- > 0) throw new TypeError('Failed to fetch')
        return device.isOn ? response : noResponse
      }
      return { ...real, fetchWithTimeout }
    })

    const app = {
      ...(await import('../../base/app/stores/appStore')),
      ...(await import('../../base/app/stores/contentStore')),
      ...(await import('../../base/app/stores/deviceStore')),
      ...(await import('../../base/app/stores/profileStore')),
      ...(await import('../content/adapters/registerAdapters')),
      ...(await import('./allProfiles')),
      ...(await import('./documents/knownDocuments')),
      ...(await import('./lists/favorites')),
      ...(await import('./messages')),
      ...(await import('./owner')),
      ...(await import('./documentSync')),
      ...(await import('./profileDocuments')),
      ...(await import('./recommendationCounts')),
      ...(await import('./lists/recordings')),
      ...(await import('./reminders/reminders')),
      ...(await import('./lists/searchHistory')),
      ...(await import('./lists/staleEntries')),
      ...(await import('./lists/watchings')),
      ...(await import('../playlists/categories')),
      ...(await import('../playlists/playlists')),
      ...(await import('./taste/tally')),
    }
    app.registerAdapters()
    app.deviceStore.setState({ isConnectedToNetwork: true, uniqueId: name })
    app.appStore.getState().setApplication({
      client: 'Demo',
      deployment: 'Main',
      branding: { service: 'One' },
      storage: { profiles: { bucketName: 'demo-profiles', region: 'eu' } },
      settings: { allow_favorites: true, allow_watchlist: true, enable_kids_profile: true },
    })
    const store = () => app.profileStore.getState()
    const choose = async (profileId: string) => store().setProfile(await app.getProfile(profileId))

    return Object.assign(device, app, {
      store,
      choose,
      async signIn(owner: string, profileId?: string) {
        app.setOwner(owner)
        store().setAllProfiles((await app.getProfiles()) ?? { devices: [] })
        if (profileId) await choose(profileId)
      },
      signOut: () => app.clearOwner(),
      connect: (isConnectedToNetwork: boolean) => app.deviceStore.setState({ isConnectedToNetwork }),
      /** Watches a film up to `position`, then leaves the player. */
      async watch(id: string, position: number) {
        const stored = app.manageWatching({ data: film(id), isWatching: false, duration: 1000, position })
        await Promise.all([stored, app.flushPlaybackPosition()])
      },
    })
  }

  return {
    startDevice,
    /** A device on which Anna, a profile of the demo account, is selected. */
    async annasDevice(options?: DeviceOptions) {
      const device = await startDevice(options)
      await device.signIn('demo', 'a1')
      return device
    },
    rule: (rule: Parameters<typeof operator.rule>[0]) => operator.rule(rule),
    count: (method: string, path: string) =>
      operator.requests.filter(
        request => request.method === method && (request.query.url ?? request.path).includes(path),
      ).length,
    stopServer: () => operator.close(),
    async restartServer() {
      operator = createDemoServer({ dataFolder })
      await operator.listen(port)
    },
    /** The balance of the demo account's wallet. */
    async balance(): Promise<number> {
      const names = {
        clientName: 'Demo',
        deploymentName: 'Main',
        serviceName: 'One',
        username: 'demo',
        password: 'demo',
      }
      const body = JSON.stringify(Object.fromEntries(Object.entries(names).map(([key, name]) => [key, btoa(name)])))
      const response = await fetch(`${address}/api/v1/auth/login`, { method: 'POST', body })
      return (await response.json()).user.wallet.balance
    },
    account: (owner = 'demo'): Promise<AllProfiles> => read(owner, 'profiles_v2.json'),
    profile: (owner = 'demo', id = 'a1'): Promise<ProfileData> => read(owner, `profile_${id}.json`),
    /** Writes a document as another client would. */
    put: (owner: string, file: string, document: unknown) =>
      fetch(signedDocumentAddress(address, owner, file), { method: 'PUT', body: JSON.stringify(document) }),
  }
}
