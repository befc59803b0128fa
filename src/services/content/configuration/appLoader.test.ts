import { beforeEach, expect, test, vi } from 'vitest'
import { REQUEST_TIMEOUT_MS } from '../../../base/app/constants'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { getTranslations, setTranslations } from '../../../base/app/texts/texts'
import { getApp, getCart, getDescriptor, getLanguages, NoResponseError } from './appLoader'
import { fetchMissingTexts } from './missingTexts'

const device = vi.hoisted(() => ({
  build: 'phone' as 'phone' | 'tv' | 'web',
  files: new Map<string, string>(),
  keys: new Map<string, string>(),
  refusesFiles: false,
}))

vi.mock('../../../base/app/device/platform', async original => ({
  ...(await original<object>()),
  isMobile: () => device.build === 'phone',
  isTV: () => device.build === 'tv',
  isWebBased: () => device.build === 'web',
}))
vi.mock('../../../base/app/deployment/globals', async importOriginal => {
  const globals = await importOriginal<typeof import('../../../base/app/deployment/globals')>()
  return { ...globals, getGlobals: () => ({ ...globals.getGlobals(), AppPackageID: 'com.velqora.apps' }) }
})
vi.mock('../../../base/host/stored/documents', () => ({
  documents: {
    exists: async (name: string) => device.files.has(name),
    read: async (name: string) => device.files.get(name),
    write: async (name: string, text: string) => {
      if (device.refusesFiles) throw new Error('full')
      device.files.set(name, text)
    },
  },
}))
vi.mock('../../../base/host/stored/storage', () => ({
  keyValueStorage: {
    get: async (key: string) => device.keys.get(key),
    set: async (key: string, text: string) => void device.keys.set(key, text),
  },
}))

// Responses by the end of the requested URL. A number is the status of an error page, whose body is valid JSON too. A
// function responds to each request anew.
const service = new Map<string, unknown>()
const requests: string[] = []

vi.stubGlobal('fetch', async (address: string, { cache }: RequestInit) => {
  requests.push(address)
  if (cache !== 'no-cache') return Response.json({ _id: "the browser's old copy" })
  const found = [...service].find(([end]) => address.endsWith(end))
  if (!found) throw new Error('no connection')
  const response = await (typeof found[1] === 'function' ? found[1]() : found[1])
  if (typeof response === 'number') return Response.json({ error: 'down' }, { status: response })
  return typeof response === 'string' ? new Response(response) : Response.json(response)
})

const installed = { _id: 'old', storage: { deployment: { region: 'eu' }, service: { region: 'eu' } } }
const descriptor = { _id: 'new', updatedAt: '2026-03-01' }
const OWN_PACKAGE = 'com.velqora.apps'
const settled = () => new Promise(resolve => setTimeout(resolve))

beforeEach(() => {
  device.files.clear()
  device.keys.clear()
  device.refusesFiles = false
  service.clear()
  requests.length = 0
  deviceStore.setState({ isConnectedToNetwork: true })
  authStore.setState({ orginalPackageId: '' })
  appStore.setState({
    application: { ...installed, client: 'Demo', deployment: 'Main', branding: { service: 'One' } } as never,
    cart: { id: 'before' },
  })
  setTranslations([{ language: 'Nederlands', translations: { back: 'Before' } }])
})

const COPY = JSON.stringify({ _id: 'copy' })

test.each([
  ['online', 'tv', { response: descriptor }, 'new'],
  ['online', 'phone', { response: descriptor, copy: COPY }, 'new'],
  ['online', 'tv', { response: '<html>' }, 'fails'],
  ['online', 'tv', { response: 500 }, 'fails'],
  ['online', 'tv', { response: ['no descriptor'] }, 'fails'],
  ['online', 'tv', { response: { success: false } }, 'fails'],
  ['online', 'phone', { copy: COPY }, 'fails'],
  ['offline', 'phone', { response: descriptor, copy: COPY }, 'copy'],
  ['offline', 'phone', { response: descriptor, copy: '{"_id"' }, 'fails'],
  ['offline', 'phone', { response: descriptor }, 'nothing'],
  ['offline', 'tv', { response: descriptor, copy: COPY }, 'nothing'],
  ['offline', 'web', { response: descriptor, copy: COPY }, 'nothing'],
] as const)('%s on a %s with %o, the outcome of getApp() is "%s"', async (network, build, given, expected) => {
  device.build = build
  deviceStore.setState({ isConnectedToNetwork: network === 'online' })
  if ('response' in given) service.set('/com.demo/app.json', given.response)
  if ('copy' in given) device.files.set('com.demo-data.json', given.copy)

  const outcome = await getApp('com.demo').then(
    ({ success }) => (success ? 'stored' : 'nothing'),
    () => 'fails',
  )
  const stores = expected === 'new' || expected === 'copy'
  expect(outcome).toBe(stores ? 'stored' : expected)
  expect(appStore.getState().application._id).toBe(stores ? expected : 'old')
  expect(requests).toHaveLength(network === 'online' ? 1 : 0)
})

