import { describe, expect, test, vi } from 'vitest'
import { fastForwardUntil, film, idsOf, installFakeTimers, openHousehold } from './household.fixture'

type Household = Awaited<ReturnType<typeof openHousehold>>
type Device = Awaited<ReturnType<Household['startDevice']>>

const FAVORITES = ['m25', 'm41', 'm3']
const PURCHASE = { content: { _id: 'm7' }, transaction_type: 'purchase', ppv_start: 5 }

const eventually = (check: () => unknown) => vi.waitFor(check, { timeout: 10_000 })

/** Resolves when the first attempts to write the changes are over. */
function changeEverything(device: Device) {
  device.manageFavorite({ item: film('m7') })
  device.addSearchToHistory(' tides ')
  return Promise.all([
    device.watch('m8', 120),
    device.addPurchase('movies', PURCHASE),
    device.updateProfile('b1', { name: 'Benno' }),
    device.addOrUpdateDevice(),
  ])
}

function expectEverythingShown(device: Device) {
  expect(device.favoriteStatus(film('m7'))).toBe(true)
  expect(device.watchingStatus(film('m8'))?.progress?.position).toBe(120)
  expect(device.store().allProfiles?.profiles?.map(({ name }) => name)).toEqual(['Anna', 'Benno', 'Kids'])
}

async function expectEverythingStored(home: Household) {
  const [account, anna] = await Promise.all([home.account(), home.profile()])
  expect(account.profiles?.map(({ name }) => name)).toEqual(['Anna', 'Benno', 'Kids'])
  expect(account.payperview).toMatchObject({
    movies: [{ content: { _id: 'm19' } }, { content: { _id: 'm20' } }, PURCHASE],
  })
  expect(account.devices?.map(({ uuid }) => uuid)).toEqual(['tv'])
  expect(idsOf(anna.favorites?.movies)).toEqual([...FAVORITES, 'm7'])
  expect(anna.watchings?.movies).toHaveLength(10)
  expect(anna.watchings?.movies?.[0]).toMatchObject({ _id: 'm8', name: 'Film m8', progress: { position: 120 } })
  expect(anna.searches).toEqual(['tides', 'harbour', 'solberg'])
  expect(anna.recommendations).toHaveLength(2)
}

describe('no change is lost, even after a reload, when', () => {
  const DOCUMENTS = /demo-profiles\/users/
  type Failure = (home: Household, device: Device) => unknown
  test.each<[string, Failure]>([
    ['reads fail with status 500', home => home.rule({ path: DOCUMENTS, method: 'GET', status: 500 })],
    ['reads fail with status 403', home => home.rule({ path: DOCUMENTS, method: 'GET', status: 403 })],
    ['reads return half a document', home => home.rule({ path: DOCUMENTS, method: 'GET', body: '{"profiles":[' })],
    ['reads return an empty list', home => home.rule({ path: DOCUMENTS, method: 'GET', body: [] })],
    ['reads return another record', home => home.rule({ path: DOCUMENTS, method: 'GET', body: { success: false } })],
    [
      'reads return a list without profiles',
      home => home.rule({ path: DOCUMENTS, method: 'GET', body: { devices: [] } }),
    ],
    ['reads do not find existing documents', home => home.rule({ path: DOCUMENTS, method: 'GET', status: 404 })],
    ['writes fail with status 500', home => home.rule({ path: DOCUMENTS, method: 'PUT', status: 500 })],
    ['writes fail with status 403', home => home.rule({ path: DOCUMENTS, method: 'PUT', status: 403 })],
    ['writes succeed, but their responses are lost', (_, device) => Object.assign(device, { lostResponses: 99 })],
    ['the service is down', home => home.stopServer()],
    ['the device is offline', (_, device) => device.connect(false)],
  ])('%s', async (_, causeFailure) => {
    const home = await openHousehold()
    const tv = await home.annasDevice()
    await causeFailure(home, tv)

    const attempts = changeEverything(tv)
    expect(tv.waiting()).toHaveLength(6)
    expect(await attempts).toEqual([undefined, false, false, false])
    expectEverythingShown(tv)

    tv.switchOff()
    await home.stopServer()
    await home.restartServer()
    const reloaded = await home.annasDevice({ storage: tv.storage })
    expectEverythingShown(reloaded)
    await reloaded.drainPendingProfileIntents()
    await expectEverythingStored(home)
    expect(reloaded.waiting()).toEqual([])
  })
})

test('a request without a response is aborted after 15 seconds and retried a minute later', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  installFakeTimers()
  const endFailure = home.rule({ path: 'demo-profiles/users', hang: true })
  const attempts = changeEverything(tv)
  await eventually(() => expect(home.count('GET', '/profile')).toBe(4))
  endFailure()
  await vi.advanceTimersByTimeAsync(15_000)
  expect(await attempts).toContain(false)
  expect(tv.storage.size).toBeGreaterThan(0)
  await vi.advanceTimersByTimeAsync(60_000)
  await eventually(() => expect(tv.waiting()).toEqual([]))
  await expectEverythingStored(home)
})

test('a failed write is retried on a newly read document, so the changes of another device stay', async () => {
  const home = await openHousehold()
  const [tv, phone] = [await home.annasDevice(), await home.annasDevice({ name: 'phone' })]
  home.rule({ path: 'profiles_v2', method: 'PUT', status: 500, times: 1 })
  installFakeTimers()
  expect(await tv.updateProfile('a1', { name: 'Anni' })).toBe(false)
  await Promise.all([phone.addPurchase('movies', PURCHASE), phone.updateProfile('a1', { locked: true })])
  await vi.advanceTimersByTimeAsync(60_000)
  await eventually(() => expect(tv.waiting()).toEqual([]))
  const account = await home.account()
  expect(account.profiles?.[0]).toMatchObject({ name: 'Anni', locked: true })
  expect(account.payperview).toMatchObject({ movies: [{}, {}, PURCHASE] })
  expect(tv.store().currentProfile).toMatchObject({ name: 'Anni', locked: true })
})

test('the playback position is written every few minutes and when playback ends, and no more often if writes fail', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  installFakeTimers()
  let position = 0
  const playFor = async (minutes: number) => {
    const count = () => home.count('GET', 'profile_') + home.count('PUT', 'profile_')
    const before = count()
    for (let times = 0; times < minutes * 6; times++) {
      position += 10
      void tv.manageWatching({ data: film('m8'), isWatching: false, duration: 9000, position })
      await vi.advanceTimersByTimeAsync(10_000)
      // Leaves some real time for the requests.
      const end = process.hrtime.bigint() + 15_000_000n
      while (process.hrtime.bigint() < end) await new Promise(setImmediate)
    }
    return count() - before
  }
  const storedEntry = async () => (await home.profile()).watchings?.movies?.find(({ _id }) => _id === 'm8')
  // At most four reads and four writes, and one marker file.
  expect(await playFor(20)).toBeLessThanOrEqual(9)
  const endFailure = home.rule({ path: 'profile_a1', method: 'PUT', status: 503 })
  expect(await playFor(20)).toBeLessThanOrEqual(8)
  endFailure()
  await fastForwardUntil(new Promise(resolve => setTimeout(resolve, 25_000)))
  expect(await storedEntry()).toMatchObject({ progress: { position } })
})

