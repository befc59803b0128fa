import type { Page } from '@playwright/test'

type Point = [x: number, y: number]

const DELAY_BEFORE_LIFT_MS = 200
/** The application ignores a click right after a drag, because it takes the click for a part of the drag. */
const BETWEEN_GESTURES_MS = 100

/** Simulates one finger on a touch screen. */
export async function createTouchInput(page: Page) {
  const session = await page.context().newCDPSession(page)
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: Point[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: points.map(([x, y]) => ({ x, y })) })

  /** Drags without lifting the finger. */
  async function drag(from: Point, to: Point, steps = 12): Promise<void> {
    await send('touchStart', from)
    for (let step = 1; step <= steps; step++) {
      const coordinate = (axis: 0 | 1) => from[axis] + ((to[axis] - from[axis]) * step) / steps
      await send('touchMove', [coordinate(0), coordinate(1)])
    }
  }
  async function lift(): Promise<void> {
    await send('touchEnd')
    await page.waitForTimeout(BETWEEN_GESTURES_MS)
  }
  /**
   * Stops before lifting the finger: after a fling, the browser would use the next tap to stop the scrolling, and send
   * no click.
   */
  async function swipe(from: Point, to: Point): Promise<void> {
    await drag(from, to)
    await page.waitForTimeout(DELAY_BEFORE_LIFT_MS)
    await lift()
  }
  return { drag, lift, swipe }
}
