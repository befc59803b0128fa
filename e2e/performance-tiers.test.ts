import type { Page } from '@playwright/test'
import type { DebugSwitches, PerfHarness } from '../src/base/app/deployment/debugSwitches'
import { expect, test } from './steps/fixtures'
import { chooseFirstProfile } from './steps/signInSteps'

const MB = 2 ** 20

const addressOf = (packageId: string) => `/?packageid=${packageId}&username=demo&password=demo`

/** Enables the performance harness with its badge, and removes the switch with which other tests keep the tier. */
async function enableTierHarness(page: Page, harness: Partial<PerfHarness> = {}): Promise<void> {
  const debug: DebugSwitches = {
    debuggable: true,
    performance: { harness: { enabled: true, showBadge: true, ...harness } },
  }
  await page.addInitScript(debug => {
    Object.assign(window, { debug })
    const { hostSwitches = {} } = window as unknown as { hostSwitches?: Record<string, object> }
    Object.assign(window, { hostSwitches: { ...hostSwitches, performance: {} } })
  }, debug)
}

const badgeText = (page: Page) => page.getByTestId('perf_badge_text_label')

const blockMainThread = (page: Page, ms: number) =>
  page.evaluate(ms => {
    const end = performance.now() + ms
    while (performance.now() < end);
  }, ms)

test("the device catalogue, the operator or the device's hardware decides the tier", async ({
  page,
  host,
  operator,
  expectedErrors,
}) => {
  // A tier that was stored by an earlier start may take precedence over the device catalogue.
  await enableTierHarness(page, { resetPersistedStateOnBoot: true })
  const header = badgeText(page)
  await host.preset('device', { model: 'Box', totalMemory: 2048 * MB })
  // The device catalogue has to respond within a time limit, so a busy machine may need several starts.
  await expect(async () => {
    await page.goto(addressOf('com.velqora.unsorted'))
    await expect(header).toHaveText('balanced · catalog:box-2gb · d0')
  }).toPass()
  await page.goto(addressOf('com.velqora.lite'))
  await expect(header).toHaveText('lite · backend-pin:lite · d0')

  await host.preset('device', { model: 'Stick', totalMemory: 512 * MB })
  for (const rule of [{ hang: true }, { status: 200, body: '<html>' }]) {
    operator.rule({ path: 'devices.json', ...rule })
    await page.goto(addressOf('com.velqora.unsorted'))
    await expect(header).toHaveText('lite · classifier · d0')
    await expect(page.getByTestId('perf_badge_view_container')).toContainText('catalog unavailable')
  }
  expectedErrors.push(/devices\.json/)
})

test('a device that stalls gets a lower tier, and keeps it at the next starts', async ({
  page,
  host,
  remote,
  picture,
}) => {
  test.slow()
  await enableTierHarness(page)
  await page.goto(addressOf('com.velqora.watchful'))
  await chooseFirstProfile(page)
  await remote.press('down')
  await expect(badgeText(page)).toHaveText('high · classifier · d0')
  await picture('tier-high')

  await host.call('appState', 'report', 'background')
  for (let stall = 0; stall < 3; stall++) await blockMainThread(page, 2200)
  await host.call('appState', 'report', undefined)
  await expect(badgeText(page)).toHaveText('high · classifier · d0')

  await expect(async () => {
    await blockMainThread(page, 2600)
    await expect(badgeText(page)).toHaveText('lite · ratchet · d1', { timeout: 600 })
  }).toPass()
  await expect(page.locator('[data-focused]')).toBeInViewport()
  await picture('tier-lite-after-distress')

  await page.reload()
  await expect(badgeText(page)).toHaveText('lite · persisted · d0')
  for (let start = 0; start < 3; start++) {
    await page.reload()
    await expect(badgeText(page)).toContainText(
      start === 2 ? 'balanced · recovery-attempt · d0 · P' : 'lite · persisted',
    )
  }
})

test('sustained slowness lowers the tier by one step, and a crash after that by another', async ({
  page,
  context,
  expectedErrors,
}) => {
  test.slow()
  await enableTierHarness(page, { softDistressAfterMs: 0 })
  await page.goto(addressOf('com.velqora.watchful'))
  await page.evaluate(() => {
    const blockFrame = () => {
      const end = performance.now() + 80
      while (performance.now() < end);
      requestAnimationFrame(blockFrame)
    }
    blockFrame()
  })
  await expect(badgeText(page)).toHaveText('balanced · ratchet · d1', { timeout: 60_000 })

  const nextPage = await context.newPage()
  await enableTierHarness(nextPage)
  const client = await context.newCDPSession(page)
  client.send('Page.crash').catch(() => {})
  await page.waitForEvent('crash')
  expectedErrors.push(/crash/i)
  await nextPage.goto(addressOf('com.velqora.watchful'))
  await expect(badgeText(nextPage)).toHaveText('lite · crash-evidence · d0')
})

test('a developer can choose the tier on the About page', async ({ page, signedIn, picture }) => {
  await enableTierHarness(page)
  await signedIn('Settings')
  await expect(badgeText(page)).toHaveText('high · backend-pin:demo · d0')
  const card = page.getByTestId('about_force_tier')
  for (const tier of ['balanced', 'lite', 'high']) {
    await card.dispatchEvent('click')
    await expect(badgeText(page)).toHaveText(`${tier} · dev-override · d0`)
  }
  await card.scrollIntoViewIfNeeded()
  await picture('tier-about')
})
