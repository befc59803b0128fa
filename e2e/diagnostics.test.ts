// Reports, the tools for testers, and updates to a new version.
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
import { expectPlaying, expectWatched, setDirectPlayHome } from './steps/playerSteps'
import { goToRail } from './steps/railSteps'
import { type Build, chooseFirstProfile, pageOfRoute, signInAddress } from './steps/signInSteps'

const debugWindow = 'debug_window'

/** Opens the debug window by holding OK. */
async function openDebugWindow(page: Page): Promise<void> {
  // A press that begins before the debug tools have loaded has no effect.
  await expect(async () => {
    // A retry starts with the key still down from the attempt before. Without this release,
    // Playwright would send the next press as a repeat of the old one and not as a new hold.
    await page.keyboard.up('Enter')
    await page.keyboard.down('Enter')
    await expect(page.getByTestId(debugWindow)).toBeVisible({ timeout: 5000 })
  }).toPass()
  // The key stays down while the window is awaited, and that wait is what makes the press a hold.
  // It may be released only after the window is open.
  await page.keyboard.up('Enter')
}

/**
 * An init script runs before the page's own scripts on each load, so the flag also survives
 * reloads. It has to be added before the first navigation, hence before signing in.
 */
const makeDebuggable = (page: Page) => page.addInitScript(() => Object.assign(window, { debug: { debuggable: true } }))

/**
 * The message is passed as an argument because the function runs in the page and can't see the
 * variables of the test.
 */
const throwInPage = (page: Page, message: string) =>
  page.evaluate(message => {
    // An error thrown directly in `evaluate` would reject the call in the test. Thrown from a
    // timer, it goes uncaught in the page, which is the case that the application has to report.
    setTimeout(() => {
      throw new Error(message)
    })
  }, message)

/**
 * Reads one JSON object per line. A file that doesn't exist yet, an empty one or a line that is
 * only half written makes the `try` fail and gives an empty list, so a caller that polls simply
 * asks again.
 */
const reportsIn = (dataFolder: string): { kind: string; [name: string]: unknown }[] => {
  try {
    const lines = readFileSync(join(dataFolder, 'reports.jsonl'), 'utf8').trim().split('\n')
    return lines.map(line => JSON.parse(line))
  } catch {
    return []
  }
}

test('an uncaught error is reported with the screen and the profile', async ({
  page,
  signedIn,
  runningOperator,
  expectedErrors,
}) => {
  expectedErrors.push(/Broken on purpose/)
  await signedIn()
  await throwInPage(page, 'Broken on purpose, at https://cdn.example/film?token=secret')
  const crashReport = () => reportsIn(runningOperator.dataFolder).find(({ kind }) => kind === 'crash')
  // The strings must match exactly, so the address in the message has to arrive without its query:
  // `/film?token=secret` was thrown, and `/film` is expected. Until the report is written,
  // `crashReport` gives undefined and the poll goes on.
  await expect.poll(crashReport).toMatchObject({
    isHandled: false,
    error: { name: 'Error', message: 'Broken on purpose, at https://cdn.example/film' },
    context: 'Home',
    user: { id: 'demo' },
    metadata: { profile: { name: 'Anna' }, app: { selectedLanguage: 'English' }, client: { id: 'com.velqora.apps' } },
  })
})

test('the watched time is reported even if the page is closed during playback', async ({
  page,
  remote,
  signedIn,
  operator,
}) => {
  // A function and not a list, so that each call filters the requests received up to that moment.
  const reports = () => operator.requests.filter(({ path }) => path.endsWith('/contentConsumption'))
  await setDirectPlayHome(page, 'Movies', ['m18'])
  await signedIn()
  await remote.expectFocus('home-rail-0-0')
  await remote.press('select')
  await expectPlaying(page)
  await expectWatched(page, 21)
  // Nothing may have been sent during playback. Only then does the single report after the reload
  // prove that leaving the page caused it.
  expect(reports()).toEqual([])
  await page.reload()
  await expect.poll(reports).toHaveLength(1)
})