test('a channel sends no request to the storage when its next programme starts', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  installFakeTimers()
  const count = () => home.count('GET', 'profile_') + home.count('PUT', 'profile_')
  const channel = { _id: 'c1', _contentType: 'Channels' }
  const play = (id: string, position: number) => {
    const program = { i: id, n: id, s: 0, e: 3600, d: '', r: '', l: '', m: '' }
    void tv.manageWatching({ data: channel, program, isWatching: false, duration: 3600, position })
    return fastForwardUntil(new Promise(resolve => setTimeout(resolve, 10_000)))
  }
  await play('news', 3580)
  const countBefore = count()
  expect(countBefore).toBeGreaterThan(0)
  await play('news', 3590)
  await play('film', 5)
  expect(count()).toBe(countBefore)
  await fastForwardUntil(new Promise(resolve => setTimeout(resolve, 25_000)))
  const programs = ['news', 'film'].map(_id => expect.objectContaining({ _id }))
  const stored = (await home.profile()).watchings?.channels?.find(({ _id }) => _id === 'c1')
  expect(stored).toMatchObject({ programs: expect.arrayContaining(programs) })
})

test('an expired presigned URL is replaced immediately', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  home.rule({ path: 'profiles_v2', status: 403, times: 1 })
  const countBefore = home.count('POST', 'presigned-url-pair')
  expect(await tv.addOrUpdateDevice()).toBe(true)
  expect(home.count('POST', 'presigned-url-pair')).toBe(countBefore + 1)
})

test('two devices with outdated copies keep the changes of each other', async () => {
  const home = await openHousehold()
  const [tv, phone] = [await home.annasDevice(), await home.annasDevice({ name: 'phone' })]
  await Promise.all([
    phone.addProfile({ id: 'c1', name: 'Cleo' }),
    phone.deleteProfile('k1'),
    phone.addOrUpdateDevice(),
  ])
  phone.manageFavorite({ item: film('m25') })
  await phone.watch('m9', 30)
  await changeEverything(tv)

  const [account, anna] = await Promise.all([home.account(), home.profile()])
  expect(account.profiles?.map(({ name }) => name)).toEqual(['Anna', 'Benno', 'Cleo'])
  expect(account.devices?.map(({ uuid }) => uuid)).toEqual(['phone', 'tv'])
  expect(idsOf(anna.favorites?.movies)).toEqual(['m41', 'm3', 'm7'])
  expect(idsOf(anna.watchings?.movies)?.slice(0, 2)).toEqual(['m8', 'm9'])
  expect(tv.favoriteStatus(film('m25'))).toBe(false)
})

test('a changed setting keeps the fields that a later version has added to it', async () => {
  const home = await openHousehold()
  const account = await home.account()
  const added = account.profiles?.map(one => ({ ...one, added: 1, parental: { index: 4, added: 1 } }))
  await home.put('demo', 'profiles_v2.json', { ...account, profiles: added })
  const tv = await home.annasDevice()
  await tv.updateProfile('b1', { parental: { index: 2 } })
  expect((await home.account()).profiles?.[1]).toMatchObject({ added: 1, parental: { index: 2, added: 1 } })
})

test('a favourite that another device has overwritten is restored within ten minutes, and not later', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  const older = await home.profile()
  installFakeTimers()
  tv.manageFavorite({ item: film('m7') })
  await tv.drainPendingProfileIntents()
  // The verification finds the favourite, so it is the last read.
  const reads = home.count('GET', 'profile_a1')
  await vi.advanceTimersByTimeAsync(60_000)
  await eventually(() => expect(home.count('GET', 'profile_a1')).toBe(reads + 1))
  // The response must arrive before the clock jumps past its timeout.
  await tv.drainPendingProfileIntents()
  await vi.advanceTimersByTimeAsync(120_000)
  expect(home.count('GET', 'profile_a1')).toBe(reads + 1)
  for (const [minutes, favorites] of [
    [5, [...FAVORITES, 'm7']],
    [6, FAVORITES],
  ] as const) {
    await home.put('demo', 'profile_a1.json', older)
    await vi.advanceTimersByTimeAsync(minutes * 60_000)
    await tv.watch('m8', minutes)
    expect(idsOf((await home.profile()).favorites?.movies)).toEqual(favorites)
  }
})

test('a device whose clock was hours ahead verifies its writes only once', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  installFakeTimers()
  await tv.updateProfile('b1', { name: 'Benno' })
  vi.setSystemTime(Date.now() - 3 * 3_600_000)
  await tv.drainPendingProfileIntents()
  const reads = home.count('GET', 'profiles_v2')
  await tv.drainPendingProfileIntents()
  expect(home.count('GET', 'profiles_v2')).toBe(reads)
})

test('a change that another device overwrites at the same moment is restored automatically', async () => {
  const home = await openHousehold()
  const [tv, phone] = [await home.annasDevice(), await home.annasDevice({ name: 'phone' })]
  installFakeTimers()
  let wake = () => {}
  phone.sleep = new Promise(resolve => (wake = resolve))
  const reads = home.count('GET', 'profiles_v2')
  const slow = phone.updateProfile('b1', { name: 'Benno' })
  await eventually(() => expect(home.count('GET', 'profiles_v2')).toBe(reads + 1))
  await tv.addPurchase('movies', PURCHASE)
  wake()
  await slow
  expect((await home.account()).payperview).toMatchObject({ movies: [{}, {}] })

  await vi.advanceTimersByTimeAsync(60_000)
  await eventually(async () => expect((await home.account()).payperview).toMatchObject({ movies: [{}, {}, PURCHASE] }))
  expect((await home.account()).profiles?.[1]?.name).toBe('Benno')
})

test('changes to an overwritten playlist and profile wait until the device that created these has restored them', async () => {
  const home = await openHousehold()
  const [tv, phone] = [await home.annasDevice(), await home.annasDevice({ name: 'phone' })]
  await Promise.all([phone.watch('m8', 5), phone.addOrUpdateDevice()])
  const [profile, account] = [await home.profile(), await home.account()]
  installFakeTimers()
  const playlist = tv.createPlaylist('Late', 'video') as { id: string }
  await tv.addProfile({ id: 'c1', name: 'Cleo' })
  await tv.drainPendingProfileIntents()
  await phone.signIn('demo', 'a1')
  await phone.addToPlaylists({ type: 'Movies', id: 'm7' }, [playlist.id])
  await Promise.all([phone.drainPendingProfileIntents(), phone.updateProfile('c1', { name: 'Clea' })])
  await Promise.all([home.put('demo', 'profile_a1.json', profile), home.put('demo', 'profiles_v2.json', account)])
  for (const device of [phone, tv, phone]) await device.drainPendingProfileIntents()
  expect((await home.profile()).playlists?.custom?.find(({ id }) => id === playlist.id)?.items).toMatchObject([
    { id: 'm7' },
  ])
  expect((await home.account()).profiles?.at(-1)).toMatchObject({ id: 'c1', name: 'Clea' })
  expect(phone.waiting()).toEqual([])
})

