import type { Page } from '@playwright/test'

/** Where the focused element stands when it, and all that moves it, has come to rest. */
export async function settledFocusBox(page: Page) {
  await page.waitForFunction(() => {
    const focused = document.querySelector('[data-focused]')
    const moves = ({ effect }: Animation) => effect instanceof KeyframeEffect && effect.target?.contains(focused)
    return focused && !document.getAnimations().some(moves)
  })
  const measure = async () => (await page.locator('[data-focused]').boundingBox())!
  // A list begins to scroll a moment after the focus has moved, and without an animation of its own.
  for (let place = await measure(); ; ) {
    await page.waitForTimeout(150)
    const now = await measure()
    if (now.x === place.x && now.y === place.y) return now
    place = now
  }
}
