// Runs against the demo operator.
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { signedDocumentAddress } from '../../../../demo/accounts/documents'
import { createDemoServer, type DemoServer } from '../../../../demo/server'
import { stubPlatform } from '../../../base/app/deployment/platform.fixture'
import { inMemoryDocuments } from '../../../base/host/stored/documents.fixture'
import { inMemoryLocalStorage } from '../../../base/host/stored/localStorage.fixture'

// The timeout is long, because each device loads the application again.
vi.setConfig({ testTimeout: 30_000 })

const { setTimeout: wait } = globalThis
let operator: DemoServer
let origin: string
let dataFolder: string

beforeEach(async () => {
  dataFolder = mkdtempSync(join(tmpdir(), 'velqora-sign-in-'))
  operator = createDemoServer({ dataFolder })
  origin = (await operator.listen(0)).address
  // Shortens some delays, such as those before a retry.
  vi.stubGlobal('setTimeout', (work: () => void, ms = 0, ...rest: []) => {
    const isShortened = ms === 1000 || ms === 3000 || (ms > 11_000 && ms <= 12_000)
    return wait(work, isShortened ? 10 : ms, ...rest)
  })
})

afterEach(async () => {
  // Waits until the device is registered, which happens in the background.
  await (await import('../../profiles/documentSync')).drainPendingProfileIntents()
  await operator.close()
  rmSync(dataFolder, { recursive: true, force: true, maxRetries: 3 })
  vi.unstubAllGlobals()
})

const countRequests = (part: string, method?: string) =>
  operator.requests.filter(request => request.path.includes(part) && (!method || request.method === method)).length

async function openDevice(platform = 'androidtv') {
  stubPlatform(platform)
  const documents = inMemoryDocuments()
  vi.doMock('../../../base/host/stored/documents', () => ({ documents }))
  const api = `${origin}/api/v1`
  const production = { appApi: api, authApi: api, reportingApi: api, proxy: `${origin}/proxy/` }
  const addresses = { production, contentCdn: `${origin}/content/`, storageCdn: `${origin}/storage` }
  Object.assign(window, { localStorage: inMemoryLocalStorage(), addresses, document: new EventTarget() })

  const { appStore } = await import('../../../base/app/stores/appStore')
  const { authStore } = await import('../../../base/app/stores/authStore')
  const { deviceStore } = await import('../../../base/app/stores/deviceStore')
  const { profileStore } = await import('../../../base/app/stores/profileStore')
  const { retrieveJson } = await import('../../../base/app/stores/jsonStorage')
  const { getUserIp } = await import('./signIn')
  const descriptor = await fetch(`${origin}/content/donotremove/kortam/domains/com.velqora.apps/app.json`)
  appStore.getState().setApplication(await descriptor.json())
  deviceStore.setState({ isConnectedToNetwork: true, uniqueId: 'this-device' })

  async function signIn(username: string, options: object = {}) {
    const result = await getUserIp({ username, password: 'demo', retryCount: 1, ...options })
    return result.success ? 'accepted' : result.code
  }
  return { appStore, authStore, deviceStore, profileStore, retrieveJson, getUserIp, signIn }
}

test.each([
  ['trial', 'accepted', true],
  ['gracing', 'accepted', true],
  ['fresh', 'accepted', true],
  ['nobody', 'error_credentials', false],
  ['gone', 'error_credentials', false],
  ['disabled', 'error_disabled', false],
  ['cancelled', 'error_cancelled', true],
  ['frozen', 'error_auth_unknown', true],
  ['full', 'error_devices', true],
  ['office', 'error_network', true],
])('a sign-in as "%s" returns %s; the account is stored: %s', async (username, outcome, isRemembered) => {
  const { signIn, retrieveJson, authStore } = await openDevice()
  expect(await signIn(username)).toBe(outcome)
  expect(await retrieveJson('UserID')).toBe(isRemembered ? username : undefined)
  expect(authStore.getState().autoLogin).toBe(outcome === 'accepted')
})

