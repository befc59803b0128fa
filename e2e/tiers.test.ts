// A weak device gets a lighter application by itself.
import type { Page } from '@playwright/test'
import type { DebugSwitches, PerfHarness } from '../src/app/deployment/debugSwitches'
import { expect, test } from './steps/fixtures'
import { chooseFirstProfile } from './steps/signInSteps'

const MB = 2 ** 20

const addressOf = (packageId: string) => `/?packageid=${packageId}&username=demo&password=demo`

/** The badge, and whatever else of the harness; and nothing keeps the tier. */
async function driveTiers(page: Page, harness: Partial<PerfHarness> = {}): Promise<void> {
  const debug: DebugSwitches = {
    debuggable: true,
    performance: { harness: { enabled: true, showBadge: true, ...harness } },
  }
  // An init script runs again at every navigation, so the switches also hold after each reload.
  // `debug` reaches the page as a serialised argument, because the function can't see variables of
  // the test.
  await page.addInitScript(debug => {
    Object.assign(window, { debug })
    // Host switches that are already set survive, except that those for performance are emptied,
    // so none of them can decide the tier beforehand.
    const { hostSwitches = {} } = window as unknown as { hostSwitches?: Record<string, object> }
    Object.assign(window, { hostSwitches: { ...hostSwitches, performance: {} } })
  }, debug)
}

const headerIn = (page: Page) => page.getByTestId('perf_badge_text_label')

const standStill = (page: Page, ms: number) =>
  page.evaluate(ms => {
    // The empty loop blocks the page's main thread, so no timer or frame runs there until the time
    // is over.
    const end = performance.now() + ms
    while (performance.now() < end);
  }, ms)

test('catalogue, operator and the facts of a device decide its tier', async ({
  page,
  host,
  operator,
  expectedErrors,
}) => {
  // What an earlier start has kept would hold over both.
  await driveTiers(page, { resetPersistedStateOnBoot: true })
  const header = headerIn(page)
  await host.preset('device', { model: 'Box', totalMemory: 2048 * MB })
  // The catalogue has 1.5 seconds to answer at each start.
  await expect(async () => {
    await page.goto(addressOf('com.velqora.unsorted'))
    await expect(header).toHaveText('balanced · catalog:box-2gb · d0')
  }).toPass()
  // The device still has 2048 MB, so the package id alone makes the difference here.
  await page.goto(addressOf('com.velqora.lite'))
  await expect(header).toHaveText('lite · backend-pin:lite · d0')

  await host.preset('device', { model: 'Stick', totalMemory: 512 * MB })
  // The catalogue fails in two ways: its request hangs, or it succeeds with a body that isn't
  // JSON. Both must leave the decision to the classifier.
  for (const rule of [{ hang: true }, { status: 200, body: '<html>' }]) {
    operator.rule({ path: 'devices.json', ...rule })
    await page.goto(addressOf('com.velqora.unsorted'))
    await expect(header).toHaveText('lite · classifier · d0')
    await expect(page.getByTestId('perf_badge_view_container')).toContainText('catalog unavailable')
  }
  expectedErrors.push(/devices\.json/)
})

test('a device in distress becomes lighter, and what it has shown counts at the next start', async ({
  page,
  host,
  remote,
  picture,
}) => {
  test.slow()
  await driveTiers(page)
  await page.goto(addressOf('com.velqora.watchful'))
  await chooseFirstProfile(page)
  await remote.press('down')
  await expect(headerIn(page)).toHaveText('high · classifier · d0')
  await picture('tier-high')

  // Three stalls of 2.2 seconds in the background must change neither the tier nor the count
  // behind the "d".
  await host.call('appState', 'report', 'background')
  for (let stall = 0; stall < 3; stall++) await standStill(page, 2200)
  await host.call('appState', 'report', undefined)
  await expect(headerIn(page)).toHaveText('high · classifier · d0')

  // In the foreground a single stall should suffice. The short timeout lets another one follow
  // soon if it didn't.
  await expect(async () => {
    await standStill(page, 2600)
    await expect(headerIn(page)).toHaveText('lite · ratchet · d1', { timeout: 600 })
  }).toPass()
  await expect(page.locator('[data-focused]')).toBeInViewport()
  await picture('tier-lite-after-distress')

  await page.reload()
  await expect(headerIn(page)).toHaveText('lite · persisted · d0')
  // The reload above and runs 0 and 1 make three starts with the kept tier. The fourth, run 2,
  // tries one step higher.
  for (let run = 0; run < 3; run++) {
    await page.reload()
    await expect(headerIn(page)).toContainText(run === 2 ? 'balanced · recovery-attempt · d0 · P' : 'lite · persisted')
  }
})

test('sustained slowness lowers the tier by one step, and a crash after it by another', async ({
  page,
  context,
  expectedErrors,
}) => {
  test.slow()
  await driveTiers(page, { softDistressAfterMs: 0 })
  await page.goto(addressOf('com.velqora.watchful'))
  await page.evaluate(() => {
    // Each frame is blocked for 80 ms, far less than the stalls of 2.6 seconds that lead straight
    // from high to lite. So only one step down is expected.
    const strain = () => {
      const end = performance.now() + 80
      while (performance.now() < end);
      requestAnimationFrame(strain)
    }
    strain()
  })
  await expect(headerIn(page)).toHaveText('balanced · ratchet · d1', { timeout: 60_000 })

  // The second page shares the context's storage with the first, and outlives its crash.
  const next = await context.newPage()
  await driveTiers(next)
  const client = await context.newCDPSession(page)
  // This isn't awaited, because a crashed page may not answer. Nothing is awaited before the
  // listener below is added either, so the event can't be missed.
  client.send('Page.crash').catch(() => {})
  await page.waitForEvent('crash')
  expectedErrors.push(/crash/i)
  await next.goto(addressOf('com.velqora.watchful'))
  await expect(headerIn(next)).toHaveText('lite · crash-evidence · d0')
})

test('a developer chooses the tier on the page about the application', async ({ page, signedIn, picture }) => {
  await driveTiers(page)
  await signedIn('Settings')
  await expect(headerIn(page)).toHaveText('high · backend-pin:demo · d0')
  const card = page.getByTestId('about_force_tier')
  // The third click returns to the tier of the start, so there only the source in the label proves
  // the choice.
  for (const tier of ['balanced', 'lite', 'high']) {
    await card.dispatchEvent('click')
    await expect(headerIn(page)).toHaveText(`${tier} · dev-override · d0`)
  }
  await card.scrollIntoViewIfNeeded()
  await picture('tier-about')
})