test('an overwritten favourite is restored although its profile was missing for a moment', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  const [account, older] = [await home.account(), await home.profile()]
  installFakeTimers()
  tv.manageFavorite({ item: film('m7') })
  await tv.drainPendingProfileIntents()
  await home.put('demo', 'profile_a1.json', older)
  tv.store().setAllProfiles({ ...account, profiles: account.profiles?.slice(1) })
  await vi.advanceTimersByTimeAsync(60_000)
  tv.store().setAllProfiles(account)
  await vi.advanceTimersByTimeAsync(60_000)
  await eventually(async () => expect(idsOf((await home.profile()).favorites?.movies)).toContain('m7'))
})

test('pending changes of a profile that another device has deleted are discarded after some minutes', async () => {
  const home = await openHousehold()
  const [tv, phone] = [await home.annasDevice(), await home.annasDevice({ name: 'phone' })]
  installFakeTimers()
  home.rule({ path: 'profile_c1', status: 500, times: 9 })
  await tv.addProfile({ id: 'c1', name: 'Cleo' })
  await phone.signIn('demo', 'a1')
  await phone.deleteProfile('c1')
  await tv.signIn('demo', 'a1')
  expect(tv.waiting()).toHaveLength(1)
  for (let minute = 0; minute < 5; minute++) await vi.advanceTimersByTimeAsync(60_000)
  expect(tv.waiting()).toEqual([])
})

test('a count whose aborted write arrives after the next one is only added once', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  installFakeTimers()
  const countOf = async () =>
    (await home.profile()).recommendations?.find(({ genres }) => genres?.[0]?.genre === 'Noir')?.count
  tv.abortedRequests = 1
  home.rule({ path: 'profile_a1', method: 'PUT', delay: 300, times: 1 })
  await tv.setRecommendations([[{ l: 'en', t: 'Noir' }]])
  await tv.drainPendingProfileIntents()
  expect(await countOf()).toBe(1)
  await eventually(() => expect(home.count('PUT', 'profile_a1')).toBe(2))
  await new Promise(resolve => setTimeout(resolve, 400))
  await vi.advanceTimersByTimeAsync(60_000)
  await tv.watch('m8', 5)
  expect(await countOf()).toBe(1)
})

/** The shared storage as one tab sees it: its own writes immediately, those of other tabs only after `receive`. */
class TabStorage extends Map<string, string> {
  constructor(private readonly shared: Map<string, string>) {
    super()
  }
  override set(key: string, text: string) {
    this.shared.set(key, text)
    return super.set(key, text)
  }
  override delete(key: string) {
    this.shared.delete(key)
    return super.delete(key)
  }
  receive() {
    super.clear()
    for (const [key, text] of this.shared) super.set(key, text)
  }
}

test.each([
  ['immediately', 0],
  ['late', 100],
])('two tabs that see the changes of each other %s lose none', async (_, delayMs) => {
  const home = await openHousehold()
  const shared = new Map<string, string>()
  const storages = [new TabStorage(shared), new TabStorage(shared)] as const
  const [one, two] = [
    await home.annasDevice({ storage: storages[0] }),
    await home.annasDevice({ storage: storages[1] }),
  ]
  installFakeTimers()
  one.manageFavorite({ item: film('m7') })
  const renamed = [one.updateProfile('a1', { name: 'Anni' })]
  // The second tab is used a little later, because nobody presses in two tabs within the same millisecond.
  vi.setSystemTime(Date.now() + 5)
  two.manageFavorite({ item: film('m8') })
  renamed.push(two.updateProfile('b1', { name: 'Benno' }))
  setTimeout(() => {
    for (const storage of storages) storage.receive()
  }, delayMs)
  await Promise.all(renamed)
  await eventually(() => expect([...shared.keys()].filter(key => key.startsWith('pending'))).toEqual([]))
  // Both tabs may have written a document at the same moment. A minute later, they check it and restore lost changes.
  await vi.advanceTimersByTimeAsync(60_000)
  await eventually(async () => {
    expect((await home.account()).profiles?.map(({ name }) => name)).toEqual(['Anni', 'Benno', 'Kids'])
    expect(idsOf((await home.profile()).favorites?.movies)?.sort()).toEqual([...FAVORITES, 'm7', 'm8'].sort())
  })
})

test('a favourite that another device has removed on purpose is not restored', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  tv.manageFavorite({ item: film('m7') })
  await tv.drainPendingProfileIntents()
  const phone = await home.annasDevice({ name: 'phone' })
  phone.manageFavorite({ item: film('m7') })
  await phone.drainPendingProfileIntents()
  await tv.watch('m8', 5)
  expect(idsOf((await home.profile()).favorites?.movies)).toEqual(FAVORITES)
  expect(tv.favoriteStatus(film('m7'))).toBe(false)
})

test('a favourite that is removed and added again stays, even if another device has removed it before and was offline', async () => {
  const home = await openHousehold()
  const phone = await home.annasDevice({ name: 'phone' })
  phone.connect(false)
  phone.manageFavorite({ item: film('m25') })
  const tv = await home.annasDevice()
  const { currentProfile } = tv.store()
  for (const _ of ['removed', 'added']) tv.manageFavorite({ item: film('m25') })
  await tv.drainPendingProfileIntents()
  expect(tv.store().currentProfile.watchings).toBe(currentProfile.watchings)
  phone.connect(true)
  await phone.drainPendingProfileIntents()
  expect(idsOf((await home.profile()).favorites?.movies)).toEqual(FAVORITES)
})

test.each([
  ['tv', 'phone'],
  ['phone', 'tv'],
] as const)(
  'of two names and positions that a late write has overwritten, the later ones are restored if the %s verifies first',
  async (...sequence) => {
    const home = await openHousehold()
    const devices = { tv: await home.annasDevice(), phone: await home.annasDevice({ name: 'phone' }) }
    await devices.tv.watch('m9', 5)
    const [older, olderProfile] = [await home.account(), await home.profile()]
    await devices.tv.updateProfile('b1', { name: 'Benno', locked: true })
    await devices.tv.watch('m8', 10)
    await devices.phone.signIn('demo', 'a1')
    await devices.phone.updateProfile('b1', { name: 'Benja' })
    await devices.phone.watch('m8', 17)
    await Promise.all([home.put('demo', 'profiles_v2.json', older), home.put('demo', 'profile_a1.json', olderProfile)])
    for (const name of [...sequence, sequence[0]]) await devices[name].drainPendingProfileIntents()
    expect((await home.account()).profiles?.[1]).toMatchObject({ name: 'Benja', locked: true })
    expect((await home.profile()).watchings?.movies?.[0]).toMatchObject({ _id: 'm8', progress: { position: 17 } })
  },
)