test.each([
  [{ path: 'ip.php', status: 500 }, 'error_outage', 'accepted'],
  [{ path: 'ip.php', body: {} }, 'error_ipaddress', 'accepted'],
  [{ path: 'location.php', status: 500 }, 'accepted', 'accepted'],
  [{ path: 'auth/login', status: 503 }, 'error_outage', 'accepted'],
  [{ path: 'auth/login', status: 429, body: {} }, 'error_too_often', 'accepted'],
  [{ path: 'auth/login', body: '<html>' }, 'error_outage', 'accepted'],
  [{ path: 'auth/login', status: 401, body: 'Unauthorized' }, 'error_credentials', 'accepted'],
  [{ path: 'auth/login', status: 410, body: 'Gone' }, 'error_auth_unknown', 'accepted'],
  [{ path: 'auth/login', body: { success: true } }, 'error_auth_unknown', 'accepted'],
  [{ path: 'auth/login', body: { success: true, user: { status: 'active' } } }, 'error_product', 'accepted'],
  [{ path: 'products', status: 404 }, 'error_product', 'accepted'],
  [{ path: 'products', status: 403 }, 'error_product', 'accepted'],
  [{ path: 'products', status: 503 }, 'error_outage', 'accepted'],
  [{ path: 'products', body: { message: 'Slow down' } }, 'error_outage', 'accepted'],
  [{ path: 'products', body: { settings: { ip_access: [] } } }, 'error_network', 'accepted'],
  [{ path: 'products', body: { settings: { devices: {} } } }, 'error_network', 'accepted'],
  [{ path: 'profiles_v2', status: 500 }, 'error_outage', 'accepted'],
  [{ path: 'profiles_v2', body: { success: false } }, 'error_outage', 'accepted'],
  [{ path: 'profiles_v2', body: { profiles: [{ id: 'a', deleted: true }] } }, 'error_delete', 'error_delete'],
])(
  'with the response %j a sign-in returns %s, and a check of a signed-in account %s',
  async (rule, outcome, ofCheck) => {
    const { signIn } = await openDevice()
    operator.rule(rule)
    expect(await signIn('demo')).toBe(outcome)
    expect(await signIn('demo', { checkUser: true })).toBe(ofCheck)
    if (outcome !== 'accepted') expect(countRequests('', 'PUT')).toBe(0)
  },
)

const GATEWAY_PAGE = { status: 403, body: '<html>Access denied</html>' }

test.each([
  ['ip.php', 'requestRefused', 'outage', 'requestRefused'],
  // Only a 401 or the service's own refusal counts against the account.
  ['auth/login', 'accountRefused', 'outage', 'requestRefused'],
  // A 403 for the product's file counts as a refusal, even if its body is an HTML page.
  ['products', 'requestRefused', 'requestRefused', 'outage'],
  // A 404 for the list of profiles counts as an outage: the account has signed in before, so the list must exist.
  ['profiles_v2', 'requestRefused', 'outage', 'outage'],
])(
  'a start is retried during every outage of %s, and otherwise returns the reason',
  async (path, refused, ofGatewayPage, gone) => {
    const { signIn, getUserIp } = await openDevice()
    await signIn('demo')
    const causeWith = async (response: object) => {
      const recover = operator.rule({ path, ...response })
      const { cause } = await getUserIp({ username: 'demo', password: 'demo', retryCount: 1 })
      recover()
      return cause
    }
    for (const status of [408, 429, 500, 503]) expect(await causeWith({ status })).toBe('outage')
    expect(await causeWith({ body: '<html>Welcome</html>' })).toBe('outage')
    for (const status of [400, 403]) expect(await causeWith({ status })).toBe('requestRefused')
    expect(await causeWith({ status: 401 })).toBe(refused)
    expect(await causeWith({ body: { success: false } })).toBe(refused)
    expect(await causeWith(GATEWAY_PAGE)).toBe(ofGatewayPage)
    expect(await causeWith({ status: 404 })).toBe(gone)
  },
)

