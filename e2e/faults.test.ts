// Invalid data, missing files and components that throw.
import { createServer, type RequestListener } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { expect, test } from './steps/fixtures'
import { hero, setHeroList } from './steps/heroSteps'
import { chooseEnglish, signInAddress } from './steps/signInSteps'

const LOAD_ERROR = 'There was an error loading the app!'
/**
 * The pattern has no end anchor, so it also matches an address with a query.
 */
const DESCRIPTOR = /\/app\.json/

const route = (page: Page, name: string) => page.locator(`[data-route="${name}"]`)
/**
 * Both attributes have to be on the same element, so a mere container of the focus doesn't count.
 */
const focused = (page: Page) => page.locator('[data-focus-key][data-focused]')
const failure = (page: Page) => page.getByTestId('page_failure')
const focusedRail = (page: Page) => page.locator('[data-focus-key^="home-rail-"][data-focused]')

/**
 * Focus keys count from 0, so this is the second tile of the first rail. The test id may contain
 * the page's name, as in `player_image_element` or `player_Home_image_element`.
 */
const firstTile = (page: Page, kind: string) =>
  route(page, 'Home')
    .locator('[data-focus-key="home-rail-0-1"]')
    .getByTestId(new RegExp(`^${kind}_(Home_)?image_element$`))

type Change = [path: string, value: unknown]

/** Replaces the values at a path, in which "*" matches every key. Returns their number. */
function replace(json: unknown, [step, ...rest]: string[], value: unknown): number {
  // A path that leads into a plain value or null changes nothing and counts as 0.
  if (typeof json !== 'object' || json === null || step === undefined) return 0
  const record = json as Record<string, unknown>
  // The keys of an array are its indexes as strings, so "0" selects the first entry. Keys that
  // don't exist are not added.
  const keys = Object.keys(record).filter(key => step === '*' || key === step)
  // For `screens.*.hero` with three screens, of which two have a hero, the calls for the screens
  // return 1, 1 and 0, and the result is 2.
  if (rest.length > 0) return keys.reduce((count, key) => count + replace(record[key], rest, value), 0)
  for (const key of keys) record[key] = value
  return keys.length
}

async function corrupt(page: Page, address: RegExp, [path, value]: Change) {
  // The count is in an object because responses arrive after this function has returned. The
  // caller holds the same object and sees the count grow.
  const replaced = { count: 0 }
  await page.route(address, async request => {
    const response = await request.fetch()
    // An error response is passed on as it is, since its body need not be JSON.
    if (!response.ok()) return request.fulfill({ response })
    const json = await response.json()
    // Some answers have their content in `data`, others at the top. `replace` changes the objects
    // in place, so `json` already contains the new values when it is sent.
    replaced.count += replace(json.data ?? json, path.split('.'), value)
    await request.fulfill({ json })
  })
  return replaced
}

/**
 * Makes elements with a matching test id or focus key throw when they are rendered, as long as the page's `isBroken` is
 * true.
 */
const breakRendering = (page: Page, name: RegExp) =>
  page.addInitScript(name => {
    // The switch is a property of `window`, so a test can turn it off with `isBroken = false`. A
    // reload runs this script again and turns it back on.
    const switches = Object.assign(window, { isBroken: true })
    const { setAttribute } = Element.prototype
    // This has to be a `function`, because an arrow function would not receive the element as
    // `this`.
    Element.prototype.setAttribute = function (attribute, value) {
      const isName = attribute === 'data-testid' || attribute === 'data-focus-key'
      // Only the source of the expression reaches the page, so flags such as `i` would have no
      // effect.
      if (switches.isBroken && isName && new RegExp(name).test(value)) throw new Error('Broken on purpose')
      setAttribute.call(this, attribute, value)
    }
  }, name.source)

async function serve(listener: RequestListener) {
  const server = createServer(listener)
  // Port 0 lets the system choose a free port, so that tests running side by side don't collide.
  // The port is known only after this wait.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  return {
    address: `http://localhost:${(server.address() as AddressInfo).port}/`,
    close() {
      server.close()
      // `close` alone only refuses new connections. A response that was never finished would keep
      // its connection, and with it the server, open.
      server.closeAllConnections()
    },
  }
}

// Loads the descriptor from another server. `page.route` can't be used for this, because it disables the browser's
// cache.
const takeDescriptorFrom = (page: Page, contentCdn: string) =>
  page.addInitScript(contentCdn => {
    let addresses: object
    // The page's own assignment to `addresses` goes through this setter. `contentCdn` is spread in
    // last and so wins over the page's value, while the other addresses stay as they are.
    Object.defineProperty(window, 'addresses', {
      get: () => addresses,
      set: values => {
        addresses = { ...values, contentCdn }
      },
    })
  }, contentCdn)

