import { beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { getTranslations, setTranslations } from '../../app/texts/texts'
import { getApp, getCart, getDescriptor, getLanguages, NoResponseError } from './appLoader'
import { fetchMissingTexts } from './missingTexts'

const machine = vi.hoisted(() => ({
  build: 'phone' as 'phone' | 'tv' | 'web',
  files: new Map<string, string>(),
  keys: new Map<string, string>(),
  refusesFiles: false,
}))

vi.mock('../../app/device/platform', async original => ({
  ...(await original<object>()),
  isMobile: () => machine.build === 'phone',
  isTV: () => machine.build === 'tv',
  isWebBased: () => machine.build === 'web',
}))
vi.mock('../../host/stored/documents', () => ({
  documents: {
    exists: async (name: string) => machine.files.has(name),
    read: async (name: string) => machine.files.get(name),
    write: async (name: string, text: string) => {
      if (machine.refusesFiles) throw new Error('full')
      machine.files.set(name, text)
    },
  },
}))
vi.mock('../../host/stored/storage', () => ({
  keyValueStorage: {
    get: async (key: string) => machine.keys.get(key),
    set: async (key: string, text: string) => void machine.keys.set(key, text),
  },
}))

// What the service answers: a body, or a status for an error page that is JSON too.
const service = new Map<string, unknown>()
const requests: string[] = []

vi.stubGlobal('fetch', async (address: string, { cache }: RequestInit) => {
  requests.push(address)
  if (cache !== 'no-cache') return Response.json({ _id: "the browser's old copy" })
  const found = [...service].find(([end]) => address.endsWith(end))
  if (!found) throw new Error('no connection')
  const [, answer] = found
  if (typeof answer === 'number') return Response.json({ error: 'down' }, { status: answer })
  return typeof answer === 'string' ? new Response(answer) : Response.json(answer)
})

const installed = { _id: 'old', storage: { deployment: { region: 'eu' }, service: { region: 'eu' } } }
const descriptor = { _id: 'new', updatedAt: '2026-03-01' }
// Of the build itself.
const OWN = 'com.velqora.apps'
const settled = () => new Promise(resolve => setTimeout(resolve))

beforeEach(() => {
  machine.files.clear()
  machine.keys.clear()
  machine.refusesFiles = false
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
  ['online', 'tv', { answer: descriptor }, 'new'],
  ['online', 'phone', { answer: descriptor, copy: COPY }, 'new'],
  ['online', 'tv', { answer: '<html>' }, 'fails'],
  ['online', 'tv', { answer: 500 }, 'fails'],
  ['online', 'tv', { answer: ['no descriptor'] }, 'fails'],
  ['online', 'phone', { copy: COPY }, 'fails'],
  ['offline', 'phone', { answer: descriptor, copy: COPY }, 'copy'],
  ['offline', 'phone', { answer: descriptor, copy: '{"_id"' }, 'fails'],
  ['offline', 'phone', { answer: descriptor }, 'nothing'],
  ['offline', 'tv', { answer: descriptor, copy: COPY }, 'nothing'],
  ['offline', 'web', { answer: descriptor, copy: COPY }, 'nothing'],
] as const)('%s %s with %o: descriptor %s', async (network, build, given, expected) => {
  machine.build = build
  deviceStore.setState({ isConnectedToNetwork: network === 'online' })
  if ('answer' in given) service.set('/com.demo/app.json', given.answer)
  if ('copy' in given) machine.files.set('com.demo-data.json', given.copy)

  const outcome = await getApp('com.demo').then(
    ({ success }) => (success ? 'stored' : 'nothing'),
    () => 'fails',
  )
  const stores = expected === 'new' || expected === 'copy'
  expect(outcome).toBe(stores ? 'stored' : expected)
  expect(appStore.getState().application._id).toBe(stores ? expected : 'old')
  expect(requests).toHaveLength(network === 'online' ? 1 : 0)
})

test('menus that were hidden for having nothing to show stay hidden when the first connection brings the descriptor', async () => {
  const menus = [{ name: 'Home' }, { name: 'Games' }]
  appStore.setState(({ application }) => ({
    application: { ...application, menus: [menus[0]!] },
    originalMenus: menus,
  }))
  service.set('app.json', { ...descriptor, menus: [...menus, { name: 'Movies' }] })
  await getApp('com.demo')
  expect(appStore.getState().application.menus).toEqual([{ name: 'Home' }, { name: 'Movies' }])
})

test('a phone keeps each new version of the descriptor, a television none', async () => {
  service.set('app.json', descriptor)
  machine.build = 'tv'
  await getApp(OWN)
  await settled()
  expect(machine.files.size + machine.keys.size).toBe(0)

  machine.build = 'phone'
  machine.refusesFiles = true
  await getApp(OWN)
  await settled()
  // The version isn't noted down before its copy exists, else the next start wouldn't write it.
  expect(machine.keys.size).toBe(0)

  machine.refusesFiles = false
  await getApp(OWN)
  await settled()
  expect(JSON.parse(machine.files.get(`${OWN}-data.json`)!)).toEqual(descriptor)
  expect(machine.keys.get('app-json-last-update')).toBe('2026-03-01')

  machine.files.set(`${OWN}-data.json`, 'untouched')
  await getApp(OWN)
  await settled()
  expect(machine.files.get(`${OWN}-data.json`)).toBe('untouched')
})

test('a phone opens a chosen service without a connection too, and stays in it when the connection comes', async () => {
  machine.build = 'phone'
  const chosen = { ...descriptor, _id: 'chosen' }
  service.set('com.two/app.json', chosen).set('com.three/app.json', descriptor).set(`${OWN}/app.json`, descriptor)
  for (const packageId of ['com.two', 'com.three']) await getDescriptor(packageId)
  await settled()

  // The machine may learn late that its network is gone.
  for (const isConnectedToNetwork of [true, false]) {
    service.delete('com.two/app.json')
    deviceStore.setState({ isConnectedToNetwork })
    expect(await getDescriptor('com.two')).toEqual(chosen)
    await expect(getDescriptor('com.four')).rejects.toThrow(NoResponseError)
  }

  deviceStore.setState({ isConnectedToNetwork: true })
  appStore.getState().setApplication(chosen)
  authStore.setState({ orginalPackageId: OWN })
  await getApp(OWN)
  expect(appStore.getState().application._id).toBe('chosen')
  await settled()
  deviceStore.setState({ isConnectedToNetwork: false })
  await getApp(OWN)
  expect(appStore.getState().application._id).toBe('chosen')
})

test.each([
  ['nocart', undefined, { id: 'before' }, 0],
  [undefined, undefined, { id: 'before' }, 0],
  ['shop', { id: 'after' }, { id: 'after' }, 1],
  ['shop', 404, { id: 'before' }, 1],
  ['../shop', undefined, { id: 'before' }, 1],
])('cart %s answered with %o', async (id, answer, cart, count) => {
  if (answer) service.set('eu/demo-main-one/carts/shop_cart.json', answer)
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
] as const)('%s %s: texts from %o', async (network, build, sources, asked, expected) => {
  machine.build = build
  deviceStore.setState({ isConnectedToNetwork: network === 'online' })
  const folder = 'eu/demo-main/appbuilder/translations'
  for (const source of sources) {
    if (source === 'copy') machine.files.set('Demo-languages.json', JSON.stringify([german]))
    else service.set(`${folder}/${source}.json`, { language: (source === 'English' ? english : german).translations })
  }

  expect(await getLanguages(asked, 'Demo')).toMatchObject({ success: expected !== undefined })
  expect(getTranslations()).toEqual(expected ?? [{ language: 'Nederlands', translations: { back: 'Before' } }])

  await settled()
  const isKept = network === 'online' && build === 'phone'
  expect(machine.files.has('Demo-languages.json')).toBe(isKept || (sources as readonly string[]).includes('copy'))
  expect(machine.keys.get('languages')).toBe(
    requests.length && expected ? JSON.stringify(expected) : expected?.length === 0 ? '[]' : undefined,
  )
})

test.each([
  ['lost', undefined, 2],
  ['503', 503, 2],
  ['404', 404, 1],
])('a table whose first answer is %s is asked for %3$i times', async (_, first, count) => {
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
])('with %s spoken and English answered with %i, it is worth a wait: %s', async (selectedLanguage, answer, isLate) => {
  appStore.setState({ selectedLanguage })
  service.set('English.json', answer).set('Deutsch.json', { language: german.translations })
  expect(await getLanguages(languages, 'Demo')).toEqual({ success: true, isLate })
})

test('a missing language is asked for until it is there: seldom, unless a viewer chooses it', async () => {
  vi.useFakeTimers()
  appStore.setState({ selectedLanguage: 'English' })
  service.set('English.json', { language: english.translations }).set('Deutsch.json', 404)
  await getLanguages(languages, 'Demo')
  const isOver = fetchMissingTexts(languages, 'Demo')
  const asked = async (ms: number) => {
    requests.length = 0
    await vi.advanceTimersByTimeAsync(ms)
    return requests.map(address => address.split('/').at(-1))
  }
  expect(await asked(3000)).toEqual(['Deutsch.json'])
  expect((await asked(86_400_000)).length).toBeLessThan(60)

  appStore.setState({ selectedLanguage: 'Deutsch' })
  expect(await asked(0)).toEqual(['Deutsch.json'])
  deviceStore.setState({ isConnectedToNetwork: false })
  expect(await asked(600_000)).toEqual([])
  deviceStore.setState({ isConnectedToNetwork: true })
  expect(await asked(0)).toEqual(['Deutsch.json'])
  service.set('Deutsch.json', { language: german.translations })
  expect(await asked(60_000)).toEqual(['Deutsch.json'])
  await isOver
  expect(getTranslations()).toEqual([english, german])
  vi.useRealTimers()
})

test("for a language that didn't arrive a phone speaks and keeps its older table", async () => {
  machine.build = 'phone'
  machine.files.set('Demo-languages.json', JSON.stringify([{ ...english, translations: { back: 'Old' } }, german]))
  service.set('English.json', { language: english.translations })
  await getLanguages(languages, 'Demo')
  await settled()
  expect(JSON.parse(machine.files.get('Demo-languages.json')!)).toEqual([english, german])
  expect(getTranslations()).toEqual([english, german])

  service.clear()
  setTranslations([])
  expect(await getLanguages(languages, 'Demo')).toMatchObject({ success: true })
  expect(getTranslations()).toEqual([english, german])
})
