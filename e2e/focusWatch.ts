import type { Page } from '@playwright/test'

/** Looks at every frame whether an element has the focus, and in view. The returned function tells when it wasn't so. */
export async function watchFocus(page: Page): Promise<() => Promise<string[]>> {
  await page.evaluate(() => {
    const lost: string[] = []
    Object.assign(window, { lost })
    const look = () => {
      const place = document.querySelector('[data-focused]')?.getBoundingClientRect()
      // What the element grows by may lie outside for a moment.
      const grown = (place?.width ?? 0) * 0.08
      const isOut = (start: number, end: number, size: number) => start < -grown || end > size + grown
      if (!place) lost.push('no focus')
      else if (isOut(place.left, place.right, innerWidth) || isOut(place.top, place.bottom, innerHeight)) {
        lost.push(JSON.stringify(place))
      }
    }
    // A new observer is told at the very end of the frame, when lists have put right what has moved in them.
    const frame = () => {
      const observer = new ResizeObserver(() => {
        observer.disconnect()
        look()
      })
      observer.observe(document.body)
      requestAnimationFrame(frame)
    }
    frame()
  })
  return () => page.evaluate(() => (window as unknown as { lost: string[] }).lost)
}