const FILMS = /movies\/bundles\/.*_bundle/
/**
 * Each value has a type that the application doesn't expect at that place. `{ toString: null }`
 * survives JSON and throws when it is converted to a string. Entries without a screen are tested
 * on Home.
 */
const CORRUPT_VALUES: [file: RegExp, change: Change, screen?: string][] = [
  [DESCRIPTOR, ['screens.*.hero', null]],
  [DESCRIPTOR, ['screens.*.content.*.*.content.list.title', 'New']],
  [DESCRIPTOR, ['screens.*.content.0.*', null]],
  [DESCRIPTOR, ['screens', {}]],
  [DESCRIPTOR, ['components.buttons.0', null]],
  [DESCRIPTOR, ['menus.1', null]],
  [DESCRIPTOR, ['theme', 'dark']],
  [FILMS, ['0.categories.*.translations', 'Drama'], 'Movies'],
  [FILMS, ['0.categories.*.movies.0._id', { toString: null }], 'Movies'],
  [FILMS, ['0.categories.*.movies.*.images', 'none'], 'Movies'],
  [/channels\/epg/, ['*.epg.*.n', { title: 'News' }], 'Channels'],
]

for (const [file, change, screen = 'Home'] of CORRUPT_VALUES) {
  test(`${change[0]} = ${JSON.stringify(change[1])} still opens ${screen} with a focus`, async ({
    page,
    expectedErrors,
    signedIn,
  }) => {
    // Only an empty list of screens may cause this message. For the other changes it would be an
    // unexpected error.
    if (change[0] === 'screens') expectedErrors.push(/no screen "Home"/)
    const replaced = await corrupt(page, file, change)
    await signedIn(screen)
    await expect(route(page, screen)).toBeVisible()
    await expect(focused(page)).toBeVisible()
    // Without screens there is only the menu.
    if (change[0] !== 'screens') await expect(route(page, screen).locator('[data-focus-key]').nth(4)).toBeAttached()
    await expect(failure(page)).toHaveCount(0)
    // If a path no longer matched the data, nothing would be corrupted and the checks above would
    // prove nothing.
    expect(replaced.count).toBeGreaterThan(0)
    // Requests may still be in a handler when the test ends, and their errors no longer matter.
    await page.unrouteAll({ behavior: 'ignoreErrors' })
  })
}

test('a rail that throws takes no space, and the arrow keys skip it', async ({ page, remote, signedIn }) => {
  // The dash at the end keeps the pattern from matching rail 10 and above.
  await breakRendering(page, /^home-rail-1-/)
  await signedIn()
  await remote.expectFocus('btn-main')
  await expect(page.locator('[data-filling]')).toHaveCount(0)
  // Each key starts from the focus that the one before it left, so the order matters. Rail 1 has
  // to be skipped on the way down and on the way up.
  for (const [key, expected] of [
    ['down', 'swiper-pagination'],
    ['down', 'home-rail-0-0'],
    ['down', 'home-rail-2-0'],
    ['up', 'home-rail-0-0'],
  ] as const) {
    await remote.press(key)
    await remote.expectFocus(expected)
  }
  await expect(page.locator('[data-focus-key^="home-rail-1-"]')).toHaveCount(0)
})

test('the first focus of a page skips an empty rail and one that throws', async ({ page, remote, signedIn }) => {
  await changeDescriptor(page, ({ screens }) => {
    const screen = (name: string) => screens!.find(({ type }) => type === name)!
    const linked = screen('Home').content!.find(entry => entry?.widescreen_rails?.content?.link_to_hero)!
    const favourites = { ...linked.widescreen_rails!, content: { type: 'Favorites', list: { type: 'Courses' } } }
    // The position gives the index in the focus key: rail 0 has no titles, rail 1 is made to
    // throw, and rail 2 shows the list of rail 1 as squares. The first possible focus is therefore
    // `home-rail-2-0`.
    const content = [{ widescreen_rails: favourites }, linked, { square_rails: linked.widescreen_rails }]
    // Without a hero and a header, nothing above the rails can take the first focus.
    Object.assign(screen('Movies'), { hero: [], header: [], content })
  })
  await breakRendering(page, /^home-rail-1-/)
  await signedIn('Movies')
  await remote.expectFocus('home-rail-2-0')
})

