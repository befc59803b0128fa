import { expect, test } from 'vitest'
import { detectWebFormFactor, generateDeviceId, getWebtvDeviceId, readBrowser } from './userAgent'

const webkit = 'AppleWebKit/537.36 (KHTML, like Gecko)'
const windows = 'Mozilla/5.0 (Windows NT 10.0; Win64; x64)'
const android = 'Mozilla/5.0 (Linux; Android 10; K)'

test.each([
  [`${windows} ${webkit} Chrome/120.0.0.0 Safari/537.36`, ['Google Chrome', 'chrome', '120.0']],
  [`${windows} ${webkit} Chrome/64.0 Safari/537.36 Edge/17.17134`, ['Microsft Edge', 'msedge', '17.17134']],
  [`${windows} ${webkit} Chrome/120.0 Safari/537.36 OPR/106.0`, ['Opera', 'opera', '106.0']],
  ['Mozilla/5.0 (Windows NT 6.1; Trident/7.0; rv:11.0) like Gecko', ['Internet Explorer', 'msie', '11.0']],
  ['Mozilla/5.0 (X11; Linux x86_64; rv:121.0) Gecko/20100101 Firefox/121.0', ['Firefox', 'firefox', '121.0']],
  ['Mozilla/5.0 (Macintosh) AppleWebKit/605.1 (KHTML) Version/17.2 Safari/605.1', ['Safari', 'safari', '17.2']],
  ['Set Box/1.2 (x)', ['Set Box', 'setbox', '1.2']],
  ['', ['', '', '']],
])('%s', (userAgent, [name, type, version]) => {
  expect(readBrowser(userAgent)).toEqual({ name, type, version })
})

const desk = {
  userAgent: `${windows} Chrome/120.0`,
  platform: 'Win32',
  maxTouchPoints: 0,
  coarsePrimaryPointer: false,
  baseOS: 'Windows',
  mdPhone: false,
  mdTablet: false,
  minDimensionPx: 1080,
}

test.each([
  ['a desk', {}, 'desktop'],
  ['a laptop with a touch screen', { maxTouchPoints: 10 }, 'desktop'],
  ['a tablet that calls itself a Mac', { platform: 'MacIntel', maxTouchPoints: 5 }, 'tablet'],
  [
    'a phone with many pixels',
    { userAgent: android, baseOS: 'Android', mdPhone: true, maxTouchPoints: 5, coarsePrimaryPointer: true },
    'phone',
  ],
  ['a tablet', { userAgent: android, baseOS: 'Android', mdTablet: true }, 'tablet'],
  ['a small unknown touch screen', { maxTouchPoints: 5, coarsePrimaryPointer: true, minDimensionPx: 700 }, 'phone'],
])('%s', (_, signals, formFactor) => {
  expect(detectWebFormFactor({ ...desk, ...signals })).toBe(formFactor)
})

test('a device id is a random UUID, the same for the whole run even without storage', () => {
  expect(generateDeviceId()).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/)
  expect(generateDeviceId()).not.toBe(generateDeviceId())
  expect(getWebtvDeviceId()).toBe(getWebtvDeviceId())
})
