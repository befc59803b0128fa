// What testers and the operator hear of, and how a new version reaches a viewer.
import { cpSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { DEMO_REPORT_KEY } from '../demo/reportRoutes'
import { createDemoServer } from '../demo/server'
import { WORKBENCH_DIST } from '../tools/prepare.mjs'
import { phone } from './steps/devices'
import { typeInDialog } from './steps/dialogSteps'
import { expect, hostOf, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { expectPlaying, expectWatched, homeThatPlays } from './steps/playerSteps'
import { goToRail } from './steps/railSteps'
import { type Build, chooseFirstProfile, routeOf, signInAddress } from './steps/signInSteps'

const debugWindow = 'debug_window'

/** By holding a key until it shows. */
async function openDebugWindow(page: Page): Promise<void> {
  // Nobody hears a key that is held before the tools are there.
  await expect(async () => {
    await page.keyboard.up('Enter')
    await page.keyboard.down('Enter')
    await expect(page.getByTestId(debugWindow)).toBeVisible({ timeout: 5000 })
  }).toPass()
  await page.keyboard.up('Enter')
}

const makeDebugable = (page: Page) => page.addInitScript(() => Object.assign(window, { debug: { debuggable: true } }))

const throwInPage = (page: Page, message: string) =>
  page.evaluate(message => {
    setTimeout(() => {
      throw new Error(message)
    })
  }, message)

const reportsIn = (dataFolder: string): { kind: string; [name: string]: unknown }[] => {
  try {
    const lines = readFileSync(join(dataFolder, 'reports.jsonl'), 'utf8').trim().split('\n')
    return lines.map(line => JSON.parse(line))
  } catch {
    return []
  }
}

test('a fault that nobody caught is reported, with the screen and the profile', async ({
  page,
  signedIn,
  runningOperator,
  expectedErrors,
}) => {
  expectedErrors.push(/Broken on purpose/)
  await signedIn()
  await throwInPage(page, 'Broken on purpose, at https://cdn.example/film?token=secret')
  const arrived = () => reportsIn(runningOperator.dataFolder).find(({ kind }) => kind === 'crash')
  await expect.poll(arrived).toMatchObject({
    isHandled: false,
    error: { name: 'Error', message: 'Broken on purpose, at https://cdn.example/film' },
    context: 'Home',
    user: { id: 'demo' },
    metadata: { profile: { name: 'Anna' }, app: { selectedLanguage: 'English' }, client: { id: 'com.velqora.apps' } },
  })
})

test('what was watched is reported also when the page is closed over it', async ({
  page,
  remote,
  signedIn,
  operator,
}) => {
  const reports = () => operator.requests.filter(({ path }) => path.endsWith('/contentConsumption'))
  await homeThatPlays(page, 'Movies', ['m18'])
  await signedIn()
  await remote.expectFocus('home-rail-0-0')
  await remote.press('select')
  await expectPlaying(page)
  await expectWatched(page, 21)
  expect(reports()).toEqual([])
  await page.reload()
  await expect.poll(reports).toHaveLength(1)
})

test('a tester reports a bug from the sofa, and pairs a second device', async ({
  page,
  signedIn,
  remote,
  host,
  request,
  runningOperator,
  picture,
}) => {
  await makeDebugable(page)
  await signedIn()
  await host.call('navigation', 'open', 'Movies')
  await expect(routeOf(page, 'Movies')).toBeVisible()
  await page.keyboard.press('Control+Shift+Alt+KeyB')
  await typeInDialog(page, remote, 'No sound')
  await remote.expectFocus('dialog-submit')
  await picture('bug-report')
  await remote.press('select')
  await expect(page.getByTestId('bug_report_sent')).toBeVisible()
  const report = reportsIn(runningOperator.dataFolder).find(({ kind }) => kind === 'bug')
  expect(report).toMatchObject({ app: 'Velqora', text: 'No sound' })
  const extra = JSON.parse(String(report?.extra))
  expect(extra).toMatchObject({ packageId: 'com.velqora.apps', username: 'demo' })
  expect(extra.navHistory.at(-1)).toMatchObject({ screen: 'Movies' })
  // It names the household's document, and opens it for nobody.
  expect((await request.get(extra.profilesV2JsonUrl)).status()).toBe(403)
  await remote.press('select')
  await expect(page.getByTestId('bug_report_dialog')).toHaveCount(0)

  await openDebugWindow(page)
  await page.getByTestId(debugWindow).locator('[data-focus-key="debug-pair"]').click()
  const code = page.getByTestId('modal_wispel_qr_code_view').getByRole('img')
  await expect(code).toBeVisible()
  await remote.expectFocus('wispel-qr-close-button')
  await picture('pairing')
  const paired = await request.get((await code.getAttribute('aria-label'))!)
  expect(paired.ok()).toBe(true)
  await expect(code).toHaveCount(0)
})

test('a tester changes layouts, which outlast a reload until they are reset', async ({ page, signedIn, picture }) => {
  // It starts the application four times.
  test.slow()
  await makeDebugable(page)
  await signedIn()
  const navigator = page.getByTestId('navigation_base_view_container')
  const chosen = (row: string) => page.getByTestId(row).locator('[aria-pressed="true"]')
  const before = (await navigator.getAttribute('data-navigator'))!
  const after = before === 'Top Menu' ? 'Left Menu' : 'Top Menu'

  await openDebugWindow(page)
  await picture('debug-window')
  const choices = [`debug_navigator-${after}`, 'debug_hero-Single', 'debug_details-Sleek', 'debug_player-Sleek']
  for (const key of choices) await page.locator(`[data-focus-key="${key}"]`).click()
  await page.locator('[data-focus-key="debug-save"]').click()

  await chooseFirstProfile(page)
  await expect(navigator).toHaveAttribute('data-navigator', after)
  await page.reload()
  await chooseFirstProfile(page)
  await expect(navigator).toHaveAttribute('data-navigator', after)

  await openDebugWindow(page)
  for (const [row, name] of [
    ['debug_navigator', after],
    ['debug_hero', 'Single'],
    ['debug_details', 'Sleek'],
    ['debug_player', 'Sleek'],
  ] as const) {
    await expect(chosen(row)).toHaveText(name)
  }
  await page.locator('[data-focus-key="debug-reset"]').click()
  await expect(page.getByTestId(debugWindow)).toHaveCount(0)
  await page.reload()
  await chooseFirstProfile(page)
  await expect(navigator).toHaveAttribute('data-navigator', before)
})

test('without debug mode no key opens anything, and without the services nothing is sent', async ({
  page,
  signedIn,
  remote,
  operator,
  expectedErrors,
}) => {
  expectedErrors.push(/Broken on purpose/)
  await page.route('**/config.js', async route => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replaceAll(DEMO_REPORT_KEY, '') })
  })
  await signedIn()
  await throwInPage(page, 'Broken on purpose')
  await remote.hold('menu', 3000)
  await page.keyboard.press('Control+Shift+Alt+KeyB')
  await expect(page.getByTestId(debugWindow)).toHaveCount(0)
  await expect(page.getByTestId('bug_report_dialog')).toHaveCount(0)
  expect(operator.requests.filter(({ path }) => /crashes|bugs/.test(path))).toEqual([])
})