test('a category that throws takes no space on a page of categories', async ({ page, remote, signedIn }) => {
  await breakRendering(page, /^home-rail-1-/)
  await signedIn('Channels')
  // Keys that begin with `home-rail-` are not unique to Home, so the search is limited to the page
  // in question.
  await expect(route(page, 'Channels').locator('[data-focus-key="home-rail-0-0"]')).toHaveAttribute('data-focused')
  await remote.press('down')
  await remote.expectFocus('home-rail-2-0')
  await remote.press('up')
  await remote.expectFocus('home-rail-0-0')
})

test('a menu that throws leaves the pages usable', async ({ page, remote, signedIn }) => {
  await breakRendering(page, /^menuitem-/)
  await signedIn('Channels')
  await expect(route(page, 'Channels').locator('[data-focus-key="home-rail-0-0"]')).toHaveAttribute('data-focused')
  await expect(page.getByTestId('drawer_menu_view_container')).toHaveCount(0)
  // With no menu on the left, the first key has nowhere to go, and the second moves from tile 0 to
  // tile 1.
  await remote.press('left', 'right')
  await remote.expectFocus('home-rail-0-1')
  // The menu is rendered again with the next page.
  await page.evaluate("isBroken = false; location.hash = 'Series'")
  await expect(page.locator('[data-focus-key="menuitem-Series"]')).toBeVisible()
})

// Each row has the element, the name that makes it throw, and what has to be visible meanwhile.
// Without the first rail's widescreen tiles, a `player` tile is expected at the same position.
for (const [element, name, expectFailure] of [
  ['hero', /^btn-main/, (page: Page) => expect(focusedRail(page)).toBeVisible()],
  ['first rail', /^widescreen_image_element$/, (page: Page) => expect(firstTile(page, 'player')).toBeVisible()],
] as const) {
  test(`a ${element} that throws leaves the other rails, and appears when the viewer returns`, async ({
    page,
    host,
    signedIn,
  }) => {
    await breakRendering(page, name)
    await signedIn()
    await expectFailure(page)
    const loader = page.locator('[data-focus-key="home-loader-focus"]')
    await expect(loader).toHaveCount(0)
    // The switch is turned off before the viewer leaves, so that the rendering on return can
    // succeed.
    await page.evaluate('isBroken = false')
    await host.call('navigation', 'open', 'Movies')
    await expect(route(page, 'Movies')).toBeVisible()
    await host.call('navigation', 'open', 'Home')
    await expect(hero(page)).toBeVisible()
    await expect(firstTile(page, 'widescreen')).toBeVisible()
    await expect(loader).toHaveCount(0)
  })
}

test('a hero whose list failed to load appears when the viewer returns', async ({
  page,
  host,
  operator,
  remote,
  signedIn,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 503/)
  await setHeroList(page, 'Movies', 'closer')
  const endOutage = operator.rule({ path: /movies\/lists\/closer_list/, status: 503 })
  await signedIn()
  await expect(focusedRail(page)).toBeVisible()
  await remote.press('down')
  // The key is read after the press, so it is the viewer's own choice of place that has to survive
  // the return of the hero.
  const focusKey = await remote.focused()
  // The outage ends while Home is still open, so the list can be loaded when the viewer comes
  // back.
  endOutage()
  await host.call('navigation', 'open', 'Movies')
  await expect(route(page, 'Movies')).toBeVisible()
  await host.call('navigation', 'open', 'Home')
  await expect(hero(page)).toBeAttached()
  // The hero doesn't take the focus.
  await remote.expectFocus(focusKey!)
})

test('if all rails throw, the page stops its spinner', async ({ page, remote, signedIn }) => {
  await breakRendering(page, /^btn-main|^home-rail-0/)
  await signedIn()
  await remote.expectFocus('home-loader-focus')
  await expect(route(page, 'Home').getByRole('progressbar')).toHaveCount(0, { timeout: 30_000 })
})

test('a page that throws shows an error, and the menu and Back still work', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await breakRendering(page, /^page_wrapper_view_container$/)
  await signedIn('Movies')
  await expect(failure(page)).toContainText('That did not work')
  await remote.expectFocus('page-failure-back')
  await picture('page-failure')
  await remote.press('left')
  await remote.expectFocus('menuitem-Movies')
  // The way back from the menu has to lead to the button of the error, as it would lead to the
  // content of an intact page.
  await remote.press('right')
  await remote.expectFocus('page-failure-back')
  await remote.press('back')
  await expect(route(page, 'Home')).toBeVisible()
  await expect(failure(page)).toHaveCount(0)
})

