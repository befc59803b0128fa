import type { Page } from '@playwright/test'

type Point = [x: number, y: number]

const REST_MS = 200
/** No hand taps sooner than that. The application takes a click within 50 ms for the end of the drag. */
const BETWEEN_GESTURES_MS = 100

/** A finger on the screen of a device that has touch. */
export async function createTouchInput(page: Page) {
  const session = await page.context().newCDPSession(page)
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: Point[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: points.map(([x, y]) => ({ x, y })) })

  /** Leaves the finger down. */
  async function drag(from: Point, to: Point, steps = 12): Promise<void> {
    await send('touchStart', from)
    for (let step = 1; step <= steps; step++) {
      const along = (axis: 0 | 1) => from[axis] + ((to[axis] - from[axis]) * step) / steps
      await send('touchMove', [along(0), along(1)])
    }
  }
  async function lift(): Promise<void> {
    await send('touchEnd')
    await page.waitForTimeout(BETWEEN_GESTURES_MS)
  }
  /** It rests before it lifts: after a fling the browser takes the next tap for a brake, and makes no click of it. */
  async function swipe(from: Point, to: Point): Promise<void> {
    await drag(from, to)
    await page.waitForTimeout(REST_MS)
    await lift()
  }
  return { drag, lift, swipe }
}
