/*
 * Checks that named parameters are cut out of a query or fragment while the rest stays as written,
 * and that the page helpers cope without a window.
 */
import { expect, test } from 'vitest'
import { pageAddress, pageGlobal, platformName, removeFromPageAddress, withoutParameters } from './page'

// Names are compared after decoding: `%75sername` is `username` and goes, but `myusername` stays.
test.each([
  ['?username=demo&password=demo&connect=true', '?connect=true'],
  ['?a=%2F+x&password=1&b=&password=2', '?a=%2F+x&b='],
  ['?username=demo', ''],
  ['#/login?username=demo&lang=nl', '#/login?lang=nl'],
  ['#/login?password=demo', '#/login'],
  ['#password=demo', ''],
  ['?%75sername=demo&a=1', '?a=1'],
  ['?myusername=demo', '?myusername=demo'],
  ['', ''],
])('%s without user name and password is "%s"', (addressPart, rest) => {
  expect(withoutParameters(addressPart, ['username', 'password'])).toBe(rest)
})

test('without a window there is no page address, and the platform is Android TV', () => {
  expect(pageGlobal('PLATFORM')).toBeUndefined()
  expect(pageAddress()).toBeUndefined()
  expect(() => removeFromPageAddress(['username'])).not.toThrow()
  expect(platformName()).toBe('androidtv')
})
