import type { Page } from '@playwright/test'

/**
 * Counts React's commits, and has to be called before the page loads. The date is fixed, because clocks re-render every
 * minute.
 */
export async function countRenders(page: Page): Promise<() => Promise<number>> {
  await page.clock.setFixedTime(Date.now())
  await page.addInitScript(() => {
    const hook = { supportsFiber: true, commits: 0, inject: () => 1, onCommitFiberRoot: () => hook.commits++ }
    Object.assign(window, { __REACT_DEVTOOLS_GLOBAL_HOOK__: hook })
  })
  return () => page.evaluate<number>('__REACT_DEVTOOLS_GLOBAL_HOOK__.commits')
}
