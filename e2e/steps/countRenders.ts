import type { Page } from '@playwright/test'

/** Before the page opens. Gives how often React has drawn. The date stands still, so that no minute passes meanwhile. */
export async function countRenders(page: Page): Promise<() => Promise<number>> {
  await page.clock.setFixedTime(Date.now())
  await page.addInitScript(() => {
    const hook = { supportsFiber: true, drawings: 0, inject: () => 1, onCommitFiberRoot: () => hook.drawings++ }
    Object.assign(window, { __REACT_DEVTOOLS_GLOBAL_HOOK__: hook })
  })
  return () => page.evaluate<number>('__REACT_DEVTOOLS_GLOBAL_HOOK__.drawings')
}
