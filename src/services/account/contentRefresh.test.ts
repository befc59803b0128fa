import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { serviceTimeSeconds } from '../../base/app/clocks/serviceClock'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { contentStore } from '../../base/app/stores/contentStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { epgStore } from '../../base/app/stores/epgStore'
import type { UserDevice } from '../../base/schemas/profiles'
import { guideDayKey } from '../content/guide/epgBundles'
import { refreshCatalogue } from './checkAccount'
import { refreshContent } from './contentRefresh'
import { recordLoadResult } from './refreshDue'

const steps = vi.hoisted(() => [] as string[])
const screen = vi.hoisted(() => ({ name: 'Home' }))
const account = vi.hoisted(() => ({ isGood: true }))
vi.mock('../../base/app/routes/currentScreen', () => ({ getCurrentScreenNameByRef: () => screen.name }))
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
vi.mock('../content/guide/epgBundles', async original => ({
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
  epgStore.setState({ epgLoadedDate: guideDayKey() })
  contentStore.setState({ dataLoadedTimestamp: 0 })
  authStore.setState({ accountLoadedTimestamp: 0, devices: [] })
})

afterEach(() => {
  recordLoadResult(true)
  vi.restoreAllMocks()
  vi.useRealTimers()
})

const refresh = (showLoading = (_: boolean) => {}) => refreshContent(() => true, showLoading)

test('Home checks devices and account before it reloads an outdated catalogue', async () => {
  await refresh()
  expect(steps).toEqual(['devices', 'account', 'catalogue'])
})

test.each([
  ['Channels', ['guide', 'catalogue']],
  ['Movies', []],
])('with everything outdated, %s refreshes %j', async (name, refreshed) => {
  screen.name = name
  epgStore.setState({ epgLoadedDate: '' })
  await refresh()
  expect(steps).toEqual(refreshed)
})

test('data that was loaded recently is not requested again', async () => {
  authStore.setState({ accountLoadedTimestamp: serviceTimeSeconds() })
  await refresh()
  expect(steps).toEqual(['devices', 'catalogue'])
  steps.length = 0
  contentStore.setState({ dataLoadedTimestamp: serviceTimeSeconds() })
  await refresh()
  expect(steps).toEqual([])
})

test('a revoked device signs out, and loads nothing more', async () => {
  devices = [{ uuid: 'tv', logout: true }, { uuid: 'phone' }]
  await refresh()
  expect(steps).toEqual(['devices', 'leave'])
  authStore.setState({ devices })
  await refresh()
  expect(steps).toEqual(['devices', 'leave', 'leave'])
})

test('a device whose account is refused signs out', async () => {
  account.isGood = false
  await refresh()
  expect(steps).toEqual(['devices', 'account', 'leave now'])
})

test.each([
  ['reloads a recent catalogue, too', true, true, ['account', 'catalogue'], true],
  ['signs out if the account is refused', true, false, ['account', 'leave now'], false],
  ['reloads only the catalogue without a connection', false, false, ['catalogue'], true],
])('a refresh by the viewer %s', async (_, isConnectedToNetwork, isGood, expected, isLoaded) => {
  account.isGood = isGood
  deviceStore.setState({ isConnectedToNetwork })
  authStore.setState({ accountLoadedTimestamp: serviceTimeSeconds() })
  expect(await refreshCatalogue()).toBe(isLoaded)
  expect(steps).toEqual(expected)
})

test.each([
  ['without a list of devices ends the refresh', '{"profiles":[]}', []],
  ['of another kind, as a proxy may send, is ignored', '{"success":false}', ['account', 'catalogue']],
  ['that is incomplete is ignored', '{"devices":[{"uu', ['account', 'catalogue']],
  ["that can't be requested is ignored", undefined, ['account', 'catalogue']],
])('an account document %s', async (_, text, expected) => {
  vi.stubGlobal('fetch', async () => (text ? new Response(text) : Promise.reject(new TypeError('Failed to fetch'))))
  await refresh()
  expect(steps).toEqual(expected)
})

test('files that stay missing are requested ever less often, and without a loading screen', async () => {
  vi.useFakeTimers()
  vi.spyOn(Math, 'random').mockReturnValue(1)
  screen.name = 'Channels'
  const showLoading = vi.fn()
  const refreshesAfter = async (seconds: number) => {
    vi.advanceTimersByTime(seconds * 1000)
    steps.length = 0
    await refresh(showLoading)
    return steps.length > 0
  }
  recordLoadResult(false)
  expect(await refreshesAfter(0)).toBe(true)
  recordLoadResult(false)
  expect([await refreshesAfter(9), await refreshesAfter(1)]).toEqual([false, true])
  recordLoadResult(false)
  expect([await refreshesAfter(19), await refreshesAfter(1)]).toEqual([false, true])
  expect(showLoading).not.toHaveBeenCalled()

  recordLoadResult(false)
  deviceStore.setState({ isConnectedToNetwork: false })
  deviceStore.setState({ isConnectedToNetwork: true })
  expect(await refreshesAfter(0)).toBe(true)
  expect(showLoading).toHaveBeenCalledWith(true)
})