test('a television signs out only if the product has been missing for more than a minute', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const { signIn } = await openDevice()
  await signIn('demo')
  const checkAfter = async (seconds: number, status: number) => {
    vi.setSystemTime(Date.now() + seconds * 1000)
    const recover = operator.rule({ path: 'products', status })
    return signIn('demo', { checkUser: true }).finally(recover)
  }
  for (const status of [404, 410, 404]) expect(await checkAfter(10, status)).toBe('accepted')
  for (const status of [403, 404, 429, 410, 408, 404]) expect(await checkAfter(70, status)).toBe('accepted')
  expect(await checkAfter(70, 410)).toBe('error_product')
})

test.each([
  ...[400, 401, 403, 408, 410].map((status): [number, string] => [status, '<html>Access denied</html>']),
  [400, 'Bad Request'],
  [403, '{"message":"Forbidden"}'],
  [404, '{"error":"no Route matched with those values"}'],
  [404, 'default backend - 404'],
])(
  'where guests may watch, a customer stays signed in after a start with the response %i %s of a gateway',
  async (status, body) => {
    const { authStore } = await openDevice()
    const { signInOrRegisterGuest } = await import('../signInMethods/guestSignIn')
    authStore.setState({ userId: 'demo', pass: 'demo', autoLogin: true })
    operator.rule({ path: 'auth/login', status, body })
    expect(await signInOrRegisterGuest()).toMatchObject({ success: false })
    expect(authStore.getState()).toMatchObject({ userId: 'demo', pass: 'demo' })
    expect(countRequests('register')).toBe(0)
  },
)

test.each([
  [401, 'Unauthorized'],
  [404, '{"message":"User not found"}'],
])('a guest whose account was removed is registered again after the response %i %s', async (status, body) => {
  const { authStore } = await openDevice()
  const { guestCredentials } = await import('../signInMethods/guestAccount')
  const { signInOrRegisterGuest } = await import('../signInMethods/guestSignIn')
  authStore.setState({ ...guestCredentials('this-device'), autoLogin: true })
  operator.rule({ path: 'auth/login', status, body, times: 1 })
  expect(await signInOrRegisterGuest()).toEqual({ success: true })
  expect(countRequests('register/register')).toBe(1)
})

test('a sign-in succeeds although the first request to each endpoint is lost', async () => {
  const { signIn } = await openDevice('android')
  const lost = new Set<string>()
  const { fetch } = globalThis
  vi.stubGlobal('fetch', async (address: string, options?: RequestInit) => {
    const { pathname } = new URL(address)
    if (lost.has(pathname)) return fetch(address, options)
    lost.add(pathname)
    throw new TypeError('Failed to fetch')
  })
  expect(await signIn('pending', { retryCount: 2 })).toBe('accepted')
  expect([...lost].join()).toMatch(/ip\.php.*location\.php.*login.*devicetoken.*announce.*products.*proxy/)
})

test('the IP address and the location are requested at the same time', async () => {
  const { signIn } = await openDevice()
  const { fetch } = globalThis
  let onLocationRequest = () => {}
  const locationRequest = new Promise<void>(resolve => {
    onLocationRequest = resolve
  })
  vi.stubGlobal('fetch', async (address: string, options?: RequestInit) => {
    if (address.includes('location.php')) onLocationRequest()
    if (address.includes('ip.php')) await locationRequest
    return fetch(address, options)
  })
  expect(await signIn('demo')).toBe('accepted')
})

