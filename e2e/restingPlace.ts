import type { Page } from '@playwright/test'

/** Where the focused element stands when it, and all that moves it, has come to rest. */
export async function restingPlace(page: Page) {
  await page.waitForFunction(() => {
    const focused = document.querySelector('[data-focused]')
    const moves = ({ effect }: Animation) => effect instanceof KeyframeEffect && effect.target?.contains(focused)
    return focused && !document.getAnimations().some(moves)
  })
  return (await page.locator('[data-focused]').boundingBox())!
}
