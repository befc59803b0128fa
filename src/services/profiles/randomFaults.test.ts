// A randomised test of two devices and an unreliable service: at the end, the documents must hold what the viewers saw,
// and nothing may be paid twice. `SESSIONS=20 SEED=100` runs 20 sessions.
import { AsyncLocalStorage, AsyncResource } from 'node:async_hooks'
import { expect, test, vi } from 'vitest'
import { type Random, seededRandom } from '../../../demo/images/random'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { AllProfiles, ProfileData } from '../../base/schemas/profiles'
import { film, openHousehold } from './household.fixture'

const { SESSIONS = 1, SEED = 11 } = process.env
const ROUNDS = 4
const CHANGES_PER_ROUND = 25
/** The longest delay of a response, in real time. */
const LONGEST_DELAY_MS = 50

type Household = Awaited<ReturnType<typeof openHousehold>>
type Device = Awaited<ReturnType<typeof startDevice>>

const realTimeout = setTimeout
const realDelay = (ms: number) => new Promise(resolve => realTimeout(resolve, ms))

/** Advances the devices' clock. Each step waits in real time too, so that the service can respond. */
async function pass(seconds: number, step = 0.1) {
  for (let passed = 0; passed < seconds; passed += step) {
    await vi.advanceTimersByTimeAsync(step * 1000)
    await realDelay(2)
  }
}

type Clock = { errorMs: number }
/** The clock of the device whose code is running, including after an `await`. */
const clock = new AsyncLocalStorage<Clock>()
const HOUR_MS = 3600_000
const CLOCK_ERRORS_MS = [0, 0, HOUR_MS, -HOUR_MS, 26 * HOUR_MS, -5 * 365 * 24 * HOUR_MS]

/** Lets `Date.now()` return the time of the device whose code is running, also after a `setTimeout`. */
function giveEachDeviceItsClock() {
  const { setTimeout } = globalThis
  const { now } = Date
  Date.now = () => now() + (clock.getStore()?.errorMs ?? 0)
  Object.assign(globalThis, {
    setTimeout: (run: (...given: unknown[]) => void, ms?: number, ...given: unknown[]) =>
      setTimeout(AsyncResource.bind(run), ms, ...given),
  })
}

/** Returns a function that waits until all responses have arrived, without advancing the devices' clock. */
function countRequests() {
  const { fetch } = globalThis
  let open = 0
  vi.stubGlobal('fetch', (...request: Parameters<typeof fetch>) => {
    open += 1
    return fetch(...request).finally(() => (open -= 1))
  })
  return async () => {
    while (open > 0) await realDelay(2)
  }
}

async function startDevice(home: Household, name: string, storage = new Map<string, string>()) {
  const device = await home.startDevice({ name, storage })
  const { authStore } = await import('../../base/app/stores/authStore')
  const { refreshAccountData } = await import('../account/refreshAccountData')
  const { purchase, settlePendingPurchase } = await import('../commerce/purchase')
  authStore.setState({ userId: 'demo', pass: 'demo' })
  let isOpen = false
  const open = async () => {
    await refreshAccountData()
    await device.signIn('demo', 'a1')
    isOpen = true
  }
  const openWithRetries = (): Promise<void> => open().catch(openWithRetries)
  void openWithRetries()
  while (!isOpen) await pass(0.5)
  void device.drainPendingProfileIntents()
  void settlePendingPurchase()
  return Object.assign(device, { name, purchase })
}

type Facts = Record<string, unknown>

/**
 * The facts that a viewer can see in the documents. The name of a fact within something else, such as a title in a
 * playlist, begins with the name of its container and a slash.
 */