test('a viewer is only refused for the country after a successful lookup of the location', async () => {
  const { signIn, appStore } = await openDevice()
  const both = async () => [await signIn('abroad'), await signIn('abroad', { checkUser: true })]
  const locationResponds = (rule: object) => operator.rule({ path: 'location.php', ...rule })
  locationResponds({ status: 500 })
  expect(await both()).toEqual(['error_network', 'accepted'])

  locationResponds({ body: { country: 'NO', city: null } })
  expect(await both()).toEqual(['accepted', 'accepted'])
  locationResponds({ status: 500 })
  expect(await both()).toEqual(['accepted', 'accepted'])
  expect(appStore.getState().countryIso2).toBe('NO')

  locationResponds({ body: { country: 'NL', city: 'DELFT' } })
  expect(await both()).toEqual(['error_country', 'error_country'])
  locationResponds({ status: 500 })
  expect(await both()).toEqual(['error_network', 'accepted'])
})

test('a start goes on with the last known country, and signs out if the viewer turns out to be abroad', async () => {
  const { signIn, appStore, authStore } = await openDevice()
  const { getOwner } = await import('../../profiles/owner')
  operator.rule({ path: 'location.php', body: { country: 'NO' }, times: 1 })
  expect(await signIn('abroad')).toBe('accepted')
  operator.rule({ path: 'location.php', body: { country: 'NL' }, delay: 500 })
  expect(await signIn('abroad')).toBe('accepted')
  expect([appStore.getState().countryIso2, getOwner()]).toEqual(['NO', 'abroad'])
  await expect.poll(getOwner).toBe('')
  expect(authStore.getState().autoLogin).toBe(false)
  // An outdated country doesn't refuse a viewer who is back.
  operator.rule({ path: 'location.php', body: { country: 'NO' }, delay: 500 })
  expect(await signIn('abroad')).toBe('accepted')
})

test.each([
  ['', 'error_devicetype'],
  ['?connect=true', 'accepted'],
])('a browser that the subscription excludes, opened with "%s", returns %s', async (search, outcome) => {
  const { signIn } = await openDevice('web')
  Object.assign(window, { location: new URL(search, 'https://tv.example') })
  const settings = { devices: { web: { osx: false, windows: false } }, ip_access: [] }
  operator.rule({ path: 'products', body: { settings } })
  expect(await signIn('demo')).toBe(outcome)
})

test.each(['androidtv', 'android', 'web'])('a check of the account on %s refreshes the product', async platform => {
  const { signIn, appStore } = await openDevice(platform)
  await signIn('demo')
  const { product } = appStore.getState()
  operator.rule({ path: 'products', body: { ...product, bundles: { movies: ['more'] } } })
  expect(await signIn('demo', { checkUser: true })).toBe('accepted')
  expect(appStore.getState().product?.bundles).toEqual({ movies: ['more'] })
  // A gateway's response doesn't replace the product.
  operator.rule({ path: 'products', body: { message: 'Slow down' } })
  expect(await signIn('demo', { checkUser: true })).toBe('accepted')
  expect(appStore.getState().product?.bundles).toEqual({ movies: ['more'] })
})

test('a sign-in is retried after a server error, but not after a refusal', async () => {
  const { signIn, getUserIp } = await openDevice()
  operator.rule({ path: 'auth/login', status: 503, times: 1 })
  expect(await signIn('demo', { retryCount: undefined })).toBe('accepted')

  operator.requests.length = 0
  const refusals = [
    [401, { message: 'Locked' }, 'Locked'],
    [401, { error: '', message: 'Locked' }, expect.not.stringContaining('Locked')],
    [401, { message: 'Unauthorized' }, expect.not.stringContaining('Unauthorized')],
    [422, { success: false, error: 'Please call us.' }, 'Please call us.'],
  ] as const
  for (const [status, body, error] of refusals) {
    operator.rule({ path: 'auth/login', status, body })
    expect(await getUserIp({ username: 'Дима', password: 'ü' })).toMatchObject({ success: false, error })
  }
  expect(countRequests('auth/login')).toBe(refusals.length)
})

