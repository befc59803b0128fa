import type { Page } from '@playwright/test'

/** Looks at every frame whether an element has the focus, and in view. The returned function tells when it wasn't so. */
export async function watchFocus(page: Page): Promise<() => Promise<string[]>> {
  await page.evaluate(() => {
    const lost: string[] = []
    Object.assign(window, { lost })
    const look = ({ width, left, right, top, bottom }: DOMRectReadOnly) => {
      // What the element grows by may lie outside for a moment.
      const grown = width * 0.08
      const isOut = (start: number, end: number, size: number) => start < -grown || end > size + grown
      if (isOut(left, right, innerWidth) || isOut(top, bottom, innerHeight)) {
        lost.push(JSON.stringify({ left, right, top, bottom }))
      }
    }
    const frame = () => {
      const focused = document.querySelector('[data-focused]')
      if (!focused) lost.push('no focus')
      else {
        // It measures last of all in a frame, when lists have put right what has moved in them.
        const observer = new IntersectionObserver(([entry]) => {
          observer.disconnect()
          if (entry) look(entry.boundingClientRect)
        })
        observer.observe(focused)
      }
      requestAnimationFrame(frame)
    }
    frame()
  })
  return () => page.evaluate(() => (window as unknown as { lost: string[] }).lost)
}
