// The steps of a finger among the reels of a phone.
import type { Page } from '@playwright/test'
import { expect } from './fixtures'
import { createTouchInput } from './touchInput'

/** Leads to the next reel, or the one before. It has come to rest when this ends: a finger would stop it half way. */
export async function swipeReels(page: Page, way: 'up' | 'down'): Promise<void> {
  const place = () => page.locator('.reels-pager').evaluate(pager => pager.scrollTop / pager.clientHeight)
  const next = Math.round(await place()) + (way === 'up' ? 1 : -1)
  const [from, to] = way === 'up' ? [700, 120] : [120, 700]
  await (await createTouchInput(page)).swipe([180, from], [180, to])
  await expect.poll(place).toBeCloseTo(next, 2)
}