const TWO_WEEKS_MS = 14 * 24 * 3600_000

test('of two changes to a profile, the later one wins, even if the earlier one is written two weeks afterwards', async () => {
  const home = await openHousehold()
  installFakeTimers()
  const phone = await home.annasDevice({ name: 'phone', platform: 'android' })
  phone.connect(false)
  await phone.updateProfile('b1', { parental: { index: 4 }, locked: false, name: 'Benno' })
  phone.switchOff()
  vi.setSystemTime(Date.now() + TWO_WEEKS_MS)
  const tv = await home.annasDevice()
  await tv.updateProfile('b1', { parental: { index: 1 }, locked: true })
  const later = await home.annasDevice({ ...phone, name: 'phone', platform: 'android' })
  await fastForwardUntil(later.drainPendingProfileIntents())
  const ben = { name: 'Benno', parental: { index: 1 }, locked: true }
  expect((await home.account()).profiles?.[1]).toMatchObject(ben)
  expect(later.store().allProfiles?.profiles?.[1]).toMatchObject(ben)
})

test('a name that was changed offline, with a clock years behind, replaces an earlier one', async () => {
  const home = await openHousehold()
  installFakeTimers()
  const phone = await home.annasDevice({ name: 'phone', platform: 'android' })
  const tv = await home.annasDevice()
  await tv.updateProfile('b1', { name: 'Benno' })
  // Otherwise, both changes could have the same time.
  await vi.advanceTimersByTimeAsync(1000)
  // This call updates the service's time on the phone, but doesn't load the new name.
  await phone.getProfile('b1')
  phone.switchOff()

  vi.setSystemTime(Date.now() - 100 * TWO_WEEKS_MS)
  const restarted = await home.startDevice({ ...phone, name: 'phone', platform: 'android' })
  restarted.connect(false)
  await restarted.signIn('demo', 'a1')
  expect(restarted.store().allProfiles?.profiles?.[1]?.name).toBe('Ben')
  await restarted.updateProfile('b1', { name: 'Benjamin' })
  vi.setSystemTime(Date.now() + 100 * TWO_WEEKS_MS)
  restarted.connect(true)
  await fastForwardUntil(restarted.drainPendingProfileIntents())
  expect((await home.account()).profiles?.[1]?.name).toBe('Benjamin')
})

test.each([true, false])(
  'a profile that was deleted offline two weeks ago stays if it was used since: %s',
  async isUsed => {
    const home = await openHousehold()
    installFakeTimers()
    const tablet = await home.annasDevice({ name: 'tablet' })
    tablet.connect(false)
    await tablet.deleteProfile('b1')
    vi.setSystemTime(Date.now() + TWO_WEEKS_MS)
    const tv = await home.startDevice()
    await tv.signIn('demo', 'b1')
    if (isUsed) await tv.watch('m8', 100)
    tablet.connect(true)
    await tablet.drainPendingProfileIntents()
    const names = ['Anna', ...(isUsed ? ['Ben'] : []), 'Kids']
    expect((await home.account()).profiles?.map(({ name }) => name)).toEqual(names)
    expect(tablet.store().allProfiles?.profiles?.map(({ name }) => name)).toEqual(names)
    expect(idsOf((await home.profile('demo', 'b1')).watchings?.movies)?.[0]).toBe(isUsed ? 'm8' : undefined)
  },
)

test('a setting from before a television slept for two days does not replace what an older client has set since', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  installFakeTimers()
  await tv.updateProfile('b1', { parental: { index: 4 } })
  // `performance.now()` doesn't advance meanwhile.
  vi.setSystemTime(Date.now() + 2 * 24 * 3600_000)
  const { profiles, devices, payperview } = await home.account()
  const changed = profiles?.map(one => (one.id === 'b1' ? { ...one, parental: { index: 2 } } : one))
  await home.put('demo', 'profiles_v2.json', { profiles: changed, devices, payperview })
  await tv.drainPendingProfileIntents()
  expect((await home.account()).profiles?.[1]).toMatchObject({ parental: { index: 2 } })
})

test.each([10, 100])(
  'a new profile is restored after another device has overwritten it %i seconds later with an outdated copy',
  async seconds => {
    const home = await openHousehold()
    const tv = await home.annasDevice()
    const older = await home.account()
    installFakeTimers()
    await tv.addProfile({ id: 'c1', name: 'Cleo' })
    await fastForwardUntil(new Promise(resolve => setTimeout(resolve, seconds * 1000)))
    await home.put('demo', 'profiles_v2.json', older)
    expect((await tv.getProfiles())?.profiles?.at(-1)?.name).toBe('Cleo')
    await tv.drainPendingProfileIntents()
    expect((await home.account()).profiles?.at(-1)?.name).toBe('Cleo')
  },
)

test('a new name is restored after a late write of the previous one', async () => {
  const home = await openHousehold()
  const [tv, phone] = [await home.annasDevice(), await home.annasDevice({ name: 'phone' })]
  await tv.addOrUpdateDevice()
  const first = await home.account()
  await phone.updateProfile('b1', { name: 'Benno' })
  const second = await home.account()
  await tv.signIn('demo', 'a1')
  await home.put('demo', 'profiles_v2.json', first)
  await tv.updateProfile('b1', { name: 'Benja' })
  await home.put('demo', 'profiles_v2.json', second)
  await tv.drainPendingProfileIntents()
  expect((await home.account()).profiles?.[1]?.name).toBe('Benja')
})

test('a device that was switched off restores what was overwritten meanwhile, but no old position', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  await tv.watch('m9', 5)
  const older = await home.profile()
  installFakeTimers()
  tv.manageFavorite({ item: film('m7') })
  await tv.watch('m8', 100)
  tv.switchOff()
  await home.put('demo', 'profile_a1.json', older)
  vi.setSystemTime(Date.now() + 3 * 3600_000)
  const phone = await home.annasDevice({ name: 'phone' })
  await phone.watch('m8', 900)

  const restarted = await home.annasDevice({ storage: tv.storage })
  await restarted.drainPendingProfileIntents()
  const { favorites, watchings } = await home.profile()
  expect(idsOf(favorites?.movies)).toEqual([...FAVORITES, 'm7'])
  expect(watchings?.movies?.find(({ _id }) => _id === 'm8')).toMatchObject({ progress: { position: 900 } })
})