/** A server of its own, on which a second build can take the place of the first. */
async function startServer() {
  const [dist, dataFolder] = ['dist', 'data'].map(name => mkdtempSync(join(tmpdir(), `velqora-${name}-`))) as [
    string,
    string,
  ]
  cpSync(WORKBENCH_DIST, dist, { recursive: true })
  let version = JSON.parse(readFileSync(join(dist, 'version.json'), 'utf8')).version as string
  const operator = createDemoServer({ dist, dataFolder })
  const { address } = await operator.listen(0)
  const assets = join(dist, 'assets')
  return {
    address,
    version: () => version,
    /** `without`: a script of the first build that the second one no longer has under this name. */
    deploy(newVersion: string, without?: RegExp) {
      for (const name of ['index.html', 'sw.js', 'version.json']) {
        const text = readFileSync(join(dist, name), 'utf8')
        expect(text).toContain(version)
        writeFileSync(join(dist, name), text.replaceAll(version, newVersion))
      }
      version = newVersion
      for (const name of readdirSync(assets)) if (without?.test(name)) rmSync(join(assets, name))
    },
    /** The new version, which runs by now, has all scripts itself. */
    complete: () => cpSync(join(WORKBENCH_DIST, 'assets'), assets, { recursive: true }),
    async close() {
      await operator.close()
      for (const folder of [dist, dataFolder]) rmSync(folder, { recursive: true, force: true, maxRetries: 3 })
    },
  }
}

const expectVersion = (page: Page, version: string) =>
  expect(page.locator('meta[name="build"]')).toHaveAttribute('content', version, { timeout: 60_000 })

const openHome = async (page: Page, address: string, build: Build) => {
  await page.goto(address + signInAddress('demo', build))
  await chooseFirstProfile(page)
}

test('a new version is offered on Home, and runs after the press', async ({
  page,
  remote,
  host,
  picture,
  expectedErrors,
}) => {
  // It starts four versions.
  test.slow()
  const server = await startServer()
  // The offer's own code comes a little later than Home.
  let isAsked = page.waitForResponse(/version\.json/)
  await openHome(page, server.address, '/')
  await expectVersion(page, server.version())
  await isAsked
  server.deploy('second-build')
  await host.call('navigation', 'open', 'Settings')
  await expect(routeOf(page, 'Settings')).toBeVisible()
  await host.call('navigation', 'open', 'Home')
  await remote.expectFocus('eas-update-button')
  await picture('update')
  await remote.press('select')
  await expectVersion(page, 'second-build')

  // Once more, while the viewer is on Home: the code of another page is gone, and later that of a dialog.
  expectedErrors.push(/404 .*(Search|SaveToPlaylist)/)
  isAsked = page.waitForResponse(/version\.json/)
  await chooseFirstProfile(page)
  await isAsked
  server.deploy('third-build', /^Search-.*js/)
  await host.call('navigation', 'open', 'Search')
  await expectVersion(page, 'third-build')
  server.complete()
  await chooseFirstProfile(page)
  await expect(routeOf(page, 'Search')).toBeVisible()

  await host.call('navigation', 'push', 'Movie', { contentId: 'm1' })
  const save = page.getByRole('button', { name: 'Add to playlist' })
  await expect(save).toBeVisible()
  server.deploy('fourth-build', /^SaveToPlaylist-.*js/)
  await save.click()
  await expectVersion(page, 'fourth-build')
  await chooseFirstProfile(page)
  await expect(save).toBeVisible()
  await server.close()
})

