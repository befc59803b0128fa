import { afterEach, expect, test, vi } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'

// The timeout is long, because each start loads the application again.
vi.setConfig({ testTimeout: 30_000 })
afterEach(() => vi.unstubAllGlobals())

const languages = [
  { name: 'English', code: 'en' },
  { name: 'Deutsch', code: 'de' },
]
const REMEMBERED = { autoLogin: true }
const EVERY_STEP = { enable_onboarding: true, enable_nested: true }
const SERVICES = { enable_nested: true, nested_apps: [{ appid: 'two', packageid: 'com.two' }] }

async function start(settings: object, auth: object, search = '') {
  stubPlatform('web')
  const location = { href: `https://tv.example/${search}`, search, hash: '' }
  const history = {
    replaceState: (_state: unknown, _title: string, url: URL) => Object.assign(location, { href: `${url}` }),
  }
  Object.assign(window, { location, history })
  const { appStore } = await import('../../base/app/stores/appStore')
  const { authStore } = await import('../../base/app/stores/authStore')
  const { Navigation, startNavigation } = await import('../../base/app/routes/navigation')
  const { registerAdapters } = await import('../content/adapters/registerAdapters')
  const { notificationStore } = await import('../../base/app/stores/notificationStore')
  const { continueStartup } = await import('./startRoute')
  registerAdapters()
  appStore.getState().setApplication({ client: 'Host', settings: { languages, ...settings } })
  authStore.setState(auth)
  startNavigation('Language')
  continueStartup(undefined)
  return {
    appStore,
    authStore,
    route: () => Navigation.getCurrentRoute()?.name,
    pages: () => Navigation.getState()?.routes.map(({ name }) => name),
    address: location,
    pendingTitle: () => notificationStore.getState().pendingIntent,
    continueStartup,
  }
}

test.each([
  [{}, {}, '', 'Language'],
  [{ languages: languages.slice(1) }, {}, '', 'Login'],
  [{ languages: undefined }, {}, '', 'Login'],
  [{}, REMEMBERED, '', 'Login'],
  [EVERY_STEP, REMEMBERED, '', 'OnBoarding'],
  [{ enable_nested: true }, REMEMBERED, '', 'Services'],
  [{ ...EVERY_STEP, enable_anonymous: true }, REMEMBERED, '', 'Anonymous'],
  [{}, {}, '?share=1&connect=true', 'LoginCode'],
  [{}, {}, '?share=1', 'Language'],
  [{}, { evergentAuthCode: 'x' }, '?connect=true', 'Login'],
])(
  'the start with the settings %j, the account %j and the query "%s" opens %s',
  async (settings, auth, search, name) => {
    expect((await start(settings, auth, search)).route()).toBe(name)
  },
)

test.each([
  ['Movie', {}, 'Sharing', 'Movies'],
  ['Series', {}, 'Sharing', 'Series'],
  ['Seasons', { userId: 'ann', pass: 'x' }, 'Login', 'Series'],
  ['constructor', {}, 'Language', undefined],
])(
  'a link to a %s, opened with the account %j, opens %s once, and its title stays pending',
  async (content, auth, name, contentType) => {
    const started = await start({}, auth, `?sharing=true&type=video&content=${content}&id=a%26b&packageid=com.two`)
    expect(started.route()).toBe(name)
    expect(started.pendingTitle()?.contentType).toBe(contentType)
    if (contentType) expect(started.pendingTitle()?.contentId).toBe('a&b')
    expect(started.address.href).toBe('https://tv.example/?packageid=com.two')
    expect(started.continueStartup(undefined)).toBe(false)
  },
)

test('the choice of a service has no page beneath it, unless the viewer has chosen a language', async () => {
  const { pages } = await start({ ...SERVICES, languages: languages.slice(1) }, {})
  expect(pages()).toEqual(['Services'])

  const withTwoLanguages = await start(SERVICES, {})
  const { selectAppLanguage } = await import('./startRoute')
  selectAppLanguage('English', 'en')
  expect(withTwoLanguages.pages()).toEqual(['Language', 'Services'])
})

test.each([
  [200, 'Login', 'Two', 'two'],
  [404, 'Login', 'Host', ''],
  // An outage must not open another service's sign-in page.
  [500, 'Services', 'Host', 'two'],
  [0, 'Services', 'Host', 'two'],
])('a remembered service with the status %i opens %s, and can be left', async (status, page, client, appId) => {
  vi.stubGlobal('fetch', async (address: string) => {
    if (!address.includes('com.two')) return Response.json({ client: 'Host' })
    if (status === 0) throw new TypeError('Failed to fetch')
    return Response.json({ client: 'Two' }, { status })
  })
  const { appStore, authStore, route } = await start(SERVICES, { ...REMEMBERED, appId: 'two' })
  await expect.poll(route).toBe(page)
  expect([appStore.getState().application.client, authStore.getState().appId]).toEqual([client, appId])

  await (await import('./goBackFromSignIn')).goBackFromSignIn()
  expect([route(), appStore.getState().application.client]).toEqual(['Services', 'Host'])
  expect(authStore.getState()).toMatchObject({ appId: '', orginalPackageId: '' })
})