test.each([
  ['then watched to its end on another device', undefined, 100, 1000, 1000],
  ['then restarted on another device', undefined, 900, 100, 100],
  ['watched to its end before', 1000, 100, undefined, 100],
  ['watched to its end before, with a lost response', -1000, 100, undefined, 100],
  ['at the position that was stored already', 100, 100, undefined, 100],
])('a film cut off by a power loss, %s, has its latest position', async (_, earlier, here, elsewhere, stored) => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  installFakeTimers()
  if (earlier && earlier < 0) tv.lostResponses = 1
  if (earlier) await tv.watch('m8', Math.abs(earlier))
  tv.connect(false)
  await tv.watch('m8', here - 10)
  await tv.watch('m8', here)
  tv.switchOff()
  vi.setSystemTime(Date.now() + 3 * 3600_000)
  const phone = await home.annasDevice({ name: 'phone' })
  if (elsewhere) await phone.watch('m8', elsewhere)
  await phone.watch('m9', 5)

  const restarted = await home.annasDevice({ storage: tv.storage })
  const shown = () => restarted.watchingStatus(film('m8'))?.progress?.position
  expect(shown()).toBe(stored)
  await restarted.drainPendingProfileIntents()
  const { watchings } = await home.profile()
  expect(watchings?.movies?.find(({ _id }) => _id === 'm8')).toMatchObject({ progress: { position: stored } })
  expect([shown(), watchings?.movies?.[0]?._id, restarted.waiting()]).toEqual([stored, 'm9', []])
})

test.each([
  ['keeps it when it plays from the beginning', [10, 20], 500],
  ['gets an earlier one when the viewer goes back', [800, 300], 300],
])('a film whose stored position could not be read %s', async (_, positions, stored) => {
  const home = await openHousehold()
  const phone = await home.annasDevice({ name: 'phone' })
  await phone.watch('m8', 500)
  const tv = await home.startDevice()
  await tv.signIn('demo')
  const recover = home.rule({ path: 'profile_a1.json', method: 'GET', status: 500 })
  tv.store().setProfile((await tv.getLocalProfile('a1')) ?? { id: 'a1' })
  for (const position of positions) await tv.watch('m8', position)
  recover()
  await tv.drainPendingProfileIntents()
  const { watchings } = await home.profile()
  expect(watchings?.movies?.find(({ _id }) => _id === 'm8')).toMatchObject({ progress: { position: stored } })
})

test('an old position whose write has failed is not written with a later change', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  installFakeTimers()
  home.rule({ path: 'profile_a1', method: 'PUT', status: 500, times: 1 })
  await tv.watch('m8', 100)
  tv.switchOff()
  vi.setSystemTime(Date.now() + 5 * 60_000)
  const phone = await home.annasDevice({ name: 'phone' })
  await phone.watch('m8', 1000)

  const restarted = await home.annasDevice({ storage: tv.storage })
  await restarted.drainPendingProfileIntents()
  await restarted.watch('m9', 5)
  const { watchings } = await home.profile()
  expect(watchings?.movies?.find(({ _id }) => _id === 'm8')).toMatchObject({ progress: { position: 1000 } })
})

test.each([
  ['reading', 'GET', '/profile'],
  ['signing', 'POST', 'presigned-url-pair'],
  ['writing', 'PUT', '/profile'],
])(
  'a television that slept for a night while %s its documents overwrites nothing, and writes its own changes at once',
  async (_, method, path) => {
    const home = await openHousehold()
    const [tv, phone] = [await home.annasDevice(), await home.annasDevice({ name: 'phone' })]
    installFakeTimers()
    home.rule({ path, method, delay: 300, times: 2 })
    // The signatures have expired when the requests arrive.
    home.rule({ path: /profile(s_v2|_a1)/, method: 'PUT', status: 403, delay: 300, times: 2 })
    const countBefore = home.count(method, path)
    void tv.watch('m8', 100)
    void tv.updateProfile('b1', { name: 'Benno' })
    await eventually(() => expect(home.count(method, path)).toBe(countBefore + 2))
    let wake = () => {}
    tv.sleep = new Promise(resolve => (wake = resolve))
    phone.manageFavorite({ item: film('m7') })
    await Promise.all([phone.drainPendingProfileIntents(), phone.addPurchase('movies', PURCHASE)])
    phone.switchOff()

    vi.setSystemTime(Date.now() + 8 * 3600_000)
    wake()
    await eventually(() => expect(tv.waiting()).toEqual([]))
    const [{ profiles, payperview }, { favorites, watchings }] = [await home.account(), await home.profile()]
    expect([profiles?.[1]?.name, payperview]).toMatchObject(['Benno', { movies: [{}, {}, PURCHASE] }])
    expect([idsOf(favorites?.movies), idsOf(watchings?.movies)?.[0]]).toEqual([[...FAVORITES, 'm7'], 'm8'])
  },
)

test('a profile that was used while its deletion waited for a sleeping television stays', async () => {
  const home = await openHousehold()
  const [tv, phone] = [await home.annasDevice(), await home.startDevice({ name: 'phone' })]
  await phone.signIn('demo', 'b1')
  installFakeTimers()
  const rule = { method: 'PUT', status: 403, delay: 300, times: 1 }
  for (const path of ['profiles_v2', 'profile_b1']) home.rule({ ...rule, path })
  const countBefore = home.count('PUT', '/profile')
  void tv.deleteProfile('b1')
  await eventually(() => expect(home.count('PUT', '/profile')).toBe(countBefore + 2))
  let wake = () => {}
  tv.sleep = new Promise(resolve => (wake = resolve))
  vi.setSystemTime(Date.now() + 3600_000)
  await phone.watch('m8', 100)
  phone.switchOff()
  vi.setSystemTime(Date.now() + 8 * 3600_000)
  wake()
  await eventually(() => expect(tv.waiting()).toEqual([]))
  expect((await home.account()).profiles?.map(({ id }) => id)).toEqual(['a1', 'b1', 'k1'])
  expect(idsOf((await home.profile('demo', 'b1')).watchings?.movies)?.[0]).toBe('m8')
})

test('a television whose clock is days ahead when it wakes up removes no other device and no open order', async () => {
  const home = await openHousehold()
  const [tv, phone] = [await home.annasDevice(), await home.annasDevice({ name: 'phone' })]
  await phone.addOrUpdateDevice()
  const end = Date.now() / 1000 + 3600
  await phone.beginOrder({ id: 'o1', device: 'phone', end, order: { item: film('m7') } })
  installFakeTimers()
  vi.setSystemTime(Date.now() + TWO_WEEKS_MS)
  const isSeen = tv.markDeviceSeen()
  vi.setSystemTime(Date.now() - TWO_WEEKS_MS)
  expect(await isSeen).toBe(true)
  const { devices, openOrders } = await home.account()
  expect(openOrders).toHaveLength(1)
  expect(devices?.map(({ uuid }) => uuid)).toEqual(['phone', 'tv'])
})

