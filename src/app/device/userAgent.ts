// Which browser this is, as it tells of itself.
import { deviceInfo } from '../../host/device'

type BrowserDescription = { name: string; type: string; version: string }

const NUMBER = '(\\d+(?:\\.\\d+)?)'

// The first rule that matches decides. Reports know the browsers by these spellings.
const BROWSERS: { mark: RegExp; name: string; type: string; versions: string[] }[] = [
  { mark: /opera|opr/i, name: 'Opera', type: 'opera', versions: ['version/', '(?:opera|opr)[ /]'] },
  { mark: /msie|trident/i, name: 'Internet Explorer', type: 'msie', versions: ['(?:msie |rv:)'] },
  { mark: /chrome.* edge/i, name: 'Microsft Edge', type: 'msedge', versions: ['edge/'] },
  { mark: /chrome|crios|crmo/i, name: 'Google Chrome', type: 'chrome', versions: ['(?:chrome|crios|crmo)/'] },
  { mark: /firefox/i, name: 'Firefox', type: 'firefox', versions: ['firefox[ /]'] },
  { mark: /^(?!.*like android).*android/i, name: 'Android', type: 'android', versions: ['version/'] },
  { mark: /safari/i, name: 'Safari', type: 'safari', versions: ['version/'] },
]

export const getBrowser = (): BrowserDescription => parseBrowser(deviceInfo.userAgent())

export function parseBrowser(userAgent: string): BrowserDescription {
  const browser = BROWSERS.find(({ mark }) => mark.test(userAgent))
  if (!browser) return readUnknownBrowser(userAgent)
  const matches = browser.versions.map(before => new RegExp(before + NUMBER, 'i').exec(userAgent)?.[1])
  return { name: browser.name, type: browser.type, version: matches.find(Boolean) ?? '' }
}

// "Some Browser/1.2 (details)" is called what stands before its last slash.
function readUnknownBrowser(userAgent: string): BrowserDescription {
  const [, name = '', version = ''] = /^(.*)\/(.*) /.exec(userAgent) ?? []
  return { name, type: name.toLowerCase().replace(/\s/g, ''), version }
}

export const isCloudBrowser = (userAgent: string): boolean => userAgent.includes('NETRANGEMMH')
