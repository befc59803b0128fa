import type { Page } from '@playwright/test'

/** Returns the rectangle of the focused element once it has stopped moving. */
export async function settledFocusBox(page: Page) {
  await page.waitForFunction(() => {
    const focused = document.querySelector('[data-focused]')
    const movesFocused = ({ effect }: Animation) => effect instanceof KeyframeEffect && effect.target?.contains(focused)
    return focused && !document.getAnimations().some(movesFocused)
  })
  const measure = async () => (await page.locator('[data-focused]').boundingBox())!
  // A list may start to scroll a moment after the focus has moved.
  for (let previous = await measure(); ; ) {
    await page.waitForTimeout(150)
    const current = await measure()
    if (current.x === previous.x && current.y === previous.y) return current
    previous = current
  }
}