test('a favourite that another device overwrites while this one sleeps during its write is restored', async () => {
  installFakeTimers()
  const home = await openHousehold()
  const tv = await home.annasDevice()
  const wait = (seconds: number) => fastForwardUntil(new Promise(resolve => setTimeout(resolve, seconds * 1000)))
  void tv.watch('m8', 30)
  await wait(20)
  const [older, writes] = [await home.profile(), home.count('PUT', 'profile_a1')]
  home.rule({ path: 'profile_a1', method: 'PUT', delay: 300, times: 1 })
  void tv.manageFavorite({ item: film('m7') })
  await eventually(() => expect(home.count('PUT', 'profile_a1')).toBe(writes + 1))
  let wake = () => {}
  tv.sleep = new Promise(resolve => (wake = resolve))
  await eventually(async () => expect(idsOf((await home.profile()).favorites?.movies)).toContain('m7'))
  await home.put('demo', 'profile_a1.json', older)
  vi.setSystemTime(Date.now() + 8 * 3600_000)
  wake()
  await wait(150)
  expect(idsOf((await home.profile()).favorites?.movies)).toEqual([...FAVORITES, 'm7'])
})

test('a document from an older client, which drops the change times, is only verified once', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  const older = { ...(await home.account()), devices: [{ uuid: 'tv', timestamp: 9e9, logout: true }] }
  installFakeTimers()
  await tv.addOrUpdateDevice()
  await home.put('demo', 'profiles_v2.json', older)
  const reads = home.count('GET', 'profiles_v2')
  await vi.advanceTimersByTimeAsync(60_000)
  await eventually(() => expect(home.count('GET', 'profiles_v2')).toBe(reads + 1))
  await tv.drainPendingProfileIntents()
  await vi.advanceTimersByTimeAsync(180_000)
  expect(home.count('GET', 'profiles_v2')).toBe(reads + 1)
  // The device is still revoked.
  expect((await home.account()).devices).toMatchObject([{ uuid: 'tv', logout: true }])
})

test('a revoked device stays revoked after an outdated copy was written, until it signs in again', async () => {
  const home = await openHousehold()
  const [tv, phone] = [await home.annasDevice(), await home.annasDevice({ name: 'phone' })]
  await tv.addOrUpdateDevice()
  const older = await home.account()
  const isRevoked = async () => (await home.account()).devices?.find(({ uuid }) => uuid === 'tv')?.logout
  installFakeTimers()
  phone.connect(false)
  expect([await phone.revokeDevice('tv'), await isRevoked()]).toEqual([false, false])
  phone.connect(true)
  await phone.drainPendingProfileIntents()
  expect(await isRevoked()).toBe(true)
  await home.put('demo', 'profiles_v2.json', older)
  await vi.advanceTimersByTimeAsync(60_000)
  await eventually(async () => expect(await isRevoked()).toBe(true))

  await tv.removeOwnDevice()
  await tv.addOrUpdateDevice()
  await phone.drainPendingProfileIntents()
  expect(await isRevoked()).toBe(false)
})

const LISTS = /\/profiles(_v2)?\.json/

test('a list of profiles is lost once it was missing for an hour without interruption, and is restored from the device', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  installFakeTimers()
  const endOutage = home.rule({ path: LISTS, method: 'GET', status: 404 })
  void tv.updateProfile('b1', { name: 'Benno' })
  const stayMissingFor = async (minutes: number) => {
    for (let minute = 0; minute < minutes; minute++) {
      await vi.advanceTimersByTimeAsync(60_000)
      await tv.drainPendingProfileIntents()
    }
  }
  await stayMissingFor(40)
  // The television sleeps until the next evening.
  vi.setSystemTime(Date.now() + 20 * 3600_000)
  await stayMissingFor(40)
  expect(home.count('PUT', 'profiles_v2')).toBe(0)
  await stayMissingFor(25)
  endOutage()
  const { profiles, payperview } = await home.account()
  expect(profiles?.map(({ name }) => name)).toEqual(['Anna', 'Benno', 'Kids'])
  expect(payperview).toMatchObject({ movies: [{}, {}] })
})

test('two short outages of the storage, days apart, lose no profile and no purchase', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  tv.switchOff()
  installFakeTimers()
  const { storage } = tv
  for (let outage = 0; outage < 2; outage++) {
    vi.setSystemTime(Date.now() + 4 * 24 * 3600_000)
    const endOutage = home.rule({ path: LISTS, method: 'GET', status: 404 })
    const later = await home.startDevice({ storage })
    await expect(later.signIn('demo')).rejects.toThrow('404')
    // After a manual sign-in, the viewer is let in, but replaces nothing.
    later.allowNewProfileList()
    await later.signIn('demo')
    const work = Promise.all([later.addOrUpdateDevice(), later.addDefaultProfiles()])
    await fastForwardUntil(new Promise(resolve => setTimeout(resolve, 25_000)))
    endOutage()
    await fastForwardUntil(work)
    await later.drainPendingProfileIntents()
    later.switchOff()
  }
  const { profiles, payperview } = await home.account()
  expect(profiles?.map(({ name }) => name)).toEqual(['Anna', 'Ben', 'Kids'])
  expect(payperview).toMatchObject({ movies: [{}, {}] })
})

test('a device that is new to a household loses none of its documents in an outage of seconds, even without marker files', async () => {
  const home = await openHousehold()
  for (const marker of ['profile_known.json', 'profile_known-a1.json']) await home.put('demo', marker, {})
  installFakeTimers()
  const endOutage = home.rule({ path: /\/profile(s|s_v2|_a1)\.json/, method: 'GET', status: 404 })
  const tv = await home.startDevice()
  await tv.signIn('demo', 'a1')
  void tv.addDefaultProfiles()
  void tv.manageFavorite({ item: film('m7') })
  await fastForwardUntil(new Promise(resolve => setTimeout(resolve, 8000)))
  endOutage()
  await fastForwardUntil(new Promise(resolve => setTimeout(resolve, 100_000)))
  const [{ profiles, payperview }, { favorites }] = [await home.account(), await home.profile()]
  expect(profiles?.map(({ name }) => name)).toEqual(['Anna', 'Ben', 'Kids'])
  expect(payperview).toMatchObject({ movies: [{}, {}] })
  expect(idsOf(favorites?.movies)).toEqual([...FAVORITES, 'm7'])
})