test('a tester sends a bug report from the television, and pairs a second device', async ({
  page,
  signedIn,
  remote,
  host,
  request,
  runningOperator,
  picture,
}) => {
  await makeDebuggable(page)
  await signedIn()
  // The report is expected to name Movies as the last screen in its history, so this page has to
  // be open before the shortcut is pressed.
  await host.call('navigation', 'open', 'Movies')
  await expect(pageOfRoute(page, 'Movies')).toBeVisible()
  await page.keyboard.press('Control+Shift+Alt+KeyB')
  await typeInDialog(page, remote, 'No sound')
  await remote.expectFocus('dialog-submit')
  await picture('bug-report')
  await remote.press('select')
  await expect(page.getByTestId('bug_report_sent')).toBeVisible()
  // The file is read once, without polling, because the message that the report was sent is
  // already on the screen.
  const report = reportsIn(runningOperator.dataFolder).find(({ kind }) => kind === 'bug')
  expect(report).toMatchObject({ app: 'Velqora', text: 'No sound' })
  // `extra` is JSON inside a JSON report and needs a second parse. If it were absent, `String`
  // would give the text "undefined" and the parse would throw, which fails the test.
  const extra = JSON.parse(String(report?.extra))
  expect(extra).toMatchObject({ packageId: 'com.velqora.apps', username: 'demo' })
  expect(extra.navHistory.at(-1)).toMatchObject({ screen: 'Movies' })
  // The report contains the URL of the account's document, but not the permission to read it.
  expect((await request.get(extra.profilesV2JsonUrl)).status()).toBe(403)
  await remote.press('select')
  await expect(page.getByTestId('bug_report_dialog')).toHaveCount(0)

  await openDebugWindow(page)
  await page.getByTestId(debugWindow).locator('[data-focus-key="debug-pair"]').click()
  const code = page.getByTestId('modal_wispel_qr_code_view').getByRole('img')
  await expect(code).toBeVisible()
  await remote.expectFocus('wispel-qr-close-button')
  await picture('pairing')
  // The label of the code holds an address. Requesting it takes the place of a second device that
  // scans the code, and the code disappears from the television once the request has succeeded.
  const paired = await request.get((await code.getAttribute('aria-label'))!)
  expect(paired.ok()).toBe(true)
  await expect(code).toHaveCount(0)
})

test('layouts that a tester changes survive a reload until they are reset', async ({ page, signedIn, picture }) => {
  // The test starts the application several times.
  test.slow()
  await makeDebuggable(page)
  await signedIn()
  const navigator = page.getByTestId('navigation_base_view_container')
  const chosen = (row: string) => page.getByTestId(row).locator('[aria-pressed="true"]')
  const before = (await navigator.getAttribute('data-navigator'))!
  // Picks the layout that isn't in use, so that the change can be seen whichever one the
  // application starts with. If `before` is Top Menu, the key clicked below is
  // `debug_navigator-Left Menu`.
  const after = before === 'Top Menu' ? 'Left Menu' : 'Top Menu'

  await openDebugWindow(page)
  await picture('debug-window')
  const choices = [`debug_navigator-${after}`, 'debug_hero-Single', 'debug_details-Sleek', 'debug_player-Sleek']
  for (const key of choices) await page.locator(`[data-focus-key="${key}"]`).click()
  await page.locator('[data-focus-key="debug-save"]').click()

  // After saving, the choice of profiles appears again without a reload by the test, so a profile
  // has to be chosen before the menu can be checked.
  await chooseFirstProfile(page)
  await expect(navigator).toHaveAttribute('data-navigator', after)
  // The check above could also pass with a choice kept in memory. This reload shows that it has
  // been stored.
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
  // Waits until the window has closed before reloading, so that the reload doesn't interrupt the
  // reset.
  await expect(page.getByTestId(debugWindow)).toHaveCount(0)
  await page.reload()
  await chooseFirstProfile(page)
  await expect(navigator).toHaveAttribute('data-navigator', before)
})