function factsOf(account: AllProfiles, profile: ProfileData): Facts {
  const facts: Facts = {}
  const add = (name: string, ids: unknown[] = [], value: unknown = true) => {
    for (const id of ids) facts[`${name}${id}`] = value
  }
  const idOf = (entry: string | { _id?: string }) => (typeof entry === 'string' ? entry : entry._id)
  add('favourite ', profile.favorites?.movies?.map(idOf))
  add('search ', profile.searches)
  add(
    'reminder ',
    profile.reminders?.map(({ program }) => program?.i),
  )
  for (const entry of profile.watchings?.movies ?? [])
    add('watched ', [entry._id], 'progress' in entry && (entry.progress as { position: number }).position)
  const { custom = [], default: own } = profile.playlists ?? {}
  for (const { id, name, items } of [...custom, { id: 'own', name: '', items: own?.video?.items }]) {
    add('playlist ', [id], name)
    add(
      `playlist ${id}/`,
      items?.map(item => item.id),
    )
  }
  for (const { name, content } of profile.customCategories ?? []) {
    add('category ', [name])
    add(`category ${name}/`, content)
  }
  for (const { id, name, clock, locked } of account.profiles ?? []) {
    add('profile ', [id])
    add(`profile ${id}/`, ['name'], name)
    add(`profile ${id}/`, ['clock'], clock)
    add(`profile ${id}/`, ['lock'], locked)
  }
  for (const records of Object.values((account.payperview ?? {}) as Record<string, { content: ContentItem }[]>))
    add(
      'paid ',
      records.map(({ content }) => content._id),
    )
  return facts
}

/** Whether another device could still overwrite what this one has written. */
const needsVerification = ({ storedUnder }: Device) =>
  storedUnder('writtenProfileChanges').some(({ isSafe }) => !isSafe)

function shownBy(device: Device): Facts {
  const { allProfiles, currentProfile } = device.store()
  return factsOf(allProfiles ?? {}, currentProfile as ProfileData)
}

const FILMS = ['m1', 'm2', 'm3', 'm4', 'm5', 'm8', 'm9']
const WORDS = ['Rain', 'Snow', 'Fog', 'Wind']
const newName = ({ pick, between }: Random) => `${pick(WORDS)} ${between(1, 999)}`

/** Changes that a viewer can make. Each either shows on the device at once, or has no effect. */
const RANDOM_CHANGES: ((device: Device, random: Random) => unknown)[] = [
  (device, { pick }) => device.manageFavorite({ item: film(pick(FILMS)) }),
  (device, { pick }) => device.manageFavorite({ item: film(pick(FILMS)) }),
  (device, { pick, between }) => device.watch(pick(FILMS), between(10, 900)),
  (device, { pick, between }) => device.watch(pick(FILMS), between(10, 900)),
  (device, { between }) => {
    const data = film(`m${between(30, 34)}`)
    return device.manageWatching({ data, isWatching: Boolean(device.watchingStatus(data)) })
  },
  (device, { between }) => {
    const program = { i: `p${between(1, 5)}` }
    return device.manageReminders(device.remindStatus(program.i) ? 'delete' : 'add', { program })
  },
  (device, { pick }) => {
    const text = pick(WORDS)
    const isKnown = device.getSearchHistory().includes(text)
    return isKnown ? device.removeSearchFromHistory(text) : device.addSearchToHistory(text)
  },
  (device, random) => device.createPlaylist(newName(random), 'video'),
  (device, { pick, chance }) => {
    const { id, items } = pick(device.getPlaylists('video'))
    const entry = chance(0.4) && items[0]
    const others = FILMS.filter(one => items.every(item => item.id !== one))
    if (!entry) return others.length > 0 && device.addToPlaylists({ type: 'Movies', id: pick(others) }, [id])
    const source = device.getUnitPlaylistSources(entry)[id] ?? []
    return device.removeUnitFromPlaylist(id, { id: entry.id, sources: source })
  },
  (device, random) => {
    const { id } = random.pick(device.getPlaylists('video'))
    return random.chance(0.3) ? device.deletePlaylist(id) : device.renamePlaylist(id, newName(random))
  },
  (device, random) => device.createCategory('Movies', newName(random)),
  (device, { pick, chance }) => {
    const name = pick(device.customCategoryNames('Movies', device.store().profileStripped?.customCategories))
    if (!name) return
    if (chance(0.2)) return device.deleteCategory('Movies', name)
    const chosen = FILMS.filter(() => chance(0.4))
    const desired = chance(0.6)
    const shown = device.categoryTitleIds('Movies', name)
    const toggled = chosen.filter(id => shown.includes(id) !== desired)
    return device.updateCategoryTitles('Movies', name, toggled, desired)
  },
  (device, random) => {
    const profile = { id: `${device.name}${random.between(1, 9999)}`, name: newName(random) }
    return device.addProfile({ ...profile, clock: '24 Hour', locked: false })
  },
  (device, random) => {
    const { id = '', locked, clock } = random.pick(device.store().allProfiles?.profiles ?? [])
    if (!['a1', 'b1', 'k1'].includes(id) && random.chance(0.3)) return device.deleteProfile(id)
    const otherClock = clock === 'AM/PM' ? '24 Hour' : 'AM/PM'
    return device.updateProfile(
      id,
      random.pick([{ name: newName(random) }, { locked: !locked }, { clock: otherClock }]),
    )
  },
]

