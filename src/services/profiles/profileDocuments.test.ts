import { expect, onTestFinished, test, vi } from 'vitest'
import type { ProfileData } from '../../base/schemas/profiles'
import { fastForwardUntil, film, idsOf, installFakeTimers, openHousehold } from './household.fixture'

test('a read returns the document or, if it is missing, none or a new one, and rejects if it fails', async () => {
  const home = await openHousehold()
  const tv = await home.startDevice()
  await tv.signIn('demo')
  expect((await tv.getMessages()).at(-1)).toMatchObject({ type: 'information' })
  expect(await tv.getProfiles('fresh')).toBeUndefined()
  expect(await tv.getProfile('z9')).toMatchObject({ id: 'z9', index: -1, favorites: { movies: [] } })
  for (const status of [403, 500]) {
    home.rule({ path: 'demo-profiles/users', status })
    await expect(tv.getProfiles()).rejects.toThrow(`${status}`)
    await expect(tv.getProfile('a1')).rejects.toThrow(`${status}`)
  }
  // A backend without this endpoint doesn't prove that the file is missing.
  home.rule({ path: 'presigned-url', status: 404 })
  await expect(tv.getProfile('b1')).rejects.toThrow('Presigned URL pair request failed: 404')
})

test('a deployment can declare that its storage responds with status 403 for missing files', async () => {
  const home = await openHousehold({ forbiddenMeansMissing: true })
  const tv = await home.startDevice()
  home.rule({ path: 'profile_a1', status: 403, times: 1 })
  expect((await tv.getProfile('a1', 'demo'))?.searches).toEqual(['harbour', 'solberg'])
  home.rule({ path: 'demo-profiles/users', status: 403 })
  expect(await tv.getProfiles('demo')).toBeUndefined()
})

test('a new account gets its default profiles once, whichever device opens it first', async () => {
  const home = await openHousehold()
  const [tv, phone] = [await home.startDevice(), await home.startDevice({ name: 'phone' })]
  installFakeTimers()
  for (const device of [tv, phone]) {
    await device.signIn('fresh')
    await fastForwardUntil(Promise.all([device.addKidsProfile(), device.addOrUpdateDevice()]))
  }
  expect((await home.account('fresh')).profiles).toBeUndefined()
  await fastForwardUntil(tv.addDefaultProfiles())
  await phone.addDefaultProfiles()
  await phone.addKidsProfile()
  const { profiles, devices } = await home.account('fresh')
  expect(profiles).toMatchObject([
    { name: 'TV User', code: '6092', parental: { index: 4 } },
    { isKidProfile: true, parental: { index: 0 } },
  ])
  expect(devices).toHaveLength(2)
  expect([tv.store().allProfiles?.profiles, phone.store().allProfiles?.profiles]).toEqual([profiles, profiles])
})

test('two devices that open a new account within seconds have the same profiles, and keep the changes of both', async () => {
  const home = await openHousehold()
  const phone = await home.startDevice({ name: 'phone' })
  await phone.signIn('fresh')
  installFakeTimers()
  const seconds = (count: number) => fastForwardUntil(new Promise(resolve => setTimeout(resolve, count * 1000)))
  void phone.addDefaultProfiles()
  await seconds(4)
  const tv = await home.startDevice()
  await tv.signIn('fresh')
  void tv.addDefaultProfiles()
  const [{ id = '' } = {}] = tv.store().allProfiles?.profiles ?? []
  await tv.choose(id)
  await tv.watch('m8', 300)
  await seconds(100)
  expect((await home.account('fresh')).profiles).toMatchObject([{ id }, { isKidProfile: true }])
  expect((await home.profile('fresh', id)).watchings?.movies).toMatchObject([{ _id: 'm8' }])
})

