import { expect, test } from 'vitest'
import { parseBrowser } from './userAgent'

const webkit = 'AppleWebKit/537.36 (KHTML, like Gecko)'
const windows = 'Mozilla/5.0 (Windows NT 10.0; Win64; x64)'

test.each([
  [`${windows} ${webkit} Chrome/120.0.0.0 Safari/537.36`, ['Google Chrome', 'chrome', '120.0']],
  [`${windows} ${webkit} Chrome/64.0 Safari/537.36 Edge/17.17134`, ['Microsft Edge', 'msedge', '17.17134']],
  [`${windows} ${webkit} Chrome/120.0 Safari/537.36 OPR/106.0`, ['Opera', 'opera', '106.0']],
  ['Mozilla/5.0 (Windows NT 6.1; Trident/7.0; rv:11.0) like Gecko', ['Internet Explorer', 'msie', '11.0']],
  ['Mozilla/5.0 (X11; Linux x86_64; rv:121.0) Gecko/20100101 Firefox/121.0', ['Firefox', 'firefox', '121.0']],
  ['Mozilla/5.0 (Macintosh) AppleWebKit/605.1 (KHTML) Version/17.2 Safari/605.1', ['Safari', 'safari', '17.2']],
  ['Set Box/1.2 (x)', ['Set Box', 'setbox', '1.2']],
  ['', ['', '', '']],
])('the browser with the user agent "%s" is recognised', (userAgent, [name, type, version]) => {
  expect(parseBrowser(userAgent)).toEqual({ name, type, version })
})