/** The content type of each title, and its price in credits. */
const SOLD = { m6: ['Movies', 3], al4: ['Albums', 2], ch6: ['Channels', 5], po2: ['Podcasts', 1] } as const
type Sold = keyof typeof SOLD

function soldItem(_id: Sold): ContentItem {
  const [_contentType, credits_rented] = SOLD[_id]
  const rule = { access_type: 'day', access_length: 20 }
  const payperview = { enable: true, rule, currencies: [{ iso3: 'EUR', credits_rented, credits_purchased: 99 }] }
  return { _id, _contentType, name: _id, payperview } as unknown as ContentItem
}

const PATHS = ['profile_a1', 'profiles_v2', 'demo-profiles/users', 'presigned-url', 'auth/login', 'payperview']

/** Causes a random fault, and returns a function that ends it. */
function causeFault(home: Household, device: Device, { pick, between }: Random): () => void {
  const path = pick(PATHS)
  const times = between(1, 5)
  const restore = () => {
    device.lostResponses = 0
    device.abortedRequests = 0
    device.connect(true)
  }
  const faults = [
    () => home.rule({ path, status: 500, times }),
    () => home.rule({ path, status: 403, times }),
    () => home.rule({ path, method: 'GET', body: '{"profiles":[', times }),
    () => home.rule({ path, hang: true, times: 1 }),
    () => home.rule({ path, delay: between(5, LONGEST_DELAY_MS), times }),
    () => home.rule({ path, delay: between(5, LONGEST_DELAY_MS), times }),
    () => {
      device.lostResponses = times
      return restore
    },
    () => {
      device.abortedRequests = 1
      home.rule({ path, method: 'PUT', delay: between(5, LONGEST_DELAY_MS), times: 1 })
      return restore
    },
    () => {
      device.connect(false)
      return restore
    },
  ]
  return pick(faults)()
}

type Seen = { device: string; fact: string; value: unknown }

/**
 * The differences between the documents and what the viewers saw. If both devices changed the same thing, either value
 * is right.
 */
function contradictions(before: Facts, after: Facts, seen: Seen[]): string[] {
  const facts = new Set([...Object.keys(before), ...Object.keys(after), ...seen.map(({ fact }) => fact)])
  return [...facts].flatMap(fact => {
    const changes = seen.filter(one => one.fact === fact)
    const latest = new Map(changes.map(({ device, value }) => [device, value]))
    const allowed = latest.size > 0 ? [...latest.values()] : [before[fact]]
    // An order without a response may turn out to be paid.
    if (fact.startsWith('paid')) allowed.push(true)
    // A title that one device adds to a category restores the category, even if the other has deleted it.
    if (fact.startsWith('category') && seen.some(one => one.value && one.fact.startsWith(`${fact}/`)))
      allowed.push(true)
    const [container = ''] = fact.split('/')
    const wasDeleted =
      after[container] === undefined || seen.some(one => one.fact === container && one.value === undefined)
    if (allowed.includes(after[fact]) || (container !== fact && wasDeleted)) return []
    return `${fact}: ${after[fact]}, not ${allowed.join(' or ')}`
  })
}

