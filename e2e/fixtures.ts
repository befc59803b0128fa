// What a journey starts with: a demo operator of its own, a remote control, and a page that reports its own errors.
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { test as base, expect, type Page } from '@playwright/test'
import { createOperator, type Operator } from '../demo/operator'
import { WORKBENCH_DIST } from '../tools/prepare.mjs'
import { type Remote, remoteFor } from './remote'

export { expect }

/** The machine under the application. Each service of `src/host` can be set before the page loads, and worked after. */
type Host = {
  preset: (service: string, values: Record<string, unknown>) => Promise<unknown>
  call: (service: string, operation: string, ...values: unknown[]) => Promise<unknown>
}

type Fixtures = {
  remote: Remote
  host: Host
  /** Opens the application on a screen, with the demo account signed in and its catalogue loaded. */
  signedIn: (screen?: string) => Promise<void>
  /** Takes the network away from the application, or gives it back. */
  network: (connected: boolean) => Promise<void>
  /** Errors of the page fail the test, except those that match one of these. */
  expectedErrors: RegExp[]
  /** Keeps a picture of the page in pictures/ when PICTURES is set. */
  picture: (name: string) => Promise<void>
}

type WorkerFixtures = {
  runningOperator: Operator & { address: string }
}

type Switches = Record<string, Record<string, unknown> | undefined>
type SwitchedWindow = Window & { hostSwitches?: Switches }

const hostOf = (page: Page): Host => ({
  preset: (service, values) =>
    page.addInitScript(
      ([service, values]) => {
        const switches = (window as SwitchedWindow).hostSwitches ?? {}
        switches[service] = { ...switches[service], ...values }
      },
      [service, values] as const,
    ),
  call: (service, operation, ...values) =>
    page.evaluate(
      ([service, operation, values]) => {
        const run = (window as SwitchedWindow).hostSwitches?.[service]?.[operation]
        if (typeof run !== 'function') throw new Error(`The host has no switch ${service}.${operation}`)
        return run(...values)
      },
      [service, operation, values] as const,
    ),
})

const REQUESTS_TO_SERVICE = /\/(api|content|storage)\//

export const test = base.extend<Fixtures & { operator: Operator }, WorkerFixtures>({
  runningOperator: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names of the fixtures from this pattern
    async ({}, use) => {
      const dataFolder = mkdtempSync(join(tmpdir(), 'velqora-data-'))
      const operator = createOperator({ dist: WORKBENCH_DIST, dataFolder })
      const { address } = await operator.listen(0)
      await use({ ...operator, address })
      await operator.close()
      rmSync(dataFolder, { recursive: true, force: true })
    },
    { scope: 'worker' },
  ],

  operator: async ({ runningOperator }, use) => {
    runningOperator.requests.length = 0
    const rules: (() => void)[] = []
    await use({
      ...runningOperator,
      rule(rule) {
        const remove = runningOperator.rule(rule)
        rules.push(remove)
        return remove
      },
    })
    for (const remove of rules) remove()
  },

  baseURL: ({ runningOperator }, use) => use(runningOperator.address),

  // biome-ignore lint/correctness/noEmptyPattern: see above
  expectedErrors: ({}, use) => use([]),

  page: async ({ page, expectedErrors }, use) => {
    const errors: string[] = []
    page.on('pageerror', error => errors.push(error.stack ?? error.message))
    page.on('console', message => {
      if (message.type() === 'error') errors.push(`${message.text()} (${message.location().url})`)
    })
    await page.addInitScript(() => {
      ;(window as SwitchedWindow).hostSwitches = {}
    })
    await use(page)
    expect(errors.filter(error => !expectedErrors.some(pattern => pattern.test(error)))).toEqual([])
  },

  remote: ({ page }, use) => use(remoteFor(page)),

  host: ({ page }, use) => use(hostOf(page)),

  signedIn: ({ page }, use) =>
    use(async (screen = 'Home') => {
      await page.goto(`/e2e/signedIn/index.html?screen=${encodeURIComponent(screen)}`)
      await expect(page.locator('html[data-signed-in]')).toBeAttached()
    }),

  network: ({ page, host, expectedErrors }, use) =>
    use(async connected => {
      if (connected) await page.unroute(REQUESTS_TO_SERVICE)
      else await page.route(REQUESTS_TO_SERVICE, route => route.abort('internetdisconnected'))
      expectedErrors.push(/ERR_INTERNET_DISCONNECTED/)
      if (page.url() === 'about:blank') await host.preset('reachability', { initial: connected })
      else await host.call('reachability', 'report', connected)
    }),

  picture: ({ page }, use) =>
    use(async name => {
      if (process.env.PICTURES) await page.screenshot({ path: `pictures/${name}.png`, animations: 'disabled' })
    }),
})
