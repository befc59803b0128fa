// Fixtures for end-to-end tests, such as a demo operator, and a page whose errors fail the test.
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { test as base, expect, type Page } from '@playwright/test'
import { resetDocuments, setServiceClockOffset } from '../../demo/accounts/documents'
import { createDemoServer, type DemoServer } from '../../demo/server'
import { WORKBENCH_DIST } from '../../tools/prepare.mjs'
import { namesMistake } from './operatorMistakes'
import { type Remote, remoteFor } from './remote'
import { type Build, chooseFirstProfile, signInAddress } from './signInSteps'

export { expect }

/**
 * Controls the application's test switches (`src/base/host/testSwitch`): `preset` sets values before the page loads,
 * `call` calls an operation of the loaded page.
 */
type Host = {
  preset: (service: string, values: Record<string, unknown>) => Promise<unknown>
  call: (service: string, operation: string, ...values: unknown[]) => Promise<unknown>
}

type Fixtures = {
  remote: Remote
  host: Host
  /** Signs in as the demo account with its first profile, and opens Home or another screen. */
  signedIn: (screen?: string, build?: Build) => Promise<void>
  /** Disconnects the application from the network, or reconnects it. */
  network: (connected: boolean) => Promise<void>
  /**
   * Errors of the page, and mistakes in the operator's data that it reports, fail the test unless they match one of
   * these patterns.
   */
  expectedErrors: RegExp[]
  /** Stores a screenshot in pictures/ if the environment variable PICTURES is set. */
  picture: (name: string) => Promise<void>
}

type WorkerFixtures = {
  runningOperator: DemoServer & { address: string; dataFolder: string }
}

type Switches = Record<string, Record<string, unknown> | undefined>
type SwitchedWindow = Window & { hostSwitches?: Switches }

export const hostOf = (page: Page): Host => ({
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
        const operate = (window as SwitchedWindow).hostSwitches?.[service]?.[operation]
        if (typeof operate !== 'function') throw new Error(`The host has no switch ${service}.${operation}`)
        return operate(...values)
      },
      [service, operation, values] as const,
    ),
})

/**
 * Lets pending tasks finish before the page is left. A page that has just closed may step back in the history, which
 * would cancel a navigation that begins at the same time.
 */
function waitBeforeNavigation(page: Page): void {
  const { goto, reload } = page
  const finishTasks = () => page.evaluate("scheduler.postTask(() => {}, { priority: 'background' })")
  page.goto = async (...args) => {
    await finishTasks()
    return goto.apply(page, args)
  }
  page.reload = async (...args) => {
    await finishTasks()
    return reload.apply(page, args)
  }
}

const millisecondsOf = (span: number | string): number =>
  typeof span === 'number' ? span : span.split(':').reduce((sum, part) => sum * 60 + Number(part), 0) * 1000

/**
 * Moves the demo service's clock together with the page's clock, because the application uses the service's time. The
 * service's clock moves first, for requests that the page sends as soon as its own has jumped.
 */
function synchronizeServiceClock(page: Page): void {
  const { clock } = page
  setServiceClockOffset(0)
  let offset = 0
  const setOffset = (next: number) => {
    offset = next
    setServiceClockOffset(offset)
  }
  for (const name of ['install', 'setSystemTime', 'setFixedTime', 'pauseAt', 'fastForward', 'runFor'] as const) {
    const move = clock[name].bind(clock) as (argument?: unknown) => Promise<void>
    clock[name] = async (argument?: unknown) => {
      const isSpan = name === 'fastForward' || name === 'runFor'
      const time = name === 'install' ? (argument as { time?: number | string | Date } | undefined)?.time : argument
      if (isSpan) setOffset(offset + millisecondsOf(argument as number | string))
      else if (time !== undefined) setOffset(new Date(time as number | string | Date).getTime() - Date.now())
      await move(argument)
      setOffset((await page.evaluate(() => Date.now())) - Date.now())
    }
  }
}

const REQUESTS_TO_SERVICE = /\/(api|content|storage)\//

export const test = base.extend<Fixtures & { operator: DemoServer }, WorkerFixtures>({
  runningOperator: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names of the fixtures from this pattern
    async ({}, use) => {
      const dataFolder = mkdtempSync(join(tmpdir(), 'velqora-data-'))
      const operator = createDemoServer({ dist: WORKBENCH_DIST, dataFolder })
      const { address } = await operator.listen(0)
      await use({ ...operator, address, dataFolder })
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

  // Restores the accounts' initial documents before the test.
  baseURL: async ({ runningOperator }, use) => {
    await resetDocuments(runningOperator.dataFolder)
    await use(runningOperator.address)
  },

  // biome-ignore lint/correctness/noEmptyPattern: see above
  expectedErrors: ({}, use) => use([]),

  page: async ({ page, expectedErrors }, use) => {
    waitBeforeNavigation(page)
    synchronizeServiceClock(page)
    const errors: string[] = []
    page.on('pageerror', error => errors.push(error.stack || error.message))
    page.on('console', message => {
      if (message.type() === 'error' || namesMistake(message))
        errors.push(`${message.text()} (${message.location().url})`)
    })
    // These values make tests independent of the machine's speed. A test can preset others.
    await page.addInitScript(() => {
      ;(window as SwitchedWindow).hostSwitches = {
        performance: { flags: { heroMode: 'static', pageTransitions: false }, keepsTier: true },
        hero: { advances: false },
        guard: { ms: 0 },
        keys: { maxDelayMs: 60_000 },
      }
    })
    await use(page)
    const errorsOfTest = [...errors]
    // Requests that are still open lose the test's mocked responses here, so errors after this point don't count.
    await page.unrouteAll({ behavior: 'ignoreErrors' }).catch(() => {})
    expect(errorsOfTest.filter(error => !expectedErrors.some(pattern => pattern.test(error)))).toEqual([])
  },

  remote: ({ page }, use) => use(remoteFor(page)),

  host: ({ page }, use) => use(hostOf(page)),

  signedIn: ({ page, host }, use) =>
    use(async (screen = 'Home', build = '/') => {
      await page.addInitScript(() =>
        addEventListener('hashchange', () => {
          const open = (window as SwitchedWindow).hostSwitches?.navigation?.open as (name: string) => void
          open(decodeURIComponent(location.hash.slice(1)))
        }),
      )
      await page.goto(signInAddress('demo', build))
      await chooseFirstProfile(page)
      if (screen !== 'Home') await host.call('navigation', 'startAt', screen)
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
