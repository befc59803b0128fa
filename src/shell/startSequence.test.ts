import { expect, test, vi } from 'vitest'
import { appStore } from '../base/app/stores/appStore'
import { authStore } from '../base/app/stores/authStore'
import { deviceStore } from '../base/app/stores/deviceStore'
import { loadApp } from './startSequence'

const getCart = vi.hoisted(() => vi.fn())
const texts = vi.hoisted(() => ({ areAvailable: true }))

vi.mock('../services/content/configuration/appLoader', () => ({
  getCart,
  getLanguages: async () => ({ success: texts.areAvailable }),
  hasCurrentTexts: () => true,
}))
vi.mock('../base/app/device/platform', async original => ({
  ...(await original<object>()),
  isWebBased: () => true,
  isTV: () => false,
}))
vi.mock('./launchSignIn', () => ({ authorizationCode: () => 'c0de', applyLaunchSignIn() {} }))
vi.mock('./deviceIdentity')
vi.mock('./storedVariables')
vi.mock('./screens', () => ({ loadStartScreens() {}, loadCatalogueScreens() {} }))
vi.mock('../services/account/firstConnection', () => ({ loadOnFirstConnection() {} }))

const carts = { anonymous_cart: { id: 'guest' }, register_cart: { id: 'member' } }

test.each([
  [{ enable_anonymous: true, enable_register: true }, true, ['guest']],
  [{ enable_register: true }, true, ['member']],
  [{}, true, []],
  [{ enable_register: true }, false, []],
])('a start with %o (online: %s) loads the carts %o', async (switches, isConnectedToNetwork, loaded) => {
  getCart.mockClear()
  deviceStore.setState({ isConnectedToNetwork })
  appStore.getState().setApplication({ settings: { ...carts, ...switches } })
  await loadApp(false, () => {})
  expect(getCart.mock.calls.flat().filter(Boolean)).toEqual(loaded)
})

test("the start doesn't wait for the cart", async () => {
  getCart.mockReturnValueOnce(new Promise(() => {}))
  deviceStore.setState({ isConnectedToNetwork: true })
  appStore.getState().setApplication({ settings: { ...carts, enable_register: true } })
  const states: string[] = []
  await loadApp(false, state => states.push(state))
  expect(states).toEqual(['ready'])
})

test("the start stores the address's `authCode` for the sign-in", async () => {
  authStore.setState({ evergentAuthCode: '' })
  await loadApp(false, () => {})
  expect(authStore.getState().evergentAuthCode).toBe('c0de')
})

test.each([
  ['Oswald', 'Oswald'],
  ['Comic', 'Lato'],
  [undefined, 'Lato'],
])('a theme with the font %s uses %s', async (fonts, fontFamily) => {
  deviceStore.setState({ fontFamily: 'Lato' })
  appStore.getState().setApplication({ theme: { fonts } })
  await loadApp(false, () => {})
  expect(deviceStore.getState().fontFamily).toBe(fontFamily)
})

test('a browser without texts shows an error, keeps retrying, and starts once they are available', async () => {
  vi.useFakeTimers()
  deviceStore.setState({ isConnectedToNetwork: true })
  appStore.getState().setApplication({ settings: { languages: [{ name: 'English' }] } })
  texts.areAvailable = false
  const states: string[] = []
  void loadApp(false, state => states.push(state))
  await vi.advanceTimersByTimeAsync(10 * 60_000)
  expect(new Set(states)).toEqual(new Set(['language error']))
  texts.areAvailable = true
  await vi.advanceTimersByTimeAsync(60_000)
  vi.useRealTimers()
  expect(states.at(-1)).toBe('ready')
})