test.each([
  ['its list of profiles', /\/profiles(_v2)?\.json/],
  ['any document', /demo-profiles\/users/],
])('a new device that does not find %s for a quarter of an hour overwrites nothing', async (_, path) => {
  const home = await openHousehold()
  const tv = await home.startDevice()
  installFakeTimers()
  const endOutage = home.rule({ path, method: 'GET', status: 404 })
  await tv.signIn('demo')
  void tv.addOrUpdateDevice()
  void tv.addDefaultProfiles()
  const { profiles: [first] = [] } = tv.store().allProfiles ?? {}
  expect(first).toMatchObject({ name: 'TV User' })
  await tv.choose(first?.id ?? '')
  void tv.watch('m8', 300)
  for (let minute = 0; minute < 15; minute++) {
    await vi.advanceTimersByTimeAsync(60_000)
    await tv.drainPendingProfileIntents()
  }
  endOutage()
  await tv.drainPendingProfileIntents()
  const { profiles, payperview } = await home.account()
  expect(profiles?.map(({ id }) => id)).toEqual(['a1', 'b1', 'k1'])
  expect(payperview).toMatchObject({ movies: [{}, {}] })
  expect(tv.store().allProfiles?.profiles).toEqual(profiles)
})

test('a new customer with a user name that the device knows starts without documents', async () => {
  const home = await openHousehold()
  const tv = await home.startDevice()
  tv.invalidateForNewCustomer('demo', 'one')
  await tv.signIn('demo')
  tv.signOut()
  home.rule({ path: /\/profiles(_v2)?\.json/, method: 'GET', status: 404 })
  tv.invalidateForNewCustomer('demo', 'one')
  await expect(tv.getProfiles('demo')).rejects.toThrow('404')
  tv.invalidateForNewCustomer('demo', 'another')
  expect(await tv.getProfiles('demo')).toBeUndefined()
})

test('a guest whose list of profiles was lost can sign in again', async () => {
  const home = await openHousehold()
  // The guest's name is half of the device's id.
  const [name, owner] = ['tvtv', 'tv']
  await home.put(owner, 'profiles_v2.json', { profiles: [{ id: 'a' }] })
  const tv = await home.startDevice({ name })
  await tv.signIn(owner)
  home.rule({ path: /\/profiles(_v2)?\.json/, method: 'GET', status: 404 })
  const later = await home.startDevice({ name, storage: tv.storage })
  expect(await later.getProfiles(owner)).toBeUndefined()
})

test('a legacy list does not replace the current one while that is temporarily missing', async () => {
  const home = await openHousehold()
  await home.put('demo', 'profiles.json', { profiles: [{ id: 'a1', name: 'Anna' }] })
  const tv = await home.startDevice()
  const endOutage = home.rule({ path: 'profiles_v2.json', method: 'GET', status: 404 })
  await tv.signIn('demo')
  installFakeTimers()
  const change = tv.addOrUpdateDevice()
  await fastForwardUntil(new Promise(resolve => setTimeout(resolve, 10_000)))
  endOutage()
  await fastForwardUntil(change)
  expect((await home.account()).profiles?.map(({ id }) => id)).toEqual(['a1', 'b1', 'k1'])
})

test('a legacy list moves to the new file with the fields of other clients, but without unused devices', async () => {
  const home = await openHousehold()
  const hoursAgo = (hours: number) => Math.floor(Date.now() / 1000) - hours * 3600
  await home.put('fresh', 'profiles.json', {
    household: 'theirs',
    profiles: [
      { id: 'a', name: 7, clock: '12h', mood: 'calm' },
      null,
      { id: 'k', IsKidProfile: true },
      { id: 'l', isKidProfile: true },
    ],
    devices: [
      { uuid: 'tv', token: 'kept', logout: true, timestamp: hoursAgo(50) },
      { uuid: 'stale', timestamp: hoursAgo(50) },
      { uuid: 'lost', timestamp: hoursAgo(50), logout: true },
      { uuid: 'recent', timestamp: hoursAgo(47) },
      { uuid: 'undated' },
    ],
  })
  await home.put('fresh', 'profile_a.json', { migratedV11: true, theirs: [1], favorites: { books: ['b'], movies: 3 } })
  const tv = await home.startDevice()
  await tv.signIn('fresh', 'a')
  installFakeTimers()
  await fastForwardUntil(
    Promise.all([tv.addOrUpdateDevice(), tv.updateProfile('a', { audio: 'de' }), tv.watch('m1', 1)]),
  )
  const account = await home.account('fresh')
  expect(account.profiles).toEqual([
    { id: 'a', name: '7', clock: '24 Hour', mood: 'calm', audio: 'de' },
    { id: 'k', isKidProfile: true, clock: '24 Hour' },
  ])
  expect(account).toMatchObject({
    household: 'theirs',
    devices: [{ token: 'kept', logout: false }, { uuid: 'lost', logout: true }, { uuid: 'recent' }],
  })
  expect(await home.profile('fresh', 'a')).toMatchObject({ theirs: [1], favorites: { books: ['b'], movies: [] } })
})