test('a dialog that throws closes, and leaves the focus where it was', async ({ page, remote, signedIn }) => {
  await breakRendering(page, /_modal_view_container$/)
  await signedIn()
  await remote.expectFocus('btn-main')
  // Several attempts in a row show that a failed dialog doesn't leave anything behind that takes
  // the focus.
  await remote.press('back', 'back', 'back')
  await expect(focused(page)).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await page.evaluate('isBroken = false')
  // A single press may come too early, so the press is repeated together with the check. The short
  // timeout inside leaves time for further attempts.
  await expect(async () => {
    await remote.press('back')
    await expect(page.getByRole('dialog')).toBeVisible({ timeout: 1000 })
  }).toPass()
})

test('an error outside of all pages shows a message, and OK or a click reloads', async ({ page, remote }) => {
  await breakRendering(page, /^navigation_base_view_container$/)
  await page.goto('/')
  const text = page.getByText(LOAD_ERROR)
  // The first action reloads the page, where the script breaks the rendering again. The second one
  // therefore finds the same message.
  for (const act of [() => remote.press('select'), () => text.click()]) {
    await expect(text).toBeVisible()
    // The wait for `load` has to begin before the action, or a quick reload could be missed.
    await Promise.all([page.waitForEvent('load'), act()])
  }
})

test("a page whose code can't be loaded shows an error after some retries, and loads when it is opened again", async ({
  page,
  host,
  operator,
  remote,
  signedIn,
  expectedErrors,
  picture,
}) => {
  expectedErrors.push(/assets/)
  await signedIn()
  await remote.expectFocus('btn-main')
  // The rule is set after the start, so that only code requested later is affected.
  const restore = operator.rule({ path: '/assets/', status: 503 })
  // Emptying the array leaves only the requests from here on, so that the count below isn't raised
  // by the start.
  operator.requests.length = 0
  await host.call('navigation', 'open', 'Settings')
  await expect(failure(page)).toContainText('The service isn’t available', { timeout: 15_000 })
  await remote.expectFocus('page-failure-back')
  await picture('page-code-missing')
  const requests = operator.requests.filter(({ path }) => /\/Settings-[\w-]+\.js$/.test(path))
  // One request would mean that the application gave up at the first failure.
  expect(requests.length).toBeGreaterThan(1)

  restore()
  await remote.press('select')
  await remote.expectFocus('btn-main')
  await host.call('navigation', 'open', 'Settings')
  await expect(route(page, 'Settings').locator('[data-focused]').first()).toBeVisible()
  await expect(failure(page)).toHaveCount(0)
})

test('a page whose code loads only after the error appears automatically', async ({
  page,
  host,
  operator,
  signedIn,
  expectedErrors,
}) => {
  expectedErrors.push(/assets/)
  await signedIn()
  const restore = operator.rule({ path: '/assets/', status: 503 })
  await host.call('navigation', 'open', 'Settings')
  await expect(failure(page)).toBeVisible({ timeout: 15_000 })
  // Nothing is pressed after this, so the page has to try again on its own.
  restore()
  // A third button shows that the real page is there, and not just the error with its button.
  await expect(route(page, 'Settings').getByRole('button').nth(2)).toBeVisible({ timeout: 30_000 })
  await expect(failure(page)).toHaveCount(0)
})

test("a film whose player couldn't be loaded starts when the network returns", async ({
  page,
  host,
  network,
  signedIn,
  expectedErrors,
}) => {
  const code = /assets\/PlayerSelector/
  expectedErrors.push(/assets|ERR_FAILED/)
  await page.route(code, route => route.abort())
  await signedIn()
  await network(false)
  await host.call('navigation', 'playTitle', 'Movies', 'm1')
  await expect(failure(page)).toBeVisible({ timeout: 15_000 })
  // Gives the application time to notice that the network is lost.
  await page.waitForTimeout(3000)
  // The block is lifted while the network is still off, so that only the return of the network can
  // start the film.
  await page.unroute(code)
  await network(true)
  await expect(failure(page)).toHaveCount(0)
  await expect(page.locator('video').first()).toHaveJSProperty('paused', false, { timeout: 20_000 })
})

for (const [component, address, control] of [
  ['ProfilesHero', signInAddress('demo'), '[data-testid="profiles_profile_0_pressable_element"]'],
  ['AiSupport', '/?packageid=com.velqora.assistant', '[data-focus-key="userid"]'],
] as const) {
  test(`the application starts without the code of ${component}`, async ({
    page,
    remote,
    operator,
    expectedErrors,
  }) => {
    expectedErrors.push(/ERR_FAILED/)
    // An aborted request appears in the console as `ERR_FAILED`, which is why that error is
    // expected above.
    await page.route(`**/${component}*.js`, request => request.abort())
    await page.goto(address)
    if (component === 'AiSupport') await chooseEnglish(remote)
    // The report of the crash shows that the code was really requested and failed, so the control
    // below is checked after the failure.
    await expect.poll(() => operator.requests.some(({ path }) => /crashes/.test(path)), { timeout: 20_000 }).toBe(true)
    await expect(page.locator(control)).toBeVisible()
    await expect(failure(page)).toHaveCount(0)
  })
}

