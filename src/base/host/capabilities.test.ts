import { afterEach, expect, test, vi } from 'vitest'
import { capabilities, FAIRPLAY, WIDEVINE } from './capabilities'

afterEach(() => void vi.unstubAllGlobals())

const webKit = 'AppleWebKit/605.1.15 (KHTML, like Gecko)'
const mac = `Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) ${webKit}`
const samsung = `Mozilla/5.0 (SMART-TV; LINUX; Tizen 6.5) ${webKit} 85.0.4183.93/6.5 TV Safari/537.36`

test.each([
  ["an iPhone's Safari", 'web', `Mozilla/5.0 (iPhone; CPU iPhone OS 18_6 like Mac OS X) ${webKit} Version/26.0`, true],
  [
    'a web application that is installed on an iPhone',
    'web',
    `Mozilla/5.0 (iPhone; CPU iPhone OS 18_6) ${webKit}`,
    true,
  ],
  ["an iPad's Chrome", 'web', `${mac} CriOS/146.0 Mobile/15E148 Safari/604.1`, true],
  ["a Mac's Safari", 'web', `${mac} Version/26.0 Safari/605.1.15`, true],
  ["a Mac's Chrome", 'web', `${mac} Chrome/146.0.0.0 Safari/537.36`, false],
  ['a Samsung, which calls itself Safari,', 'tizen', samsung, false],
  ["an operator's application on an iPad", 'ios', mac, true],
  ['an Android phone', 'android', 'Mozilla/5.0 (Linux; Android 10; K)', false],
])('%s uses the DRM system and the streams that it supports', (_, PLATFORM, userAgent, isApple) => {
  vi.stubGlobal('window', { PLATFORM, navigator: { userAgent } })
  const { keySystem, streams } = capabilities()
  expect([keySystem, streams[0] === 'ios_tvos']).toEqual([isApple ? FAIRPLAY : WIDEVINE, isApple])
})