test('a sign-in stores the location, the stream keys and this device', async () => {
  const { signIn, appStore, authStore } = await openDevice()
  const settings = { devices: {}, ip_access: [], max_allowed_devices: 1 }
  operator.rule({ path: 'products', body: { settings, sec: { token: { ak: 'deabc' } } } })
  await signIn('demo')
  expect(appStore.getState()).toMatchObject({ city: 'Amsterdam', country: 'The Netherlands', countryIso2: 'NL' })
  expect(authStore.getState()).toMatchObject({ walletBalance: 25, tk: { ak: 'abcde', akl: '', fl: '' } })
  const stored = () => fetch(signedDocumentAddress(origin, 'demo', 'profiles_v2.json')).then(r => r.json())
  await expect.poll(stored).toMatchObject({ devices: [{ uuid: 'this-device' }], profiles: { length: 3 } })
})

const anna = { id: 'a1', name: 'Anna' }
const kids = { id: 'k1', isKidProfile: true }
const seenDevices = [{ uuid: 'living-room', timestamp: 1 }]

test.each([
  [
    'has none',
    { profiles: [anna], devices: seenDevices },
    true,
    [anna, { isKidProfile: true, parental: { index: 1 } }],
  ],
  ['has one', { profiles: [anna, kids], devices: seenDevices }, true, [anna, kids]],
  ['has none, and the operator offers none', { profiles: [anna], devices: seenDevices }, false, [anna]],
  ['has no device yet', { profiles: [anna], devices: [] }, true, [anna]],
  ['has no profiles yet', { devices: seenDevices }, true, undefined],
])(
  'a kids profile is only added where it is missing and offered: an account that %s',
  async (_, document, enable_kids_profile, profiles) => {
    const { signIn, appStore, profileStore } = await openDevice()
    const address = signedDocumentAddress(origin, 'demo', 'profiles_v2.json')
    await fetch(address, { method: 'PUT', body: JSON.stringify(document) })
    const { application, setApplication } = appStore.getState()
    setApplication({ ...application, settings: { enable_kids_profile, kids_profile_age_rating: '7+' } })

    expect(await signIn('demo')).toBe('accepted')
    const shown = profileStore.getState().allProfiles?.profiles
    expect({ profiles: shown }).toMatchObject({ profiles })
    const stored = () => fetch(address).then(response => response.json())
    await expect.poll(stored).toMatchObject({ devices: [{ uuid: 'this-device' }] })
    expect((await stored()).profiles).toEqual(shown)
  },
)

test.each([
  ['demo', true],
  ['fresh', false],
])(
  'after a session as "demo" without a sign-out, "%s" finds its last question to the assistant: %s',
  async (username, isKept) => {
    const { signIn, retrieveJson } = await openDevice()
    const { storeJson } = await import('../../../base/app/stores/jsonStorage')
    await storeJson('UserID', 'demo')
    await storeJson('last_ai_message', { message: 'Something sad, please' })
    await signIn(username)
    expect((await retrieveJson('last_ai_message')) !== undefined).toBe(isKept)
  },
)

test('another account gets no data of the previous one', async () => {
  const { signIn, profileStore } = await openDevice()
  await signIn('demo')
  expect(profileStore.getState().allProfiles?.payperview).toHaveProperty('movies.length', 2)
  await signIn('fresh')
  expect(profileStore.getState().allProfiles?.payperview ?? {}).toEqual({})
})

test.each(['ip.php', 'auth/login', 'products', 'profiles_v2'])(
  'a sign-out during the request of %s is not undone by the response',
  async path => {
    const { signIn, authStore, appStore, profileStore, retrieveJson } = await openDevice()
    const { signOut } = await import('../signOut')
    const remove = operator.rule({ path, delay: 200, times: 1 })
    const outcome = signIn('demo')
    await vi.waitUntil(() => operator.rules.length === 0, { interval: 5, timeout: 3000 }).finally(remove)
    signOut()
    expect(await outcome).toBe('overtaken')
    expect([authStore.getState().user, appStore.getState().product]).toEqual([null, null])
    expect([profileStore.getState().allProfiles, await retrieveJson('AutoLogin')]).toEqual([null, false])
  },
)

