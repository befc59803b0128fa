import { afterEach, expect, test, vi } from 'vitest'
import { startBuild } from '../../app/build.fixture'

const unbuilt = vi.hoisted(() => new Set<string>())
vi.mock('../../app/routes/builtRoutes', () => ({ isRouteBuilt: (name: string) => !unbuilt.has(name) }))
// Each start loads the application anew.
vi.setConfig({ testTimeout: 30_000 })
afterEach(() => vi.unstubAllGlobals())

const languages = [
  { name: 'English', code: 'en' },
  { name: 'Deutsch', code: 'de' },
]
const REMEMBERED = { autoLogin: true }
const EVERY_STEP = { enable_onboarding: true, enable_nested: true }
const SERVICES = { enable_nested: true, nested_apps: [{ appid: 'two', packageid: 'com.two' }] }

async function start(settings: object, auth: object, search = '', missing: string[] = []) {
  startBuild('web')
  Object.assign(window, { location: { href: `https://tv.example/${search}`, search, hash: '' } })
  unbuilt.clear()
  for (const name of missing) unbuilt.add(name)
  const { appStore } = await import('../../app/stores/appStore')
  const { authStore } = await import('../../app/stores/authStore')
  const { Navigation, startNavigation } = await import('../../app/routes/navigation')
  const { leaveStart } = await import('./startRoute')
  appStore.getState().setApplication({ client: 'Host', settings: { languages, ...settings } })
  authStore.setState(auth)
  startNavigation('Language')
  leaveStart(undefined)
  return { appStore, authStore, route: () => Navigation.getCurrentRoute()?.name }
}

test.each([
  [{}, {}, '', 'Language'],
  [{ languages: languages.slice(1) }, {}, '', 'Login'],
  [{}, REMEMBERED, '', 'Login'],
  [EVERY_STEP, REMEMBERED, '', 'OnBoarding'],
  [{ enable_nested: true }, REMEMBERED, '', 'Services'],
  [{ ...EVERY_STEP, enable_anonymous: true }, REMEMBERED, '', 'Anonymous'],
  [{}, {}, '?share=1&connect=true', 'LoginCode'],
  [{}, {}, '?share=1', 'Sharing'],
  [{}, { evergentAuthCode: 'x' }, '?connect=true', 'Login'],
])('%j, %j and the address "%s" lead to %s', async (settings, auth, search, name) => {
  expect((await start(settings, auth, search)).route()).toBe(name)
})

test('steps without a page are passed over', async () => {
  const missing = ['OnBoarding', 'Services', 'Anonymous', 'LoginCode']
  const { route } = await start({ ...EVERY_STEP, enable_anonymous: true }, REMEMBERED, '?connect=true', missing)
  expect(route()).toBe('Login')
})

test.each([
  [200, 'Two', 'two'],
  [500, 'Host', ''],
])('a remembered service that answers %i, and the way back from it', async (status, client, appId) => {
  vi.stubGlobal('fetch', async (address: string) =>
    address.includes('com.two') ? Response.json({ client: 'Two' }, { status }) : Response.json({ client: 'Host' }),
  )
  const { appStore, authStore, route } = await start(SERVICES, { ...REMEMBERED, appId: 'two' })
  await expect.poll(route).toBe('Login')
  expect([appStore.getState().application.client, authStore.getState().appId]).toEqual([client, appId])

  await (await import('./leaveSignIn')).leaveSignIn()
  expect([route(), appStore.getState().application.client]).toEqual(['Services', 'Host'])
  expect(authStore.getState()).toMatchObject({ appId: '', orginalPackageId: '' })
})
