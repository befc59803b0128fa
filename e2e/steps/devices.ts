// Windows to test in. They are fixed before the page loads: a television takes its scale only once.
// `test.use(phone)` chooses one for a file or a group; the television is the default.
import type { Page } from '@playwright/test'

export const television = { viewport: { width: 1920, height: 1080 } }

export const browser = {
  viewport: { width: 1280, height: 720 },
  contextOptions: { screen: { width: 1920, height: 1080 } },
}

export const phone = {
  viewport: { width: 412, height: 839 },
  contextOptions: { screen: { width: 412, height: 915 } },
  deviceScaleFactor: 2.625,
  isMobile: true,
  hasTouch: true,
  userAgent:
    'Mozilla/5.0 (Linux; Android 14; Pixel 7) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/140.0.0.0 Mobile Safari/537.36',
}

/** Held lengthwise. It runs the phones' build, `/phone/`, which knows a tablet by its user agent. */
export const tablet = {
  viewport: { width: 1180, height: 820 },
  contextOptions: { screen: { width: 1180, height: 820 } },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  userAgent:
    'Mozilla/5.0 (Linux; Android 14; Tablet) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/140.0.0.0 Safari/537.36',
}

/** Each kind, with the build that it runs. Fewer pixels for a busy machine. */
export const EVERY_DEVICE = [
  ['television', television, '/'],
  ['browser', browser, '/web/'],
  ['phone', { ...phone, deviceScaleFactor: 1 }, '/phone/'],
  ['tablet', { ...tablet, deviceScaleFactor: 1 }, '/phone/'],
] as const

/** Turns the device by a quarter, and waits until the page has heard of it. */
export async function rotateDevice(page: Page): Promise<void> {
  const { width, height } = page.viewportSize()!
  const heard = await page.evaluateHandle(() => ({
    resize: new Promise<void>(done => window.addEventListener('resize', () => done(), { once: true })),
  }))
  await page.setViewportSize({ width: height, height: width })
  await heard.evaluate(({ resize }) => resize)
}

/** While a page has the whole screen, its window takes no other size: only the device around it does. */
export async function resizeFullScreen(page: Page, width: number, height: number, mobile = true): Promise<void> {
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setDeviceMetricsOverride', { width, height, deviceScaleFactor: 0, mobile })
}

/** As an on-screen keyboard does, which leaves the window as it is. */
export const showKeyboard = (page: Page, covered: number) =>
  page.evaluate(covered => {
    Object.defineProperty(visualViewport, 'height', { value: innerHeight - covered, configurable: true })
    visualViewport?.dispatchEvent(new Event('resize'))
  }, covered)

/** Where people point instead of moving a focus. */
export const BROWSER_AND_PHONE = [
  ['browser', browser, '/web/'],
  ['phone', phone, '/phone/'],
] as const