test.each([
  ['its next start', 'accepts', {}],
  ['a check of the account', 'accepts', { checkUser: true }],
  ['its next start', 'rejects', {}],
])(
  'a revoked device signs out at %s, and the password readmits it, while the storage %s writes',
  async (_, storage, options) => {
    const { signIn, authStore, retrieveJson } = await openDevice()
    const address = signedDocumentAddress(origin, 'demo', 'profiles_v2.json')
    const ownRecord = async () => {
      const { devices } = await fetch(address).then(response => response.json())
      return devices.find(({ uuid }: { uuid: string }) => uuid === 'this-device')
    }
    await signIn('demo')
    await expect.poll(ownRecord).toMatchObject({ logout: false })
    const { revokeDevice } = await import('../../profiles/allProfiles')
    const { getOwner } = await import('../../profiles/owner')
    expect(await revokeDevice('this-device')).toBe(true)

    const recover =
      storage === 'rejects' ? operator.rule({ path: 'profiles_v2', method: 'PUT', status: 500 }) : undefined
    await signIn('demo', options)
    await expect.poll(getOwner).toBe('')
    expect(authStore.getState()).toMatchObject({ userId: '', pass: '', autoLogin: false })
    expect([await retrieveJson('UserID'), await retrieveJson('Pass'), await retrieveJson('AutoLogin')]).toEqual([
      '',
      '',
      false,
    ])
    await expect.poll(ownRecord).toEqual(recover && expect.objectContaining({ logout: true }))

    // The second sign-in is that of the next start.
    expect([await signIn('demo'), await signIn('demo')]).toEqual(['accepted', 'accepted'])
    recover?.()
    await (await import('../../profiles/documentSync')).drainPendingProfileIntents()
    await expect.poll(ownRecord).toMatchObject({ logout: false })
  },
)

test('a revoked device stays revoked, even if its last use was still a pending change', async () => {
  const { signIn } = await openDevice()
  const { getOwner } = await import('../../profiles/owner')
  const { drainPendingProfileIntents } = await import('../../profiles/documentSync')
  await signIn('demo')
  await drainPendingProfileIntents()
  const recover = operator.rule({ path: 'profiles_v2', method: 'PUT', status: 500 })
  await signIn('demo')
  await drainPendingProfileIntents()
  recover()

  const address = signedDocumentAddress(origin, 'demo', 'profiles_v2.json')
  const { devices, ...document } = await fetch(address).then(response => response.json())
  const revokedDevices = devices.map((device: object) => ({ ...device, logout: true }))
  await fetch(address, { method: 'PUT', body: JSON.stringify({ ...document, devices: revokedDevices }) })
  await signIn('demo')
  await expect.poll(getOwner).toBe('')
})

test('a television that only plays films stays in the device list of a full account', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'performance'] })
  onTestFinished(() => void vi.useRealTimers())
  const { signIn, authStore } = await openDevice()
  const { Event } = await import('../../../base/app/event')
  const { syncWithOtherDevices } = await import('../../profiles/selection/otherDevices')
  const { drainPendingProfileIntents } = await import('../../profiles/documentSync')
  operator.rule({ path: 'products', body: { settings: { max_allowed_devices: 2, ip_access: [], devices: {} } } })
  await signIn('demo')
  syncWithOtherDevices()
  for (const _ of ['Monday', 'Tuesday', 'Wednesday']) {
    vi.setSystemTime(Date.now() + 25 * 3600_000)
    Event.emit('routeChange', { route: 'Movies Player' })
    await drainPendingProfileIntents()
  }
  const phones = ['phone', 'tablet'].map(uuid => ({ uuid, timestamp: Date.now() / 1000 }))
  const address = signedDocumentAddress(origin, 'demo', 'profiles_v2.json')
  const { devices, ...document } = await fetch(address).then(response => response.json())
  expect(devices).toMatchObject([{ uuid: 'this-device', timestamp: Math.floor(Date.now() / 1000) }])
  await fetch(address, { method: 'PUT', body: JSON.stringify({ ...document, devices: [...devices, ...phones] }) })
  expect(await signIn('demo', { checkUser: true })).toBe('accepted')
  expect(authStore.getState().devices).toHaveLength(3)
})