test('menus that were hidden as empty stay hidden when the first connection brings a new descriptor', async () => {
  const menus = [{ name: 'Home' }, { name: 'Games' }]
  appStore.setState(({ application }) => ({
    application: { ...application, menus: [menus[0]!] },
    originalMenus: menus,
  }))
  service.set('app.json', { ...descriptor, menus: [...menus, { name: 'Movies' }] })
  await getApp('com.demo')
  expect(appStore.getState().application.menus).toEqual([{ name: 'Home' }, { name: 'Movies' }])
})

test('a phone stores each new version of the descriptor, a television stores none', async () => {
  service.set('app.json', descriptor)
  device.build = 'tv'
  await getApp(OWN_PACKAGE)
  await settled()
  expect(device.files.size + device.keys.size).toBe(0)

  device.build = 'phone'
  device.refusesFiles = true
  await getApp(OWN_PACKAGE)
  await settled()
  // The version is written only after its copy.
  expect(device.keys.size).toBe(0)

  device.refusesFiles = false
  await getApp(OWN_PACKAGE)
  await settled()
  expect(JSON.parse(device.files.get(`${OWN_PACKAGE}-data.json`)!)).toEqual(descriptor)
  expect(device.keys.get('app-json-last-update')).toBe('2026-03-01')

  device.files.set(`${OWN_PACKAGE}-data.json`, 'untouched')
  await getApp(OWN_PACKAGE)
  await settled()
  expect(device.files.get(`${OWN_PACKAGE}-data.json`)).toBe('untouched')
})

test('a phone opens a selected service without a connection too, and stays in it when the connection is back', async () => {
  device.build = 'phone'
  const chosen = { ...descriptor, _id: 'chosen' }
  service
    .set('com.two/app.json', chosen)
    .set('com.three/app.json', descriptor)
    .set(`${OWN_PACKAGE}/app.json`, descriptor)
  for (const packageId of ['com.two', 'com.three']) await getDescriptor(packageId)
  await settled()

  // The device may report the loss of its network late.
  for (const isConnectedToNetwork of [true, false]) {
    service.delete('com.two/app.json')
    deviceStore.setState({ isConnectedToNetwork })
    expect(await getDescriptor('com.two')).toEqual(chosen)
    await expect(getDescriptor('com.four')).rejects.toThrow(NoResponseError)
  }

  deviceStore.setState({ isConnectedToNetwork: true })
  appStore.getState().setApplication(chosen)
  authStore.setState({ orginalPackageId: OWN_PACKAGE })
  await getApp(OWN_PACKAGE)
  expect(appStore.getState().application._id).toBe('chosen')
  await settled()
  deviceStore.setState({ isConnectedToNetwork: false })
  await getApp(OWN_PACKAGE)
  expect(appStore.getState().application._id).toBe('chosen')
})

test.each([
  ['nocart', undefined, { id: 'before' }, 0],
  [undefined, undefined, { id: 'before' }, 0],
  ['shop', { id: 'after' }, { id: 'after' }, 1],
  ['shop', 404, { id: 'before' }, 1],
  ['../shop', undefined, { id: 'before' }, 1],
])('after the request for the cart %s with the response %o, the cart is %o', async (id, response, cart, count) => {
  if (response) service.set('eu/demo-main-one/carts/shop_cart.json', response)
  expect(await getCart(id)).toEqual({ success: true })
  expect(appStore.getState().cart).toEqual(cart)
  expect(requests).toHaveLength(count)
  expect(requests.join()).not.toContain('../')
})