test('a phone starts offline from its copies and pending changes, and a sign-out removes the copies', async () => {
  const home = await openHousehold()
  const phone = await home.annasDevice({ platform: 'android' })
  phone.manageFavorite({ item: film('m7') })
  phone.switchOff()
  await home.stopServer()

  const offline = await home.startDevice({ platform: 'android', storage: phone.storage, files: phone.files })
  offline.connect(false)
  await offline.signIn('demo', 'a1')
  expect(offline.store().currentProfile.name).toBe('Anna')
  expect(['m25', 'm7'].map(id => offline.favoriteStatus(film(id)))).toEqual([true, true])
  expect(await offline.getProfile('b1')).toBeUndefined()
  const { application, setApplication } = offline.appStore.getState()
  setApplication({ ...application, client: 'Other' })
  expect(await offline.getProfile('a1')).toBeUndefined()
  setApplication(application)
  expect([...offline.files.keys()]).toEqual(['demo-profiles_v2.json', 'demo-profile_a1.json'])
  offline.signOut()
  await vi.waitFor(() => expect(offline.files.size).toBe(0))
  const remainingKeys = [...offline.storage.keys()].filter(key => !/^(knownDocuments|heardTime)/.test(key))
  expect(remainingKeys).toEqual([expect.stringMatching(/^pendingProfileIntents/)])
  expect([...offline.storage.keys()].join()).not.toContain('demo')
})

test.each([
  ['androidtv', [false, true]],
  ['android', [true, true]],
] as const)('of lists that cannot be read, an %s still shows its copy and its changes', async (platform, expected) => {
  const home = await openHousehold()
  const device = await home.annasDevice({ platform })
  await home.put('demo', 'profile_a1.json', [])
  device.manageFavorite({ item: film('m7') })
  await device.drainPendingProfileIntents()
  device.switchOff()
  const restarted = await home.startDevice({ ...device, platform })
  await restarted.signIn('demo')
  await expect(restarted.getProfile('a1')).rejects.toThrow()
  restarted.store().setProfile(await restarted.getLocalProfile('a1'))
  expect(['m25', 'm7'].map(id => restarted.favoriteStatus(film(id)))).toEqual(expected)
  expect(await home.profile()).toEqual([])
})

test('without a profiles bucket, files are read at their public URL and written with a signature', async () => {
  const home = await openHousehold({ accessKeyId: 'KEY', secretAccessKey: 'secret' })
  const tv = await home.startDevice()
  const { application } = tv.appStore.getState()
  const service = { hostname: 'one.eu.example.org', label: 'one', region: 'eu' }
  tv.appStore.getState().setApplication({ ...application, storage: { service, profiles: [] } })
  const storage = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async () => Response.json({ profiles: [{ id: 'a' }] }))
  onTestFinished(() => storage.mockRestore())
  await tv.signIn('ab c-12')
  expect(await tv.deleteProfile('a')).toBe(true)

  const calls = storage.mock.calls.filter(([url]) => !`${url}`.includes('known'))
  const sent = Object.fromEntries(calls.map(([url, options]) => [options?.method ?? 'GET', { url, ...options }]))
  expect(sent).toMatchObject({
    GET: { url: 'https://one.eu.example.org/demo-main-one/users/a/b/c/1/2/profiles_v2.json', cache: 'no-cache' },
    PUT: { url: 'https://eu.example.org/one/users/a/b/c/1/2/profiles_v2.json' },
    DELETE: { url: 'https://eu.example.org/one/users/a/b/c/1/2/profile_a.json' },
  })
  expect(Object.fromEntries(new Headers(sent.PUT?.headers))).toMatchObject({
    'x-amz-acl': 'public-read',
    authorization: expect.stringMatching(/^AWS4-HMAC-SHA256 Credential=KEY\/\d{8}\/eu\/s3\//),
  })
})