test('a new account with the user name of a deleted one can sign in, and has none of its data', async () => {
  const { signIn, profileStore } = await openDevice()
  await signIn('demo')
  const { deleteAccount } = await import('../deleteAccount')
  operator.rule({ path: 'register/delete', body: { success: 1 } })
  expect(await deleteAccount()).toBeUndefined()
  expect(await signIn('demo')).toBe('error_delete')

  const { fetch } = globalThis
  vi.stubGlobal('fetch', async (address: string, options?: RequestInit) => {
    const response = await fetch(address, options)
    if (!address.endsWith('/auth/login')) return response
    return new Response((await response.text()).replace('"customer-demo"', '"customer-new"'), response)
  })
  for (const _ of ['first', 'second']) {
    expect(await signIn('demo')).toBe('accepted')
    await (await import('../../profiles/documentSync')).drainPendingProfileIntents()
    const { profiles, payperview = {}, devices } = profileStore.getState().allProfiles ?? {}
    expect([profiles, payperview, devices?.length]).toEqual([[], {}, 1])
  }
})

test('without a connection a phone accepts only the stored credentials, until a sign-out', async () => {
  const { signIn, deviceStore } = await openDevice('android')
  await signIn('demo')
  deviceStore.setState({ isConnectedToNetwork: false })
  operator.rule({ path: /./, status: 503 })
  expect(await signIn('demo')).toBe('accepted')
  expect(await signIn('demo', { password: 'Demo' })).toBe('error_outage')

  // After the sign-out, the profiles are no longer on the device.
  const { signOut } = await import('../signOut')
  signOut()
  expect(await signIn('demo')).toBe('error_outage')
})

test.each([
  ['androidtv', 'error_outage'],
  ['android', 'accepted'],
])('on %s, a known account whose document is damaged returns %s', async (platform, outcome) => {
  const { signIn, profileStore } = await openDevice(platform)
  const { drainPendingProfileIntents } = await import('../../profiles/documentSync')
  await signIn('demo')
  await drainPendingProfileIntents()
  const known = profileStore.getState().allProfiles?.profiles
  profileStore.getState().reset()
  operator.requests.length = 0
  for (const response of [{ body: { success: false } }, { status: 404 }]) {
    const recover = operator.rule({ path: 'profiles_v2', method: 'GET', ...response })
    expect(await signIn('demo')).toBe(outcome)
    expect(profileStore.getState().allProfiles?.profiles).toEqual(outcome === 'accepted' ? known : undefined)
    await drainPendingProfileIntents()
    expect(countRequests('profiles_v2', 'PUT')).toBe(0)
    recover()
  }
})

test('the first connection loads the missing account data, and does not interrupt work that began at the start', async () => {
  const { signIn, appStore, authStore, deviceStore } = await openDevice('android')
  const { loadCatalogue } = await import('../loadCatalogue')
  const { loadOnFirstConnection } = await import('../firstConnection')
  await signIn('demo')
  authStore.setState({ user: null })
  appStore.setState({ product: null })
  deviceStore.setState({ isConnectedToNetwork: false })
  expect(await signIn('demo')).toBe('accepted')

  loadOnFirstConnection()
  const catalogue = loadCatalogue()
  deviceStore.setState({ isConnectedToNetwork: true })
  expect(await catalogue).toBe(true)
  await expect.poll(() => [authStore.getState().user, appStore.getState().product]).not.toContain(null)
})
