// A phone that can be restarted, and a demo operator that can be stopped, for tests that start without a network.
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type BrowserContext, chromium, type Page } from '@playwright/test'
import { createDemoServer, type DemoServer } from '../../demo/server'
import { findChromium } from '../../tools/chromium.mjs'
import { WORKBENCH_DIST } from '../../tools/prepare.mjs'
import { phone } from './devices'
import { test as base, hostOf } from './fixtures'

export type RestartablePhone = {
  /** The operator's address, also while its server is stopped. */
  address: string
  operator: () => DemoServer
  /** Starts the browser with the data that it has stored. */
  switchOn: (options?: { isOffline?: boolean }) => Promise<Page>
  switchOff: () => Promise<void>
  /** Disconnects the phone, stops the operator's server, and clears the browser's HTTP cache. */
  loseNetwork: () => Promise<void>
  restoreNetwork: () => Promise<void>
  push: (page: Page, route: string, params?: object) => Promise<unknown>
}

const { contextOptions, ...device } = phone

export const test = base.extend<{ restartablePhone: RestartablePhone }>({
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names of the fixtures from this pattern
  restartablePhone: async ({}, use) => {
    const [profile, dataFolder] = ['profile', 'data'].map(name => mkdtempSync(join(tmpdir(), `velqora-${name}-`)))
    const start = () => createDemoServer({ dist: WORKBENCH_DIST, dataFolder })
    let operator: DemoServer | undefined = start()
    const { address, port } = await operator.listen(0)
    let context: BrowserContext | undefined

    const restartablePhone: RestartablePhone = {
      address,
      operator: () => operator!,
      async switchOn({ isOffline = false } = {}) {
        context = await chromium.launchPersistentContext(profile!, {
          ...device,
          ...contextOptions,
          deviceScaleFactor: 1,
          offline: isOffline,
          serviceWorkers: 'allow',
          executablePath: findChromium(),
        })
        await context.addInitScript(() => {
          Object.assign(window, {
            hostSwitches: {
              performance: { flags: { heroMode: 'static', pageTransitions: false } },
              guard: { ms: 0 },
            },
          })
        })
        return context.pages()[0]!
      },
      async switchOff() {
        await context?.close()
        context = undefined
      },
      async loseNetwork() {
        const page = context?.pages()[0]
        if (page) await (await context!.newCDPSession(page)).send('Network.clearBrowserCache')
        await context?.setOffline(true)
        await operator?.close()
        operator = undefined
      },
      async restoreNetwork() {
        operator = start()
        await operator.listen(port)
        await context?.setOffline(false)
      },
      push: (page, route, params = {}) => hostOf(page).call('navigation', 'push', route, params),
    }
    await use(restartablePhone)
    await context?.close()
    await operator?.close()
    for (const folder of [profile!, dataFolder!]) rmSync(folder, { recursive: true, force: true, maxRetries: 5 })
  },
})