test('a device whose clock is years ahead signs with the time of the storage, and removes no other device', async () => {
  const home = await openHousehold({ accessKeyId: 'KEY', secretAccessKey: 'secret' })
  const tv = await home.startDevice()
  const { application } = tv.appStore.getState()
  const service = { hostname: 'one.eu.example.org', label: 'one', region: 'eu' }
  tv.appStore.getState().setApplication({ ...application, storage: { service, profiles: [] } })
  const dates: (string | null)[] = []
  const phone = { uuid: 'phone', timestamp: Date.UTC(2020, 1, 29, 11) / 1000 }
  let written: BodyInit | null | undefined
  const storage = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    if (options?.method !== 'PUT' || `${url}`.includes('known'))
      return Response.json({ profiles: [{ id: 'a' }, { id: 'b' }], devices: [phone] })
    const date = new Headers(options.headers).get('x-amz-date')
    dates.push(date)
    written = options.body
    if (date?.startsWith('20200229T1200')) return new Response()
    const fault = '<Code>RequestTimeTooSkewed</Code><ServerTime>2020-02-29T12:00:00Z</ServerTime>'
    return new Response(`<Error>${fault}</Error>`, { status: 403 })
  })
  onTestFinished(() => storage.mockRestore())
  await tv.signIn('ann')
  expect(await tv.addOrUpdateDevice()).toBe(true)
  expect(JSON.parse(`${written}`).devices).toMatchObject([phone, { uuid: 'tv' }])
  expect(await tv.updateProfile('b', { audio: 'de' })).toBe(true)
  expect(dates).toHaveLength(3)
})

test('an offline change from a clock that is an hour slow replaces an older one, although only a write reveals the time', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const home = await openHousehold({ accessKeyId: 'KEY', secretAccessKey: 'secret' })
  const tv = await home.startDevice()
  const { application } = tv.appStore.getState()
  const service = { hostname: 'one.eu.example.org', label: 'one', region: 'eu' }
  tv.appStore.getState().setApplication({ ...application, storage: { service, profiles: [] } })
  const serviceTime = () => new Date(Date.now() + 3_600_000).toISOString()
  let profile: ProfileData = { id: 'a', favorites: { movies: [] } }
  const storage = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    if (options?.method !== 'PUT')
      return Response.json(`${url}`.includes('_v2') ? { profiles: [{ id: 'a' }] } : profile)
    const isSlow = `${new Headers(options.headers).get('x-amz-date')}` < serviceTime().replace(/[:-]|\.\d{3}/g, '')
    if (isSlow) return new Response(`<Error><ServerTime>${serviceTime()}</ServerTime></Error>`, { status: 403 })
    if (`${url}`.endsWith('profile_a.json')) profile = JSON.parse(`${options.body}`)
    return new Response()
  })
  onTestFinished(() => storage.mockRestore())
  await tv.signIn('ann', 'a')
  tv.connect(false)
  tv.manageFavorite({ item: film('m7') })
  // Another device has added the film and removed it, half an hour before.
  const removedAt = Date.parse(serviceTime()) - 1_800_000
  profile = { ...profile, lastChanges: { since: 0, times: { 'favorites\nmovies\nm7': removedAt } } }
  vi.setSystemTime(Date.now() + 7_200_000)
  tv.connect(true)
  await tv.drainPendingProfileIntents()
  expect(idsOf(profile.favorites?.movies)).toEqual(['m7'])
})