const languages = [{ name: 'English' }, { name: 'Deutsch' }]
const english = { language: 'English', translations: { back: 'Back' } }
const german = { language: 'Deutsch', translations: { back: 'Zurück' } }

test.each([
  ['online', 'tv', ['English', 'Deutsch'], languages, [english, german]],
  ['online', 'phone', ['English', 'Deutsch'], languages, [english, german]],
  ['online', 'web', ['English'], languages, [english]],
  ['online', 'tv', ['Deutsch'], languages, [german]],
  ['online', 'web', [], languages, undefined],
  ['online', 'tv', [], undefined, undefined],
  ['online', 'tv', [], [], []],
  ['offline', 'web', ['English', 'Deutsch'], languages, [english, german]],
  ['offline', 'tv', ['English', 'Deutsch'], languages, undefined],
  ['offline', 'phone', ['copy'], languages, [german]],
  ['offline', 'phone', [], languages, undefined],
] as const)('%s on a %s, the texts are loaded from %o', async (network, build, sources, requested, expected) => {
  device.build = build
  deviceStore.setState({ isConnectedToNetwork: network === 'online' })
  const folder = 'eu/demo-main/appbuilder/translations'
  for (const source of sources) {
    if (source === 'copy') device.files.set('Demo-languages.json', JSON.stringify([german]))
    else service.set(`${folder}/${source}.json`, { language: (source === 'English' ? english : german).translations })
  }

  expect(await getLanguages(requested, 'Demo')).toMatchObject({ success: expected !== undefined })
  expect(getTranslations()).toEqual(expected ?? [{ language: 'Nederlands', translations: { back: 'Before' } }])

  await settled()
  const isStored = network === 'online' && build === 'phone'
  expect(device.files.has('Demo-languages.json')).toBe(isStored || (sources as readonly string[]).includes('copy'))
  expect(device.keys.get('languages')).toBe(
    requests.length && expected ? JSON.stringify(expected) : expected?.length === 0 ? '[]' : undefined,
  )
})

test.each([
  ['lost is requested twice', undefined, 2],
  ['503 is requested twice', 503, 2],
  ['429 is requested twice', 429, 2],
  ['invalid is requested twice', '<html>', 2],
  ['404 is requested once', 404, 1],
])('a text table whose first response is %s', async (_, first, count) => {
  if (first) service.set('Deutsch.json', first)
  const isLoaded = getLanguages([{ name: 'Deutsch' }], 'Demo')
  await settled()
  service.set('Deutsch.json', { language: german.translations })
  expect(await isLoaded).toMatchObject({ success: count === 2 })
  expect(requests).toHaveLength(count)
})

test.each([
  ['English', 503, true],
  ['English', 404, false],
  ['Deutsch', 503, false],
])('with the language %s and the response %i for English, isLate is %s', async (selectedLanguage, response, isLate) => {
  appStore.setState({ selectedLanguage })
  service.set('English.json', response).set('Deutsch.json', { language: german.translations })
  expect(await getLanguages(languages, 'Demo')).toEqual({ success: true, isLate })
})

test('a missing language is requested until it loads: rarely, unless the viewer selects it', async () => {
  vi.useFakeTimers()
  appStore.setState({ selectedLanguage: 'English' })
  service.set('English.json', { language: english.translations }).set('Deutsch.json', 404)
  await getLanguages(languages, 'Demo')
  const isOver = fetchMissingTexts(languages, 'Demo')
  const requestedWithin = async (ms: number) => {
    requests.length = 0
    await vi.advanceTimersByTimeAsync(ms)
    return requests.map(address => address.split('/').at(-1))
  }
  expect(await requestedWithin(3000)).toEqual(['Deutsch.json'])
  expect((await requestedWithin(86_400_000)).length).toBeLessThan(60)

  appStore.setState({ selectedLanguage: 'Deutsch' })
  expect(await requestedWithin(0)).toEqual(['Deutsch.json'])
  deviceStore.setState({ isConnectedToNetwork: false })
  expect(await requestedWithin(600_000)).toEqual([])
  deviceStore.setState({ isConnectedToNetwork: true })
  expect(await requestedWithin(0)).toEqual(['Deutsch.json'])
  service.set('Deutsch.json', { language: german.translations })
  expect(await requestedWithin(60_000)).toEqual(['Deutsch.json'])
  await isOver
  expect(getTranslations()).toEqual([english, german])
  vi.useRealTimers()
})

