// What a journey starts with: a demo operator of its own, a remote control, and a page that reports its own errors.
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { test as base, expect, type Page } from '@playwright/test'
import { resetDocuments, setServiceClockOffset } from '../../demo/accounts/documents'
import { createDemoServer, type DemoServer } from '../../demo/server'
import { WORKBENCH_DIST } from '../../tools/prepare.mjs'
import { type Remote, remoteFor } from './remote'
import { type Build, chooseFirstProfile, signInAddress } from './signInSteps'

export { expect }

/** The machine under the application. Each service of `src/host` can be set before the page loads, and worked after. */
type Host = {
  preset: (service: string, values: Record<string, unknown>) => Promise<unknown>
  call: (service: string, operation: string, ...values: unknown[]) => Promise<unknown>
}

type Fixtures = {
  remote: Remote
  host: Host
  /**
   * Signs in as the demo account, chooses its first profile, and opens Home or another screen. From there
   * `location.hash = 'Series'` leads on, as the menu does. A reload ends at "who is watching".
   */
  signedIn: (screen?: string, build?: Build) => Promise<void>
  /** Takes the network away from the application, or gives it back. */
  network: (connected: boolean) => Promise<void>
  /** Errors of the page fail the test, except those that match one of these. */
  expectedErrors: RegExp[]
  /** Keeps a picture of the page in pictures/ when PICTURES is set. */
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
        const run = (window as SwitchedWindow).hostSwitches?.[service]?.[operation]
        if (typeof run !== 'function') throw new Error(`The host has no switch ${service}.${operation}`)
        return run(...values)
      },
      [service, operation, values] as const,
    ),
})

/**
 * Off the television a page that has closed steps back through the history, which calls off a way elsewhere that begins
 * in the same moment. No viewer is that fast.
 */
function leaveAtRest(page: Page): void {
  const { goto, reload } = page
  const rest = () => page.evaluate("scheduler.postTask(() => {}, { priority: 'background' })")
  page.goto = async (...to) => {
    await rest()
    return goto.apply(page, to)
  }
  page.reload = async (...how) => {
    await rest()
    return reload.apply(page, how)
  }
}

const millisecondsOf = (span: number | string): number =>
  typeof span === 'number' ? span : span.split(':').reduce((sum, part) => sum * 60 + Number(part), 0) * 1000

/** The service tells its time in what it signs: it lives when the page does, also for what a jump makes the page ask. */
function takeServiceAlong(page: Page): void {
  const { clock } = page
  setServiceClockOffset(0)
  let ahead = 0
  const leadTo = (next: number) => {
    ahead = next
    setServiceClockOffset(ahead)
  }
  for (const name of ['install', 'setSystemTime', 'setFixedTime', 'pauseAt', 'fastForward', 'runFor'] as const) {
    const move = clock[name].bind(clock) as (how?: unknown) => Promise<void>
    clock[name] = async (how?: unknown) => {
      const isSpan = name === 'fastForward' || name === 'runFor'
      const time = name === 'install' ? (how as { time?: number | string | Date } | undefined)?.time : how
      if (isSpan) leadTo(ahead + millisecondsOf(how as number | string))
      else if (time !== undefined) leadTo(new Date(time as number | string | Date).getTime() - Date.now())
      await move(how)
      leadTo((await page.evaluate(() => Date.now())) - Date.now())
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

  // Every journey starts from the accounts' first documents.
  baseURL: async ({ runningOperator }, use) => {
    await resetDocuments(runningOperator.dataFolder)
    await use(runningOperator.address)
  },

  // biome-ignore lint/correctness/noEmptyPattern: see above
  expectedErrors: ({}, use) => use([]),

  page: async ({ page, expectedErrors }, use) => {
    leaveAtRest(page)
    takeServiceAlong(page)
    const errors: string[] = []
    page.on('pageerror', error => errors.push(error.stack || error.message))
    page.on('console', message => {
      if (message.type() === 'error') errors.push(`${message.text()} (${message.location().url})`)
    })
    // The hero stays on its slide, however long a journey takes, pages don't slide, a busy machine lowers no tier and
    // loses no repeats of a held key, and OK counts at once wherever the focus has come. A journey may preset otherwise.
    await page.addInitScript(() => {
      ;(window as SwitchedWindow).hostSwitches = {
        performance: { flags: { heroMode: 'static', pageTransitions: false }, keepsTier: true },
        hero: { advances: false },
        guard: { ms: 0 },
        keys: { maxDelayMs: 60_000 },
      }
    })
    await use(page)
    const heard = [...errors]
    // A request that a journey doesn't wait for may be answered after its end, by another than the journey's own answer.
    await page.unrouteAll({ behavior: 'ignoreErrors' }).catch(() => {})
    expect(heard.filter(error => !expectedErrors.some(pattern => pattern.test(error)))).toEqual([])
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
