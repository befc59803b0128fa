import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { contentStore } from '../../app/stores/contentStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { epgStore } from '../../app/stores/epgStore'
import { guideDayText } from '../../content/guide/epgBundles'
import type { UserDevice } from '../../schemas/profiles'
import { refreshCatalogue } from './checkAccount'
import { refreshContent } from './contentRefresh'
import { recordLoadResult } from './refreshDue'

const steps = vi.hoisted(() => [] as string[])
const screen = vi.hoisted(() => ({ name: 'Home' }))
const account = vi.hoisted(() => ({ isGood: true }))
vi.mock('../../app/routes/currentScreen', () => ({ getCurrentScreenNameByRef: () => screen.name }))
vi.mock('./signOutFlow', () => ({
  isSigningOut: () => false,
  signOutRevokedDevice: () => steps.push('leave'),
  signOutAndRedirect: () => steps.push('leave now'),
}))
vi.mock('./loadCatalogue', () => ({ loadCatalogue: async () => steps.push('catalogue') > 0 }))
vi.mock('./signIn/signIn', () => ({
  getUserIp: async () => {
    steps.push('account')
    return { success: account.isGood }
  },
}))
vi.mock('../../content/guide/epgBundles', async original => ({
  ...(await original<object>()),
  refreshTodaysGuide: async () => steps.push('guide'),
}))

let devices: UserDevice[]

beforeEach(() => {
  steps.length = 0
  Object.assign(screen, { name: 'Home' })
  account.isGood = true
  devices = [{ uuid: 'tv' }]
  vi.stubGlobal('fetch', async () => {
    steps.push('devices')
    return Response.json({ devices })
  })
  appStore.getState().setApplication({ client: 'A', deployment: 'B', branding: { service: 'C' } })
  deviceStore.setState({ uniqueId: 'tv' })
  epgStore.setState({ epgLoadedDate: guideDayText() })
  contentStore.setState({ dataLoadedTimestamp: 0 })
  authStore.setState({ accountLoadedTimestamp: 0, devices: [] })
})

afterEach(() => {
  recordLoadResult(true)
  vi.restoreAllMocks()
  vi.useRealTimers()
})

const renew = (cover = (_: boolean) => {}) => refreshContent(() => true, cover)

test('Home asks for devices and account before it loads an old catalogue', async () => {
  await renew()
  expect(steps).toEqual(['devices', 'account', 'catalogue'])
})

test.each([
  ['Channels', ['guide', 'catalogue']],
  ['Movies', []],
])('with everything old, %s renews %j', async (name, renewed) => {
  screen.name = name
  epgStore.setState({ epgLoadedDate: '' })
  await renew()
  expect(steps).toEqual(renewed)
})

test('what is fresh is left alone', async () => {
  authStore.setState({ accountLoadedTimestamp: serviceTimeSeconds() })
  await renew()
  expect(steps).toEqual(['devices', 'catalogue'])
  steps.length = 0
  contentStore.setState({ dataLoadedTimestamp: serviceTimeSeconds() })
  await renew()
  expect(steps).toEqual([])
})

test('a device that was removed leaves, and loads nothing more', async () => {
  devices = [{ uuid: 'tv', logout: true }, { uuid: 'phone' }]
  await renew()
  expect(steps).toEqual(['devices', 'leave'])
  // Another page may have read it already.
  authStore.setState({ devices })
  await renew()
  expect(steps).toEqual(['devices', 'leave', 'leave'])
})

test('so does one whose account is no longer good', async () => {
  account.isGood = false
  await renew()
  expect(steps).toEqual(['devices', 'account', 'leave now'])
})

test.each([
  ['whatever its age', true, true, ['account', 'catalogue'], true],
  ['with an account that is no longer good', true, false, ['account', 'leave now'], false],
  ['without a connection', false, false, ['catalogue'], true],
])('a refresh by the viewer, %s', async (_, isConnectedToNetwork, isGood, expected, isLoaded) => {
  account.isGood = isGood
  deviceStore.setState({ isConnectedToNetwork })
  authStore.setState({ accountLoadedTimestamp: serviceTimeSeconds() })
  expect(await refreshCatalogue()).toBe(isLoaded)
  expect(steps).toEqual(expected)
})

test.each([
  ['without a list of devices ends it', '{"profiles":[]}', []],
  ['that is none, as a proxy may send, says nothing', '{"success":false}', ['account', 'catalogue']],
  ['that is cut off says nothing', '{"devices":[{"uu', ['account', 'catalogue']],
])('a document %s', async (_, text, expected) => {
  vi.stubGlobal('fetch', async () => new Response(text))
  await renew()
  expect(steps).toEqual(expected)
})

test('what is missing for good keeps nobody waiting, and is asked for ever more seldom', async () => {
  vi.useFakeTimers()
  vi.spyOn(Math, 'random').mockReturnValue(1)
  screen.name = 'Channels'
  const cover = vi.fn()
  const renewAfter = async (seconds: number) => {
    vi.advanceTimersByTime(seconds * 1000)
    steps.length = 0
    await renew(cover)
    return steps.length > 0
  }
  recordLoadResult(false)
  expect(await renewAfter(0)).toBe(true)
  recordLoadResult(false)
  expect([await renewAfter(9), await renewAfter(1)]).toEqual([false, true])
  recordLoadResult(false)
  expect([await renewAfter(19), await renewAfter(1)]).toEqual([false, true])
  expect(cover).not.toHaveBeenCalled()

  recordLoadResult(false)
  deviceStore.setState({ isConnectedToNetwork: false })
  deviceStore.setState({ isConnectedToNetwork: true })
  expect(await renewAfter(0)).toBe(true)
  expect(cover).toHaveBeenCalledWith(true)
})