test('without debug mode no key opens the debug tools, and without report services nothing is sent', async ({
  page,
  signedIn,
  remote,
  operator,
  expectedErrors,
}) => {
  expectedErrors.push(/Broken on purpose/)
  // The route must be in place before signing in, because the configuration loads with the page.
  // `response` supplies the status and the headers, while `body` replaces the text.
  await page.route('**/config.js', async route => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replaceAll(DEMO_REPORT_KEY, '') })
  })
  await signedIn()
  await throwInPage(page, 'Broken on purpose')
  // Both ways to the tools are tried: the long hold of the menu key and the shortcut. The hold
  // also leaves time for a crash report to go out, which the check of the requests at the end
  // would then find.
  await remote.hold('menu', 3000)
  await page.keyboard.press('Control+Shift+Alt+KeyB')
  await expect(page.getByTestId(debugWindow)).toHaveCount(0)
  await expect(page.getByTestId('bug_report_dialog')).toHaveCount(0)
  expect(operator.requests.filter(({ path }) => /crashes|bugs/.test(path))).toEqual([])
})

/** Starts a separate server, on which a newer build can replace the current one. */
async function startServer() {
  // `mkdtempSync` adds random characters to each name, so servers that run at the same time don't
  // share files. The cast is needed because `map` loses the information that there are exactly two
  // folders.
  const [dist, dataFolder] = ['dist', 'data'].map(name => mkdtempSync(join(tmpdir(), `velqora-${name}-`))) as [
    string,
    string,
  ]
  // `deploy` rewrites and deletes files, so it works on a copy. The source stays whole, and
  // `complete` can restore the scripts from it.
  cpSync(WORKBENCH_DIST, dist, { recursive: true })
  let version = JSON.parse(readFileSync(join(dist, 'version.json'), 'utf8')).version as string
  const operator = createDemoServer({ dist, dataFolder })
  // Port 0 lets the system choose a free port, so tests can run side by side.
  const { address } = await operator.listen(0)
  const assets = join(dist, 'assets')
  return {
    address,
    // A function, because `version` changes with each `deploy`; a plain property would keep the
    // first value.
    version: () => version,
    /** `without`: scripts that have another name in the new build, so that the server no longer has them. */
    deploy(newVersion: string, without?: RegExp) {
      // Each of these files must contain the current version. The `expect` matters because
      // `replaceAll` would silently change nothing if the text weren't found. A second deployment
      // searches for what the first one wrote: `second-build` is replaced by `third-build`.
      for (const name of ['index.html', 'sw.js', 'version.json']) {
        const text = readFileSync(join(dist, name), 'utf8')
        expect(text).toContain(version)
        writeFileSync(join(dist, name), text.replaceAll(version, newVersion))
      }
      version = newVersion
      // Without a pattern nothing is removed, since `without?.test` gives undefined. A pattern
      // must not carry the `g` flag, because `test` would then remember its position from one name
      // to the next.
      for (const name of readdirSync(assets)) if (without?.test(name)) rmSync(join(assets, name))
    },
    /** Restores the scripts that `deploy` removed. */
    complete: () => cpSync(join(WORKBENCH_DIST, 'assets'), assets, { recursive: true }),
    async close() {
      // The server goes first, as it uses both folders. The retries help where the system releases
      // files a little late.
      await operator.close()
      for (const folder of [dist, dataFolder]) rmSync(folder, { recursive: true, force: true, maxRetries: 3 })
    },
  }
}

/**
 * The tag belongs to the loaded document, so this passes only after the page has been loaded from
 * the other build. The long limit allows for a full restart of the application.
 */
const expectVersion = (page: Page, version: string) =>
  expect(page.locator('meta[name="build"]')).toHaveAttribute('content', version, { timeout: 60_000 })

const openHome = async (page: Page, address: string, build: Build) => {
  await page.goto(address + signInAddress('demo', build))
  await chooseFirstProfile(page)
}

