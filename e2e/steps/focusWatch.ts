import type { Page } from '@playwright/test'

/** Checks in every frame that an element has the focus and is in view. The returned function lists the violations. */
export async function watchFocus(page: Page): Promise<() => Promise<string[]>> {
  await page.evaluate(() => {
    const violations: string[] = []
    Object.assign(window, { violations })
    const checkRectangle = ({ width, left, right, top, bottom }: DOMRectReadOnly) => {
      // A focused element is enlarged, and may exceed the window by that for a moment.
      const growth = width * 0.08
      const isOut = (start: number, end: number, size: number) => start < -growth || end > size + growth
      if (isOut(left, right, innerWidth) || isOut(top, bottom, innerHeight)) {
        violations.push(JSON.stringify({ left, right, top, bottom }))
      }
    }
    const frame = () => {
      const focused = document.querySelector('[data-focused]')
      if (!focused) violations.push('no focus')
      else {
        // An IntersectionObserver measures at the end of the frame, when lists have already corrected their scroll
        // position.
        const observer = new IntersectionObserver(([entry]) => {
          observer.disconnect()
          if (entry) checkRectangle(entry.boundingClientRect)
        })
        observer.observe(focused)
      }
      requestAnimationFrame(frame)
    }
    frame()
  })
  return () => page.evaluate(() => (window as unknown as { violations: string[] }).violations)
}
