import type { Page } from '@playwright/test'
import { expect } from './fixtures'
import { createTouchInput } from './touchInput'

/** Swipes to the next or the previous reel, and waits until it has stopped: another touch would stop it halfway. */
export async function swipeReels(page: Page, direction: 'up' | 'down'): Promise<void> {
  const index = () => page.locator('.reels-pager').evaluate(pager => pager.scrollTop / pager.clientHeight)
  const nextIndex = Math.round(await index()) + (direction === 'up' ? 1 : -1)
  const [from, to] = direction === 'up' ? [700, 120] : [120, 700]
  await (await createTouchInput(page)).swipe([180, from], [180, to])
  await expect.poll(index).toBeCloseTo(nextIndex, 2)
}
