import { beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { navigationStore } from '../../../base/app/stores/navigationStore'
import { normalizeContentType, Reporting } from './Reporting'

vi.mock('../../../base/app/deployment/globals', async importOriginal => {
  const globals = await importOriginal<typeof import('../../../base/app/deployment/globals')>()
  const settings = { AppPackageID: 'com.velqora.apps', AppReportingUrl: '/reports' }
  return { ...globals, getGlobals: () => ({ ...globals.getGlobals(), ...settings }) }
})

const sent: { address: string; body: string }[] = []
const lastBody = () => JSON.parse(sent.at(-1)!.body)

beforeEach(() => {
  sent.length = 0
  vi.stubGlobal('fetch', async (address: string, { body }: { body: string }) => {
    sent.push({ address, body })
    throw new TypeError('Failed to fetch')
  })
  appStore.getState().setApplication({ client: 'Demo & Co', deployment: 'main' })
  appStore.setState({ city: 'New York', countryIso2: 'US' })
  authStore.setState({ user: { customer: { shopping_cartName: 'Basic' } }, userId: 'viewer1' })
  deviceStore.setState({ model: 'Chrome', os: 'Android' })
  navigationStore.setState({ lastRailContext: null })
})

const film = {
  contentType: 'Movie',
  mainType: 'Movies',
  id: '1',
  name: 'Film A',
  subname: '',
  provider: 'No Provider',
} as const

test('a report starts with the fields of the device and the customer', () => {
  Reporting.sendReport('page', { pageType: 'Home', duration: 12 })
  const common =
    '{"s":"main","av":"12.2.31","ap":"com.velqora.apps","al":"androidtv","lc":"New York","ll":"US","dm":"Chrome",' +
    '"df":"tv","do":"Android","ci":"viewer1","sc":"Basic",'
  expect(sent).toEqual([
    {
      address: '/reports/appUsage?client=Demo%20%26%20Co&deployment=main',
      body: `${common}"d":12,"ut":"page","pt":"Home"}`,
    },
  ])
})

test('nothing is reported before the sign-in, and the pressed rail is kept for later reports', () => {
  authStore.setState({ user: null })
  navigationStore.getState().setLastRailContext({ ct: 'Rectangle Rails' })
  Reporting.sendReport('page', { pageType: 'Home', duration: 1 })
  authStore.setState({ user: {} })
  Reporting.sendReport('action', { actionType: 'Login' })
  expect(sent).toEqual([])
  expect(navigationStore.getState().lastRailContext).not.toBeNull()
})

test('a pressed rail is part of all reports up to the next page report', () => {
  const rail = { ct: 'Rectangle Rails', lt: 'Movies' }
  navigationStore.getState().setLastRailContext(rail)
  Reporting.sendReport('action', { actionType: 'Play Directly' })
  expect(lastBody()).toMatchObject({ ut: 'action', pt: 'Play Directly', ...rail })
  Reporting.sendReport('page', { pageType: 'Home', duration: 1 })
  expect(lastBody()).toMatchObject(rail)
  Reporting.sendReport('page', { pageType: 'Movies', duration: 1 })
  expect(lastBody()).not.toHaveProperty('ct')
})

test.each([
  [
    { position: 95, total: 100, isLive: false },
    { p: 95, pc: 95, td: 100, il: false },
  ],
  [
    { position: 1, total: 200 },
    { p: 1, pc: 1, td: 200 },
  ],
  [
    { position: 0, total: 100 },
    { p: 0, pc: 0, td: 100 },
  ],
  [
    { position: 5, total: 0, isLive: true },
    { p: 5, il: true },
  ],
  [{ total: 100 }, { td: 100 }],
])('watching with %o is reported as %o', (progress, expected) => {
  Reporting.sendReport('watched', { duration: 125, content: film, ...progress })
  const { d, p, pc, td, il, ct, cn, cs, cp } = lastBody()
  expect({ d, p, pc, td, il, ct, cn, cs, cp }).toEqual({
    d: 125,
    ...expected,
    ct: 'Movies',
    cn: 'Film A',
    cs: '',
    cp: 'No Provider',
  })
  expect(sent[0]!.address).toContain('/contentConsumption?')
})

test('errors and selected search results are reported with their title', () => {
  Reporting.sendReport('error', { errorType: 'Player Error', content: film, error: 'no access/key' })
  expect(lastBody()).toMatchObject({ type: 'Player Error', message: 'no%20access%2Fkey', cn: 'Film A' })
  expect(Math.abs(lastBody().t - Date.now() / 1000)).toBeLessThan(5)

  const result = { _contentType: 'Movies', _id: '1', name: 'Film A', provider: 'North' } as never
  Reporting.sendReport('search', { searchField: 'Title', searchValue: 'film', result })
  expect(lastBody()).toMatchObject({ sf: 'Title', sv: 'film', ct: 'Movies', cn: 'Film A', cs: '', cp: 'North' })
  expect(sent.map(({ address }) => address.split('?')[0])).toEqual(['/reports/apps/error', '/reports/contentSearched'])
})

test.each([
  ['Movie', 'Movies'],
  ['Music', 'Albums'],
  ['CachtupTV', 'Cachtuptvs'],
  ['RSSFeeds', 'Rssfeeds'],
  ['', ''],
])('content of the type %s is reported as %s', (kind, expected) => expect(normalizeContentType(kind)).toBe(expected))
