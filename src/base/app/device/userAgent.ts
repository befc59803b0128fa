// Finds out which browser runs the application, from its user agent.
import { deviceInfo } from '../../host/device'

type BrowserDescription = { name: string; type: string; version: string }

const NUMBER = '(\\d+(?:\\.\\d+)?)'

// The first match counts. The names are sent to the service, so even the misspelt one must not change.
const BROWSERS: { pattern: RegExp; name: string; type: string; versions: string[] }[] = [
  { pattern: /opera|opr/i, name: 'Opera', type: 'opera', versions: ['version/', '(?:opera|opr)[ /]'] },
  { pattern: /msie|trident/i, name: 'Internet Explorer', type: 'msie', versions: ['(?:msie |rv:)'] },
  { pattern: /chrome.* edge/i, name: 'Microsft Edge', type: 'msedge', versions: ['edge/'] },
  { pattern: /chrome|crios|crmo/i, name: 'Google Chrome', type: 'chrome', versions: ['(?:chrome|crios|crmo)/'] },
  { pattern: /firefox/i, name: 'Firefox', type: 'firefox', versions: ['firefox[ /]'] },
  { pattern: /^(?!.*like android).*android/i, name: 'Android', type: 'android', versions: ['version/'] },
  { pattern: /safari/i, name: 'Safari', type: 'safari', versions: ['version/'] },
]

export const getBrowser = (): BrowserDescription => parseBrowser(deviceInfo.userAgent())

export function parseBrowser(userAgent: string): BrowserDescription {
  const browser = BROWSERS.find(({ pattern }) => pattern.test(userAgent))
  if (!browser) return readUnknownBrowser(userAgent)
  const matches = browser.versions.map(prefix => new RegExp(prefix + NUMBER, 'i').exec(userAgent)?.[1])
  return { name: browser.name, type: browser.type, version: matches.find(Boolean) ?? '' }
}

// In "Some Browser/1.2 (details)", the name is "Some Browser", and the version "1.2".
function readUnknownBrowser(userAgent: string): BrowserDescription {
  const [, name = '', version = ''] = /^(.*)\/(.*) /.exec(userAgent) ?? []
  return { name, type: name.toLowerCase().replace(/\s/g, ''), version }
}

export const isCloudBrowser = (userAgent: string): boolean => userAgent.includes('NETRANGEMMH')