test.each(Array.from({ length: Number(SESSIONS) }, (_, index) => Number(SEED) + index))(
  'random session %i: the documents match what the viewers saw, and nothing is paid twice',
  async seed => {
    const random = seededRandom(`evening ${seed}`)
    const { pick, chance } = random
    const home = await openHousehold()
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date', 'performance'] })
    giveEachDeviceItsClock()
    const responsesArrive = countRequests()
    const clocks: Record<string, Clock> = { tv: { errorMs: 0 }, phone: { errorMs: pick(CLOCK_ERRORS_MS) } }
    const start = (name: string, storage?: Map<string, string>) =>
      clock.run(clocks[name]!, () => startDevice(home, name, storage))
    const devices = [await start('tv'), await start('phone')]
    const documents = async () => factsOf(await home.account(), await home.profile())
    const storedKeys = () => devices.flatMap(({ storage }) => [...storage.keys()])
    const isWaiting = () => storedKeys().some(key => /^pending(ProfileIntents|ProfileChanges|Watchings)/.test(key))
    const isSynced = () => !isWaiting() && !devices.some(needsVerification)

    let before = await documents()
    for (let round = 1; round <= ROUNDS; round++) {
      const seen: Seen[] = []
      const endFaults: (() => void)[] = []
      for (let change = 0; change < CHANGES_PER_ROUND; change++) {
        const deviceIndex = pick([0, 1])
        const device = devices[deviceIndex]!
        const { name } = device
        if (chance(0.2)) endFaults.push(causeFault(home, device, random))
        if (chance(0.1)) device.connect(true)
        if (chance(0.03)) clocks[name]!.errorMs = pick(CLOCK_ERRORS_MS)
        if (chance(0.04)) {
          device.switchOff()
          devices[deviceIndex] = await start(name, device.storage)
          continue
        }
        const shown = shownBy(device)
        void clock.run(clocks[name]!, () => pick(RANDOM_CHANGES)(device, random))
        // Lets the change run past its first awaits.
        for (let turn = 0; turn < 10; turn++) await undefined
        const now = shownBy(device)
        for (const fact of Object.keys({ ...shown, ...now }))
          if (shown[fact] !== now[fact]) seen.push({ device: name, fact, value: now[fact] })
        if (chance(0.08)) {
          // In each round, the devices order different titles.
          const title = (Object.keys(SOLD) as Sold[])[(deviceIndex + round + 2 * pick([0, 1])) % 4]!
          const order = clock.run(clocks[name]!, () => device.purchase(soldItem(title), 'rental'))
          void order.then(({ kind }) => {
            if (kind === 'paid') seen.push({ device: name, fact: `paid ${title}`, value: true })
          })
        }
        await pass(pick([0, 0, 0.1, 0.3, 0.6, 1.5]))
      }

      for (const end of endFaults) end()
      // Requests without a response must time out first.
      await realDelay(2 * LONGEST_DELAY_MS)
      await pass(16, 1)
      for (const device of devices) void clock.run(clocks[device.name]!, device.drainPendingProfileIntents)
      for (let seconds = 0; seconds < 600 && !isSynced(); seconds++) {
        await responsesArrive()
        await pass(1, 1)
      }
      expect(isSynced()).toBe(true)

      const after = await documents()
      expect(contradictions(before, after, seen)).toEqual([])
      const bought = (Object.keys(SOLD) as Sold[]).filter(id => after[`paid ${id}`])
      const spent = 25 - (await home.balance())
      expect(spent).toBeLessThanOrEqual(bought.reduce((sum, id) => sum + SOLD[id][1], 0))
      before = after
    }
  },
  120_000,
)