for (const screen of ['Search', 'TV Guide']) {
  test(`Back leads from ${screen} to Home if there is no page below`, async ({ page, remote, signedIn }) => {
    await signedIn(screen)
    await expect(route(page, screen)).toBeVisible()
    await remote.press('back')
    await expect(route(page, 'Home')).toBeVisible()
  })
}

test('a descriptor whose download stalls twice leads to the error message', async ({ page }) => {
  const cdn = await serve((request, response) => {
    response.writeHead(200, { 'Access-Control-Allow-Origin': '*' })
    if (request.url?.endsWith('ip.php')) response.end('{}')
    else response.write('{"screens": [')
  })
  await takeDescriptorFrom(page, cdn.address)
  let responses = 0
  // This event comes with the headers, so it also counts responses whose body stalls.
  page.on('response', response => {
    if (DESCRIPTOR.test(response.url())) responses += 1
  })
  // The clock is replaced before the page loads, so that the timers of the application follow it
  // from the start.
  await page.clock.install()
  await page.goto('/')
  for (const attempt of [1, 2]) {
    // Time moves on only after the response of this attempt has arrived, so that each jump of 30
    // seconds ends one download and not the wait before it.
    await expect.poll(() => responses).toBe(attempt)
    await page.clock.fastForward(30_000)
  }
  await expect(page.getByText(LOAD_ERROR)).toBeVisible()
  cdn.close()
})

test("a restart loads the operator's latest descriptor, however long the old one may be cached", async ({ page }) => {
  const descriptor = await (
    await page.request.get('/content/donotremove/kortam/domains/com.velqora.apps/app.json')
  ).json()
  const cdn = await serve((_, response) => {
    response.writeHead(200, { 'Access-Control-Allow-Origin': '*', 'Cache-Control': 'max-age=3600' })
    // The descriptor is converted anew for each request, so the change of its type in the loop
    // below reaches the next download.
    response.end(JSON.stringify(descriptor))
  })
  await takeDescriptorFrom(page, cdn.address)
  for (const [start, type] of ['Drawer', 'Split Menu'].entries()) {
    descriptor.navigators.television.type = type
    await page.goto(`/?start=${start}`)
    // The browser may keep the first answer for an hour. If the second start used that copy, it
    // would still show "Drawer".
    await expect(page.getByTestId('navigation_base_view_container')).toHaveAttribute('data-navigator', type)
  }
  cdn.close()
})

test('a television on a network without internet access waits, and starts when it has access', async ({
  page,
  expectedErrors,
}) => {
  expectedErrors.push(/ERR_NAME_NOT_RESOLVED/)
  // Only the services are cut off. The application's own files still load, so it can start and
  // show its message.
  const service = /\/(api|content|storage)\//
  await page.route(service, request => request.abort('namenotresolved'))
  await page.goto('/')
  await expect(page.getByText('Reconnecting...')).toBeVisible()
  await page.unroute(service)
  await expect(route(page, 'Language')).toBeVisible({ timeout: 15_000 })
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test("a background that can't be loaded is hidden, and appears when the connection returns", async ({
  page,
  host,
  operator,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 503/)
  const endOutage = operator.rule({ path: '/art/background', status: 503 })
  // The listener is set up before the page opens, since the image may be requested at once.
  const failedResponse = page.waitForResponse(/art\/background/)
  await page.goto('/')
  await failedResponse
  const background = page.getByTestId('app_background').first()
  await expect(background).toBeAttached()
  await expect(background, 'the browser icon for a broken image').toBeHidden()
  endOutage()
  // The network was never cut, so its loss and its return are reported by hand. Ending the outage
  // alone tells the application nothing.
  await host.call('reachability', 'report', false)
  await host.call('reachability', 'report', true)
  await expect(background).toBeVisible()
})

test("a missing translation file doesn't affect the other languages", async ({ page, operator, expectedErrors }) => {
  expectedErrors.push(/Deutsch\.json/)
  operator.rule({ path: 'translations/Deutsch.json', status: 404 })
  await page.goto('/web/')
  // Any letter or digit proves that texts are shown, whatever the language is.
  await expect(page.getByTestId('navigation_base_view_container')).toContainText(/\w/)
  await expect(page.getByText('Missing language')).toHaveCount(0)
})
