// Browser settings for the devices that tests simulate. `test.use(phone)` chooses one for a file or a group; the
// default is the television.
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

/** In landscape. Tablets run the phone build, `/phone/`. */
export const tablet = {
  viewport: { width: 1180, height: 820 },
  contextOptions: { screen: { width: 1180, height: 820 } },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  userAgent:
    'Mozilla/5.0 (Linux; Android 14; Tablet) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/140.0.0.0 Safari/537.36',
}

/** The devices with their builds. Phone and tablet get a low resolution, because they render faster then. */
export const EVERY_DEVICE = [
  ['television', television, '/'],
  ['browser', browser, '/web/'],
  ['phone', { ...phone, deviceScaleFactor: 1 }, '/phone/'],
  ['tablet', { ...tablet, deviceScaleFactor: 1 }, '/phone/'],
] as const

/** Rotates the device by 90 degrees, and waits until the page has received the resize event. */
export async function rotateDevice(page: Page): Promise<void> {
  const { width, height } = page.viewportSize()!
  const handle = await page.evaluateHandle(() => ({
    resize: new Promise<void>(done => window.addEventListener('resize', () => done(), { once: true })),
  }))
  await page.setViewportSize({ width: height, height: width })
  await handle.evaluate(({ resize }) => resize)
}

/** Resizes the device's screen. While a page is in full screen, `setViewportSize` doesn't resize its window. */
export async function resizeFullScreen(page: Page, width: number, height: number, mobile = true): Promise<void> {
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setDeviceMetricsOverride', { width, height, deviceScaleFactor: 0, mobile })
}

/** Simulates an on-screen keyboard, which covers a part of the window without resizing it. */
export const showKeyboard = (page: Page, covered: number) =>
  page.evaluate(covered => {
    Object.defineProperty(visualViewport, 'height', { value: innerHeight - covered, configurable: true })
    visualViewport?.dispatchEvent(new Event('resize'))
  }, covered)

/** A device with a mouse and one with a touchscreen. */
export const BROWSER_AND_PHONE = [
  ['browser', browser, '/web/'],
  ['phone', phone, '/phone/'],
] as const