test('a title whose start lacks code of a version that is gone is there again in the new one', async ({
  page,
  host,
  expectedErrors,
}) => {
  test.slow()
  expectedErrors.push(/404 .*hmacSha256/)
  const server = await startServer()
  await openHome(page, server.address, '/')
  // Before the code for it has been fetched ahead.
  server.deploy('second-build', /^hmacSha256-.*js/)
  await host.call('navigation', 'playTitle', 'Movies', 'm18')
  await expectVersion(page, 'second-build')
  await chooseFirstProfile(page)
  await expect(page.getByRole('button', { name: /^(Play|Continue)/ })).toBeVisible()
  await expect(routeOf(page, 'Movie')).toBeVisible()
  await server.close()
})

test('all titles of a rail are there in the new version that the press has brought', async ({
  page,
  remote,
  expectedErrors,
}) => {
  test.slow()
  expectedErrors.push(/404 .*Overview/)
  const server = await startServer()
  await openHome(page, server.address, '/')
  await goToRail(page, remote, 'For a long weekend')
  server.deploy('second-build', /^Overview-.*js/)
  await remote.press('select')
  await expectVersion(page, 'second-build')
  server.complete()
  await chooseFirstProfile(page)
  await remote.expectFocus('grid-0')
  await expect(page.getByTestId('overview_hero_title_text')).toHaveText('For a long weekend')
  await remote.press('back')
  await expect(routeOf(page, 'Overview')).toHaveCount(0)
  await server.close()
})

test.describe('on a phone', () => {
  test.use(phone)

  test("so are a channel's programmes of tomorrow", async ({ page, host, expectedErrors }) => {
    test.slow()
    expectedErrors.push(/404 .*Programs/)
    const server = await startServer()
    await openHome(page, server.address, '/phone/')
    await host.call('navigation', 'open', 'TV Guide')
    await page.locator('[data-focus-key="tv-guide-day-selector"]').tap()
    const tomorrow = new Date()
    tomorrow.setDate(tomorrow.getDate() + 1)
    await page.getByText(tomorrow.toLocaleDateString('en-US', { dateStyle: 'medium' })).tap()
    const channel = page.getByTestId('tvguide_vertical_row_pressable_element').filter({ hasText: '2. Linden Two' })
    server.deploy('second-build', /^Programs-.*js/)
    await channel.tap()
    await expectVersion(page, 'second-build')
    server.complete()
    await chooseFirstProfile(page)
    const programs = routeOf(page, 'Programs')
    await expect(programs.getByRole('heading')).toHaveText('2. Linden Two')
    await expect(programs.getByTestId('programs_entry_pressable_element').first()).toBeVisible()
    // Today's list begins at what is on air.
    await expect(programs.getByRole('progressbar')).toHaveCount(0)
    await server.close()
  })
})

test('whoever declines a new version is back where the offer came', async ({ page, remote, signedIn }) => {
  let answer = () => {}
  const isDue = new Promise<void>(resolve => {
    answer = resolve
  })
  await page.route(/version\.json/, async route => {
    await isDue
    await route.fulfill({ json: { version: 'second-build' } })
  })
  const isAsked = page.waitForRequest(/version\.json/)
  await signedIn()
  await expectHomeLoaded(page)
  await isAsked
  await remote.press('down', 'down', 'right')
  await remote.expectFocus('home-rail-0-1')
  answer()
  await remote.expectFocus('eas-update-button')
  await remote.press('back')
  await remote.expectFocus('home-rail-0-1')
})

test('a phone that keeps the application for itself gets a new version too', async ({ browser }) => {
  // It keeps all files of both versions.
  test.slow()
  const server = await startServer()
  const { contextOptions, ...device } = phone
  const context = await browser.newContext({ ...device, ...contextOptions, serviceWorkers: 'allow' })
  const page = await context.newPage()
  await page.addInitScript(() => Object.assign(window, { hostSwitches: {} }))
  const isAsked = page.waitForResponse(/version\.json/)
  await openHome(page, server.address, '/phone/')
  await page.waitForFunction(() => navigator.serviceWorker.controller)
  await isAsked
  server.deploy('second-build')
  const open = (screen: string) => hostOf(page).call('navigation', 'open', screen)
  await open('Settings')
  await expect(routeOf(page, 'Settings')).toBeVisible()
  await open('Home')
  await page.locator('[data-focus-key="eas-update-button"]').click()
  await expectVersion(page, 'second-build')
  expect((await page.evaluate(() => caches.keys())).some(name => name.endsWith('second-build'))).toBe(true)
  await context.close()
  await server.close()
})