test('Home offers a new version, which starts at a press', async ({ page, remote, host, picture, expectedErrors }) => {
  // The test starts the application several times.
  test.slow()
  const server = await startServer()
  // The check for updates comes a little later than Home.
  let updateCheck = page.waitForResponse(/version\.json/)
  await openHome(page, server.address, '/')
  await expectVersion(page, server.version())
  // The first check has to be answered with the old version before the new one is deployed.
  // Otherwise the offer could come from the start and not from the return to Home.
  await updateCheck
  server.deploy('second-build')
  // Opening another screen and then Home again is what brings up the offer.
  await host.call('navigation', 'open', 'Settings')
  await expect(pageOfRoute(page, 'Settings')).toBeVisible()
  await host.call('navigation', 'open', 'Home')
  await remote.expectFocus('eas-update-button')
  await picture('update')
  await remote.press('select')
  await expectVersion(page, 'second-build')

  // The next versions start when the application needs code that the server no longer has.
  expectedErrors.push(/404 .*(Search|SaveToPlaylist)/)
  // The wait is set up before the profile is chosen, because a response that arrives earlier than
  // its listener would be missed.
  updateCheck = page.waitForResponse(/version\.json/)
  await chooseFirstProfile(page)
  await updateCheck
  // Search hasn't been opened yet, so its script is still to be loaded. Opening it gets a 404, and
  // the application answers by starting the third build.
  server.deploy('third-build', /^Search-.*js/)
  await host.call('navigation', 'open', 'Search')
  await expectVersion(page, 'third-build')
  // `deploy` changes only the version text, so the new build asks for scripts under the same
  // names. Without restoring them, Search would be missing there too.
  server.complete()
  await chooseFirstProfile(page)
  await expect(pageOfRoute(page, 'Search')).toBeVisible()

  await host.call('navigation', 'push', 'Movie', { contentId: 'm1' })
  const save = page.getByRole('button', { name: 'Add to playlist' })
  await expect(save).toBeVisible()
  // The film's page is already open and only the press needs this script, so the restart has to
  // happen at the press.
  server.deploy('fourth-build', /^SaveToPlaylist-.*js/)
  await save.click()
  await expectVersion(page, 'fourth-build')
  await chooseFirstProfile(page)
  // The film is on the screen again after the restart. The removed script isn't needed for that,
  // only for a press of this button.
  await expect(save).toBeVisible()
  await server.close()
})

test('a title that needs outdated code to start is opened again in the new version', async ({
  page,
  host,
  expectedErrors,
}) => {
  test.slow()
  expectedErrors.push(/404 .*hmacSha256/)
  const server = await startServer()
  await openHome(page, server.address, '/')
  // The new build is deployed before the application has loaded this code.
  server.deploy('second-build', /^hmacSha256-.*js/)
  // Starting the film asks for the script that was just removed, so the 404 comes before playback.
  await host.call('navigation', 'playTitle', 'Movies', 'm18')
  await expectVersion(page, 'second-build')
  await chooseFirstProfile(page)
  // The new version opens the film's page with its play button. The test doesn't press it, so the
  // removed script needn't be restored.
  await expect(page.getByRole('button', { name: /^(Play|Continue)/ })).toBeVisible()
  await expect(pageOfRoute(page, 'Movie')).toBeVisible()
  await server.close()
})

test('the page with all titles of a rail opens in the new version if the code of the old one is gone', async ({
  page,
  remote,
  expectedErrors,
}) => {
  test.slow()
  expectedErrors.push(/404 .*Overview/)
  const server = await startServer()
  await openHome(page, server.address, '/')
  await goToRail(page, remote, 'For a long weekend')
  // Deployed only when the rail has been reached, so that everything up to here runs in the old
  // build and the press is the first to need the script.
  server.deploy('second-build', /^Overview-.*js/)
  await remote.press('select')
  await expectVersion(page, 'second-build')
  server.complete()
  await chooseFirstProfile(page)
  await remote.expectFocus('grid-0')
  await expect(page.getByTestId('overview_hero_title_text')).toHaveText('For a long weekend')
  // The page was reopened by a restart, yet going back must still leave it and not end on the same
  // page.
  await remote.press('back')
  await expect(pageOfRoute(page, 'Overview')).toHaveCount(0)
  await server.close()
})