test.each([
  ['a known profile', 'a1'],
  ['the default profile, and then moves to the first one', undefined],
])('while the list of profiles is not found after a manual sign-in, a favourite stays in %s', async (_, known) => {
  const home = await openHousehold()
  const storedFilm = async () => (await home.profile()).watchings?.movies?.find(({ _id }) => _id === 'm40')
  const filmBefore = await storedFilm()
  installFakeTimers()
  const endOutage = home.rule({ path: LISTS, method: 'GET', status: 404 })
  const tv = await home.startDevice()
  tv.allowNewProfileList()
  await tv.signIn('demo')
  void tv.addDefaultProfiles()
  await tv.choose(known ?? tv.store().allProfiles?.profiles?.[0]?.id ?? '')
  tv.manageFavorite({ item: film('m7') })
  void tv.watch('m40', 5)
  for (let minute = 0; minute < 4; minute++) {
    await vi.advanceTimersByTimeAsync(60_000)
    await fastForwardUntil(tv.drainPendingProfileIntents())
  }
  expect(tv.favoriteStatus(film('m7'))).toBe(true)
  endOutage()
  tv.store().setAllProfiles(await tv.getProfiles())
  await fastForwardUntil(tv.drainPendingProfileIntents())
  await eventually(() => expect(tv.waiting()).toEqual([]))
  expect((await home.account()).profiles?.map(({ id }) => id)).toEqual(['a1', 'b1', 'k1'])
  expect(idsOf((await home.profile()).favorites?.movies)).toEqual([...FAVORITES, 'm7'])
  // Only in the known profile did the viewer see the film's position, and restart the film on purpose.
  expect(await storedFilm()).toMatchObject(known ? { progress: { position: 5 } } : { ...filmBefore })
})

test('a document that was emptied is written again with the lists on the screen and a new change', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  await home.put('demo', 'profile_a1.json', {})
  installFakeTimers()
  await fastForwardUntil(tv.watch('m8', 100))
  const { watchings, favorites } = await home.profile()
  expect([idsOf(watchings?.movies)?.[0], idsOf(favorites?.movies)]).toEqual(['m8', FAVORITES])
})

test.each([
  ['are not found', { status: 404 }],
  ['cannot be read', { body: { success: false } }],
])('lists that %s when a device first opens them keep their entries and the position in a film', async (_, answer) => {
  const home = await openHousehold()
  const tv = await home.startDevice()
  const storedPosition = async (id: string) => {
    const entry = (await home.profile()).watchings?.movies?.find(({ _id }) => _id === id)
    return entry && 'progress' in entry ? (entry.progress as { position: number }).position : undefined
  }
  const positionBefore = Number(await storedPosition('m40'))
  expect(positionBefore).toBeGreaterThan(100)
  await tv.signIn('demo')
  const endOutage = home.rule({ path: 'profile_a1', method: 'GET', ...answer })
  tv.store().setProfile(await tv.getProfile('a1').catch(() => tv.getLocalProfile('a1')))
  tv.manageFavorite({ item: film('m7') })
  for (const position of [5, 15]) void tv.watch('m40', position)
  await eventually(() => expect(home.count('GET', 'profile_a1')).toBeGreaterThan(1))
  installFakeTimers()
  await fastForwardUntil(new Promise(resolve => setTimeout(resolve, 180_000)))
  expect(home.count('PUT', 'profile_a1')).toBe(0)
  vi.useRealTimers()
  endOutage()
  // The film continues, and is later restarted on purpose.
  for (const [position, stored] of [
    [25, positionBefore],
    [35, positionBefore],
    [5, 5],
  ] as const) {
    await tv.watch('m40', position)
    expect(await storedPosition('m40')).toBe(stored)
  }
  expect(idsOf((await home.profile()).favorites?.movies)).toEqual([...FAVORITES, 'm7'])
})

test('a burst of presses causes one write', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  tv.manageFavorite({ item: film('m7') })
  void tv.manageWatching({ data: film('m8'), isWatching: false })
  expect(tv.storedUnder('pendingProfileIntents')).toMatchObject([
    { kind: 'favorite', id: 'm7', desired: true, owner: 'demo', profileId: 'a1' },
    { kind: 'watchlist', id: 'm8', desired: true },
  ])
  await eventually(() => expect(tv.waiting()).toEqual([]))
  expect([home.count('GET', 'profile_a1'), home.count('PUT', 'profile_a1')]).toEqual([2, 1])
})

test('a press during a slow write is not undone by that write', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  home.rule({ path: 'profile_a1', method: 'PUT', delay: 300, times: 1 })
  tv.manageFavorite({ item: film('m7') })
  const written = tv.drainPendingProfileIntents()
  await eventually(() => expect(home.count('PUT', 'profile_a1')).toBe(1))
  tv.manageFavorite({ item: film('m7') })
  await written
  expect(tv.favoriteStatus(film('m7'))).toBe(false)
  await eventually(() => expect(tv.waiting()).toEqual([]))
  expect(idsOf((await home.profile()).favorites?.movies)).toEqual(FAVORITES)
})

test('only the newest position of each title and episode is kept, in the sequence in which they were watched', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  tv.connect(false)
  const series = { _id: 's1', _contentType: 'Series', streams: { url: 'with-a-token' } }
  for (const [_id, position] of [
    ['e1', 10],
    ['e2', 20],
    ['e1', 30],
  ] as const)
    await tv.manageWatching({
      data: series,
      isWatching: false,
      duration: 100,
      position,
      episode: { _id, childIndex: 0 },
    })
  await tv.watch('m8', 10)
  await tv.manageWatching({ data: film('m8'), isWatching: true })
  await tv.manageWatching({ data: film('m1'), isWatching: true })
  await tv.watch('m1', 0)
  const episodes = tv.storedUnder('pendingWatchings').filter(({ data }) => data._id === 's1')
  expect(episodes).toMatchObject([{ position: 20 }, { position: 30 }])
  expect(JSON.stringify(episodes)).not.toContain('with-a-token')

  tv.connect(true)
  await tv.drainPendingProfileIntents()
  await tv.watch('m9', 1)
  const { watchings } = await home.profile()
  expect(idsOf(watchings?.movies)?.slice(0, 3)).toEqual(['m9', 'm1', 'm18'])
  expect(watchings?.series?.[0]).toMatchObject({ children: [{ _id: 'e2' }, { _id: 'e1', position: 30 }] })
  expect([tv.getChildProgress(series, 'e1'), tv.getChildProgress(series, 'e9')]).toEqual([30, -1])
})

