/*
 * Checks the device facts from three sources: the user agent, the browser's hints and the values
 * that a test sets. The first table calls the parser directly, as it needs nothing but a string.
 * The later tests go through `deviceInfo`, whose module reads the test's values once while it
 * loads. They therefore reset the module cache, stub `window` and only then import the module, in
 * that order.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { parseUserAgent } from './device'

const WEBKIT = 'AppleWebKit/537.36 (KHTML, like Gecko)'

// Several rows depend on the order of the parser's tables. The BRAVIA user agent also contains
// "Linux" and lacks "Mobile", so a later system entry or the tablet rule would match it too. The
// webOS mark captures no version, which gives ''.
test.each([
  [
    `Mozilla/5.0 (Linux; Android 11; BRAVIA 4K VH2 Build/RTM9) ${WEBKIT} Chrome/120.0 Safari/537.36`,
    { systemName: 'Android', version: '11', model: 'BRAVIA 4K VH2', deviceType: 'Tv' },
  ],
  [
    `Mozilla/5.0 (Linux; Android 10; K) ${WEBKIT} Chrome/130.0.0.0 Mobile Safari/537.36`,
    { systemName: 'Android', version: '10', model: '', deviceType: 'Handset' },
  ],
  [
    'Mozilla/5.0 (Android 14; Mobile; rv:130.0) Gecko/130.0 Firefox/130.0',
    { systemName: 'Android', version: '14', model: '', deviceType: 'Handset' },
  ],
  [
    `Mozilla/5.0 (Linux; Android 13; SM-X900; wv) ${WEBKIT} Version/4.0 Chrome/130.0.0.0 Safari/537.36`,
    { systemName: 'Android', version: '13', model: 'SM-X900', deviceType: 'Tablet' },
  ],
  [
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4_1 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148',
    { systemName: 'iOS', version: '17.4.1', model: 'iPhone', deviceType: 'Handset' },
  ],
  [
    `Mozilla/5.0 (Web0S; Linux/SmartTV) ${WEBKIT} Chrome/94.0 Safari/537.36 WebAppManager`,
    { systemName: 'webOS', version: '', model: '', deviceType: 'Tv' },
  ],
  [
    `Mozilla/5.0 (X11; Linux x86_64) ${WEBKIT} HeadlessChrome/130.0.0.0 Safari/537.36`,
    { systemName: 'Linux', version: '', model: '', deviceType: 'Desktop' },
  ],
  ['', { systemName: '', version: '', model: '', deviceType: 'Desktop' }],
])('the facts in the user agent "%s" are recognised', (userAgent, facts) => {
  expect(parseUserAgent(userAgent)).toEqual(facts)
})

// Without this, the `window` of one test would still be there for the next.
afterEach(() => vi.unstubAllGlobals())

test('without storage, ids last as long as the page, and a test can set every fact', async () => {
  vi.resetModules()
  vi.stubGlobal('window', { hostSwitches: { device: { macAddress: '11:22:33:44:55:66', deviceType: 'Tablet' } } })
  const { deviceInfo, getVisitorId } = await import('./device')
  expect(await deviceInfo.getMacAddress()).toBe('11:22:33:44:55:66')
  expect(deviceInfo.isTablet()).toBe(true)
  expect(await deviceInfo.getSerialNumber()).toBe('unknown')
  const id = await deviceInfo.getUniqueId()
  // 16 random bytes, each written as two hexadecimal digits, make 32 characters.
  expect(id).toMatch(/^[0-9a-f]{32}$/)
  expect(await deviceInfo.getUniqueId()).toBe(id)
  // The two ids are kept under different names, so each gets its own random value.
  expect(await getVisitorId()).not.toBe(id)
})

test.each([
  [5, true, 'iPad'],
  [0, false, ''],
])(
  'a device that calls itself a Mac and has %i touch points is a tablet: %s',
  async (maxTouchPoints, isTablet, model) => {
    vi.resetModules()
    const userAgent = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 (KHTML, like Gecko)'
    vi.stubGlobal('window', { navigator: { userAgent, maxTouchPoints } })
    const { deviceInfo } = await import('./device')
    // With 5 touch points the parsed Mac is replaced by the iPad facts. With 0 it stays a desktop
    // without a model, and there is no `userAgentData` to ask for one.
    expect([deviceInfo.isTablet(), await deviceInfo.getModel()]).toEqual([isTablet, model])
  },
)

test.each([
  ['SMART-TV; LINUX; Tizen 7.0', '7.0'],
  ['Linux; Android 10; K', '13.0.0'],
])('the version of "%s" is %s', async (system, version) => {
  vi.resetModules()
  // The hint differs from the user agent in both rows, so the result shows which was used: Tizen
  // keeps 7.0 and ignores 4.1.10, while Android's 10 gives way to 13.0.0.
  const platformVersion = system.includes('Tizen') ? '4.1.10' : '13.0.0'
  const userAgentData = { getHighEntropyValues: async () => ({ platformVersion }) }
  vi.stubGlobal('window', { navigator: { userAgent: `Mozilla/5.0 (${system}) ${WEBKIT}`, userAgentData } })
  const { deviceInfo } = await import('./device')
  expect(await deviceInfo.getReadableVersion()).toBe(version)
})