test.describe('on a phone', () => {
  test.use(phone)

  test("a channel's programmes of another day open in the new version if the code of the old one is gone", async ({
    page,
    host,
    expectedErrors,
  }) => {
    test.slow()
    expectedErrors.push(/404 .*Programs/)
    const server = await startServer()
    await openHome(page, server.address, '/phone/')
    await host.call('navigation', 'open', 'TV Guide')
    await page.locator('[data-focus-key="tv-guide-day-selector"]').tap()
    // Tomorrow's list may begin with the programme on air.
    const day = new Date()
    // `setDate` accepts a day beyond the end of the month: on 30 April it gets 32, which becomes 2
    // May.
    day.setDate(day.getDate() + 2)
    await page.getByText(day.toLocaleDateString('en-US', { dateStyle: 'medium' })).tap()
    const channel = page.getByTestId('tvguide_vertical_row_pressable_element').filter({ hasText: '2. Linden Two' })
    // The day has been chosen in the old build. The new one has to come back with both the channel
    // and that day, which the checks below tell apart by the heading and by the absence of a
    // progress bar.
    server.deploy('second-build', /^Programs-.*js/)
    await channel.tap()
    await expectVersion(page, 'second-build')
    server.complete()
    await chooseFirstProfile(page)
    const programs = pageOfRoute(page, 'Programs')
    await expect(programs.getByRole('heading')).toHaveText('2. Linden Two')
    await expect(programs.getByTestId('programs_entry_pressable_element').first()).toBeVisible()
    // No programme of that day is on air.
    await expect(programs.getByRole('progressbar')).toHaveCount(0)
    await server.close()
  })
})

test('declining a new version returns the focus to the element that had it', async ({ page, remote, signedIn }) => {
  // The function given to the promise runs at once, so `respond` is the real resolver before
  // anything can call it. The empty function only gives the variable a value until then.
  let respond = () => {}
  const isResponseDue = new Promise<void>(resolve => {
    respond = resolve
  })
  await page.route(/version\.json/, async route => {
    // Holds back the answer until the test has placed the focus where it wants it. The request is
    // on its way, but no offer can appear yet.
    await isResponseDue
    await route.fulfill({ json: { version: 'second-build' } })
  })
  const versionRequest = page.waitForRequest(/version\.json/)
  await signedIn()
  await expectHomeLoaded(page)
  await versionRequest
  await remote.press('down', 'down', 'right')
  await remote.expectFocus('home-rail-0-1')
  // The offer now takes the focus from a known element, the second one of the first rail.
  // Declining must lead back exactly there, and a fallback to `home-rail-0-0` would fail.
  respond()
  await remote.expectFocus('eas-update-button')
  await remote.press('back')
  await remote.expectFocus('home-rail-0-1')
})

test('a phone that stores the application for offline use gets a new version too', async ({ browser }) => {
  // The phone stores the files of both versions.
  test.slow()
  const server = await startServer()
  // `contextOptions` is an option of Playwright's test runner that `newContext` doesn't know, so
  // it is taken out and its contents are spread into the options.
  const { contextOptions, ...device } = phone
  const context = await browser.newContext({ ...device, ...contextOptions, serviceWorkers: 'allow' })
  const page = await context.newPage()
  await page.addInitScript(() => Object.assign(window, { hostSwitches: {} }))
  const updateCheck = page.waitForResponse(/version\.json/)
  await openHome(page, server.address, '/phone/')
  // `controller` is null until a service worker has taken charge of the page. The update is meant
  // to be tested with the worker in place, so the deployment has to wait for it.
  await page.waitForFunction(() => navigator.serviceWorker.controller)
  await updateCheck
  server.deploy('second-build')
  const open = (screen: string) => hostOf(page).call('navigation', 'open', screen)
  await open('Settings')
  await expect(pageOfRoute(page, 'Settings')).toBeVisible()
  await open('Home')
  await page.locator('[data-focus-key="eas-update-button"]').click()
  await expectVersion(page, 'second-build')
  // The names of the caches end with the version. One for the new build shows that its files were
  // stored too, and not just loaded from the server.
  expect((await page.evaluate(() => caches.keys())).some(name => name.endsWith('second-build'))).toBe(true)
  await context.close()
  await server.close()
})