describe('a change is written to the account and the profile in which it was made', () => {
  test('when another profile is selected before the write', async () => {
    const home = await openHousehold()
    const tv = await home.annasDevice()
    home.rule({ path: '/d/e/m/o/', delay: 200 })
    const attempts = changeEverything(tv)
    tv.signOut()
    // This account has a profile of the same id.
    await tv.signIn('trial', 'a1')
    const { allProfiles, currentProfile } = tv.store()
    await attempts
    await expectEverythingStored(home)
    expect(tv.store()).toMatchObject({ allProfiles, currentProfile })
    expect(allProfiles?.payperview).toEqual({})
    expect(currentProfile.favorites?.movies).toEqual([])
    expect(home.count('PUT', '/t/r/i/a/l/')).toBe(0)
  })

  test('when the same user name signs in to another service', async () => {
    const home = await openHousehold()
    const tv = await home.annasDevice()
    const { application, setApplication } = tv.appStore.getState()
    home.rule({ path: '/d/e/m/o/', delay: 1000, times: 2 })
    const attempts = changeEverything(tv)
    await eventually(() => expect(home.count('GET', 'profile_a1.json')).toBe(2))
    tv.signOut()
    setApplication({ ...application, branding: { service: 'Two' } })
    await tv.signIn('demo', 'a1')
    await Promise.all([attempts, tv.drainPendingProfileIntents()])
    expect([tv.favoriteStatus(film('m7')), home.count('PUT', '/users/')]).toEqual([false, 0])

    setApplication(application)
    await tv.drainPendingProfileIntents()
    await expectEverythingStored(home)
  })

  test('when it is still pending at a sign-out', async () => {
    const home = await openHousehold()
    const tv = await home.annasDevice()
    tv.connect(false)
    await changeEverything(tv)
    await tv.signIn('trial', 'a1')
    expect(tv.favoriteStatus(film('m7'))).toBe(false)
    tv.manageFavorite({ item: film('m7') })
    tv.manageFavorite({ item: film('m7') })
    tv.connect(true)
    await tv.drainPendingProfileIntents()
    expect([tv.favoriteStatus(film('m7')), home.count('PUT', '/d/e/m/o/')]).toEqual([false, 0])

    await tv.signIn('demo', 'b1')
    await tv.drainPendingProfileIntents()
    await expectEverythingStored(home)
    expect(tv.store().currentProfile).toMatchObject({ id: 'b1', favorites: { movies: [] } })
  })
})

test('stored changes that cannot be applied are kept, and those of older clients are migrated', async () => {
  const home = await openHousehold()
  const favorite = (contentType: string) => ({ kind: 'favorite', contentType, id: 'm7', desired: true })
  const kept = {
    'playlist:unknown:merge': { kind: 'playlist', mutation: { op: 'merge', playlistId: 'p1' } },
    'favorite:Holograms:m7': favorite('Holograms'),
  }
  const intents = {
    a1: {
      ...kept,
      'favorite:Movies:m7': favorite('Movies'),
      'playlist:delete:pl_weekend': { kind: 'playlist', mutation: { op: 'delete', playlistId: 'pl_weekend' } },
    },
    z9: { 'favorite:Movies:m7': favorite('Movies') },
  }
  const storage = new Map([
    ['pendingProfileIntents', JSON.stringify(intents)],
    ['pendingWatchings', '{"a1":{"Movies":[null,{}]'],
  ])
  const tv = await home.annasDevice({ storage })
  await tv.drainPendingProfileIntents()
  expect((await home.profile()).favorites?.movies).toEqual([...FAVORITES, 'm7'])
  expect((await home.profile()).playlists?.custom?.map(({ id }) => id)).toEqual(['pl_walk'])
  expect(tv.storedUnder('pendingProfileIntents')).toMatchObject([
    ...Object.values(kept).map(change => ({ ...change, profileId: 'a1' })),
    { ...favorite('Movies'), profileId: 'z9' },
  ])
  expect(home.count('PUT', 'profile_z9')).toBe(0)
})

test('changes are written even if the device has no space to store them', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  tv.isStorageFull = true
  await changeEverything(tv)
  await expectEverythingStored(home)
})

test('deleting a profile empties its document, and removes its pending changes and its counts of genres and tags', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  tv.appStore.setState({ selectedLanguage: 'English' })
  await tv.writeRecommendation({ contentType: 'Movies', tags: [{ l: 'English', t: 'Sea' }] })
  expect([...tv.storage.keys()]).toContain('recommendations_Movies_a1')
  tv.connect(false)
  await tv.watch('m8', 10)
  expect(await tv.deleteProfile('a1')).toBe(false)
  tv.connect(true)
  await tv.drainPendingProfileIntents()
  expect((await home.account()).profiles?.map(({ id }) => id)).toEqual(['b1', 'k1'])
  expect(await home.profile()).toMatchObject({ favorites: { movies: [] }, watchings: { movies: [] }, searches: [] })
  await vi.waitFor(() => expect(tv.waiting()).toEqual([]))
})

test('a profile that another device has deleted gets none of its lists back', async () => {
  const home = await openHousehold()
  const [tv, phone] = [await home.annasDevice(), await home.annasDevice({ name: 'phone' })]
  installFakeTimers()
  await tv.watch('m8', 5)
  expect(await phone.deleteProfile('a1')).toBe(true)
  await tv.watch('m8', 10)
  expect(tv.store().allProfiles?.profiles?.map(({ id }) => id)).toEqual(['b1', 'k1'])
  for (let minute = 0; minute < 5; minute++) await vi.advanceTimersByTimeAsync(60_000)
  await eventually(() => expect(tv.waiting()).toEqual([]))
  expect(await home.profile()).toMatchObject({ favorites: { movies: [] }, watchings: { movies: [] } })
})

test('reminders, recordings, searches, counts and pruning in quick succession are all written', async () => {
  const home = await openHousehold()
  const tv = await home.annasDevice()
  const recorded = idsOf((await home.profile()).recordings) ?? []
  const program = { i: 'p1', n: 'News', s: 1, e: 2, mt: { ye: '2020', cr: { ac: [] } } }
  for (const i of ['p1', 'p2', 'p1', 'p3']) void tv.manageReminders('add', { program: { i } })
  void tv.manageReminders('delete', { program: { i: 'p2' } })
  for (const id of ['ch1', 'ch1', 'ch2']) void tv.manageRecordings('add', { channel: { id }, program })
  for (const text of ['news', 'sport', 'news', '  ']) tv.addSearchToHistory(text)
  tv.removeSearchFromHistory('harbour')
  const missing = ['favorites/movies/m41', 'watchings/series/s3']
  for (let day = 1; day <= 21; day++) tv.recordStaleEntries({ day, missing, reminders: ['p3'] })
  expect([tv.remindStatus('p1'), tv.remindStatus('p2'), tv.recordStatus('p1')]).toEqual([true, false, true])
  const drama = [
    { genre: 'Drama', language: 'English' },
    { genre: 'Drame', language: 'Français' },
  ]
  const labels = drama.map(({ genre, language }) => ({ t: genre, l: language }))
  await tv.setRecommendations([labels, [], [{ t: 'Crime', l: 'English' }]])

  const anna = await home.profile()
  expect(anna.reminders).toEqual([{ program: { i: 'p1' } }])
  expect(idsOf(anna.recordings)).toEqual([...recorded, 'ch1', 'ch2'])
  expect(anna.recordings?.at(-1)?.program?.mt).toEqual({ ye: '2020' })
  expect(anna.searches).toEqual(['news', 'sport', 'solberg'])
  expect([anna.favorites?.movies, anna.watchings?.series]).toEqual([['m25', 'm3'], []])
  expect(anna.recommendations).toMatchObject([{ genres: drama, count: 9 }, { count: 2 }, { count: 1 }])
  expect(tv.contentStore.getState().recommendations).toEqual(anna.recommendations)
})