test('a phone uses and stores its older texts for a language that fails to load', async () => {
  device.build = 'phone'
  device.files.set('Demo-languages.json', JSON.stringify([{ ...english, translations: { back: 'Old' } }, german]))
  service.set('English.json', { language: english.translations })
  await getLanguages(languages, 'Demo')
  await settled()
  expect(JSON.parse(device.files.get('Demo-languages.json')!)).toEqual([english, german])
  expect(getTranslations()).toEqual([english, german])

  service.clear()
  setTranslations([])
  expect(await getLanguages(languages, 'Demo')).toMatchObject({ success: true })
  expect(getTranslations()).toEqual([english, german])
})

test.each([
  ['television', 'tv'],
  ['browser', 'web'],
] as const)("if the text files fail, a %s uses the last start's texts of the same client", async (_, build) => {
  device.build = build
  service.set('English.json', { language: english.translations }).set('Deutsch.json', { language: german.translations })
  await getLanguages(languages, 'Demo')
  await settled()

  service.clear()
  service.set('ip.php', {})
  setTranslations([])
  expect(await getLanguages(languages, 'Other')).toMatchObject({ success: false })
  expect(await getLanguages(languages, 'Demo')).toMatchObject({ success: true })
  expect(getTranslations()).toEqual([english, german])

  // Without internet access, a television waits for it instead, even if the loss isn't known yet.
  service.clear()
  for (const isConnectedToNetwork of [true, false]) {
    deviceStore.setState({ isConnectedToNetwork })
    setTranslations([])
    expect(await getLanguages(languages, 'Demo')).toMatchObject({ success: build === 'web' })
  }
})

const [oldEnglish, newEnglish, otherEnglish] = ['Old', 'New', 'Other'].map(back => ({
  language: 'English',
  translations: { back },
}))

test('older texts replace only a table that takes long, and only until it has loaded', async () => {
  vi.useFakeTimers()
  device.build = 'phone'
  device.files.set('Demo-languages.json', JSON.stringify([{ ...german, translations: { back: 'Alt' } }, oldEnglish]))
  const slowTable = () =>
    new Promise(resolve => setTimeout(resolve, 1.5 * REQUEST_TIMEOUT_MS, { language: newEnglish!.translations }))
  service.set('English.json', slowTable).set('Deutsch.json', { language: german.translations })
  // The start may need several attempts.
  for (let attempt = 0; attempt < 2; attempt++) {
    const loading = getLanguages(languages, 'Demo')
    await vi.advanceTimersByTimeAsync(REQUEST_TIMEOUT_MS)
    await loading
    expect(getTranslations()).toEqual([oldEnglish, german])
  }

  const isOver = fetchMissingTexts(languages, 'Demo')
  await vi.advanceTimersByTimeAsync(2 * REQUEST_TIMEOUT_MS)
  await isOver
  expect(getTranslations()).toEqual([newEnglish, german])
  vi.useRealTimers()
})

test.each([
  ['television', 'without its text files', 'tv'],
  ['phone', 'offline', 'phone'],
] as const)("a %s that started %s requests its operator's texts until they load", async (_, start, build) => {
  vi.useFakeTimers()
  device.build = build
  const copy = JSON.stringify([oldEnglish])
  device.keys.set('languages', copy).set('languages-copy', '"Demo-languages.json"')
  device.files.set('Demo-languages.json', copy)
  service.set('ip.php', {})
  setTranslations([])
  deviceStore.setState({ isConnectedToNetwork: start !== 'offline' })
  void getLanguages([{ name: 'English' }], 'Demo')
  await vi.advanceTimersByTimeAsync(1000)
  const isOver = fetchMissingTexts([{ name: 'English' }], 'Demo')

  const { application } = appStore.getState()
  appStore.setState({ application: { ...application, deployment: 'Other' } })
  deviceStore.setState({ isConnectedToNetwork: true })
  service.set('demo-other/appbuilder/translations/English.json', { language: otherEnglish!.translations })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(getTranslations()).toEqual([oldEnglish])

  service.set('demo-main/appbuilder/translations/English.json', { language: newEnglish!.translations })
  await vi.advanceTimersByTimeAsync(120_000)
  await isOver
  expect(getTranslations()).toEqual([newEnglish])
  appStore.setState({ application })
  vi.useRealTimers()
})
