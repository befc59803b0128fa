import type { Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { expect, test } from './steps/fixtures'

const LOAD_ERROR = 'There was an error loading the app!'
const LANGUAGE_ERROR = 'The app languages could not be loaded check your setup'

const firstRoute = (page: Page) => page.getByTestId('language_view_container')

// Opens the sign-in form, whose texts are translated.
async function expectEnglishTexts(page: Page) {
  await firstRoute(page).getByText('English').click()
  await expect(page.getByTestId('login_show_text_title')).toHaveText('Sign in')
}

test('descriptor and texts are fetched once, and a spinner is shown until the first page', async ({
  page,
  operator,
  picture,
}) => {
  operator.rule({ path: 'app.json', delay: 1000 })
  operator.rule({ path: 'translations', delay: 4000 })
  await page.goto('/')
  await expect.poll(() => operator.requests.some(({ path }) => path.endsWith('app.json'))).toBe(true)
  await expect(page.locator('#root')).toHaveText('')
  await expect(page.getByTestId('start_view_container_ActivityIndicator')).toBeVisible()
  await picture('start-spinner')

  await expect(firstRoute(page)).toBeVisible()
  const files = operator.requests.map(({ path }) => path.split('/').at(-1)).filter(name => name?.endsWith('.json'))
  expect(files.sort()).toEqual(['Deutsch.json', 'English.json', 'app.json', 'devices.json'])
  await picture('start-language')
})

test('the application comes with the licences of its libraries, fonts and icons', async ({ request }) => {
  const licences = await (await request.get('/licenses.txt')).text()
  for (const owner of ['Meta Platforms', 'Apache License', 'SIL OPEN FONT LICENSE', 'Fonticons'])
    expect(licences).toContain(owner)
})

for (const [problem, rule, fault] of [
  ['an error status', { status: 404 }, 'HTTP 404'],
  ['an error status with JSON', { status: 500, body: { error: 'down' } }, 'HTTP 500'],
  ['no JSON', { body: '<html>Welcome</html>' }, 'HTTP 200, invalid file'],
  ['incomplete', { body: '{"settings":{"lang' }, 'HTTP 200, invalid file'],
  ['empty', { body: '' }, 'HTTP 200, invalid file'],
  ['an empty record', { body: {} }, 'HTTP 200, invalid file'],
] as const) {
  test(`a descriptor that is ${problem} causes an error message that names the cause`, async ({
    page,
    operator,
    expectedErrors,
  }) => {
    expectedErrors.push(/app\.json/)
    operator.rule({ path: 'app.json', ...rule })
    await page.goto('/')
    await expect(page.getByTestId('index_androidtv_text_label')).toHaveText(LOAD_ERROR)
    await expect(page.locator('#root')).toHaveText(LOAD_ERROR + fault)
  })
}

test('OK retries a descriptor that failed to load', async ({ page, operator, remote, picture, expectedErrors }) => {
  expectedErrors.push(/app\.json/)
  const restoreDescriptor = operator.rule({ path: 'app.json', status: 503 })
  await page.goto('/')
  const fault = page.getByTestId('index_androidtv_text_fault')
  await expect(fault).toHaveText('HTTP 503')
  await picture('start-load-error')
  const removeDelay = operator.rule({ path: 'app.json', status: 503, delay: 3000, times: 1 })
  await remote.press('select')
  await expect(fault).toHaveText('Reconnecting...')
  await expect(fault).toHaveText('HTTP 503')
  removeDelay()
  restoreDescriptor()
  await remote.press('select')
  await expect(firstRoute(page)).toBeVisible()
})

for (const [name, path] of [
  ['script', /assets\/index-.*js/],
  ['style sheet', /assets\/start-.*css/],
] as const) {
  test(`the first ${name} is requested again if it fails to load`, async ({ page, operator, expectedErrors }) => {
    expectedErrors.push(/503/)
    operator.rule({ path, status: 503, times: 1 })
    await page.goto('/')
    // The page itself is also unavailable for a while.
    operator.rule({ path: /^\/$/, status: 503, times: 1 })
    // The style sheet sets this value.
    await expect(firstRoute(page)).toHaveCSS('display', 'flex', { timeout: 20_000 })
  })
}

test('a television that starts offline waits for the network, and then starts with its texts', async ({
  page,
  network,
  picture,
}) => {
  await page.clock.install()
  await network(false)
  await page.goto('/')
  for (let second = 0; second < 8; second++) {
    await page.clock.runFor(1000)
    await expect(page.getByText(LOAD_ERROR)).toHaveCount(0)
  }
  await expect(page.getByText('No Internet')).toBeVisible()
  await picture('start-no-internet')

  await network(true)
  await expectEnglishTexts(page)
  await expect(page.getByText('Missing language')).toHaveCount(0)
})

test('a television that loses its network during the start waits for it as well', async ({ page, expectedErrors }) => {
  expectedErrors.push(/ERR_FAILED/)
  const lostFiles = /translations|ip\.php/
  await page.route(lostFiles, route => route.abort())
  await page.goto('/')
  await expect(page.getByText('Reconnecting...')).toBeVisible()
  await page.unroute(lostFiles)
  await expectEnglishTexts(page)
})

test('a browser that starts offline shows the error message until the network returns', async ({ page, network }) => {
  await page.clock.install()
  await network(false)
  await page.goto('/web/')
  await page.clock.runFor(1000)
  await expect(page.locator('#root')).toHaveText('')
  await page.clock.runFor(2500)
  await expect(page.getByText(LOAD_ERROR)).toBeVisible()

  await network(true)
  await expectEnglishTexts(page)
})

for (const [device, build] of [
  ['television', '/'],
  ['browser', '/web/'],
] as const) {
  test(`a ${device} waits for text files that fail briefly`, async ({ page, operator, expectedErrors }) => {
    expectedErrors.push(/translations/)
    await page.clock.install()
    const restoreTexts = operator.rule({ path: 'translations/', status: 503 })
    await page.goto(build)
    await expect(page.getByTestId('start_view_container_ActivityIndicator')).toBeVisible()
    await page.clock.runFor(5000)
    restoreTexts()
    await page.clock.runFor(5000)
    await expectEnglishTexts(page)
  })
}

for (const [device, build, files, firstTitle] of [
  ['television', '/', 'translations/', 'Missing language: English'],
  ['phone', '/phone/', 'translations/', 'Missing language: English'],
  // Only the English texts fail here, so the form is German until they load.
  ['browser', '/web/', 'English.json', 'Anmelden'],
] as const) {
  test(`a ${device} starts without text files that fail for longer, and adds them later: ${files}`, async ({
    page,
    operator,
    expectedErrors,
  }) => {
    expectedErrors.push(/translations/)
    await page.clock.install()
    const restoreTexts = operator.rule({ path: files, status: 503 })
    await page.goto(build)
    await expect(async () => {
      await page.clock.runFor(3000)
      await expect(firstRoute(page)).toBeVisible({ timeout: 100 })
    }).toPass()
    await firstRoute(page).getByText('English').click()
    const title = page.getByTestId('login_show_text_title')
    await expect(title).toHaveText(firstTitle)
    restoreTexts()
    // A request that was sent during the outage may still fail.
    await expect(async () => {
      await page.clock.runFor(60_000)
      await expect(title).toHaveText('Sign in', { timeout: 1000 })
    }).toPass()
    await expect(page.getByText('Missing language')).toHaveCount(0)
  })
}

test('the application starts in the stored language', async ({ page, expectedErrors }) => {
  // No credentials are stored, so the start ends at the form.
  expectedErrors.push(/auth\/login/)
  await page.addInitScript(() => {
    localStorage.setItem('androidtv:Selected_Language', JSON.stringify('Deutsch'))
    localStorage.setItem('androidtv:Selected_Language_Code', JSON.stringify('de'))
    localStorage.setItem('androidtv:AutoLogin', 'true')
  })
  await page.goto('/')
  await expect(page.getByTestId('login_show_text_title')).toHaveText('Anmelden')

  // The other builds have stored no language.
  for (const build of ['/web/', '/phone/']) {
    await page.goto(build)
    await expect(firstRoute(page)).toBeVisible()
  }
})

test("the operator's name, font and light background are used everywhere, also by the installed application", async ({
  page,
  picture,
}) => {
  await page.addInitScript(() => Object.assign(window, { AppName: 'Daylight' }))
  await changeDescriptor(page, ({ branding, theme }) => {
    branding!.background_images = {}
    Object.assign(theme!, { fonts: 'Oswald', app: { background_color1: '#f7f4ee', background_color2: '#ffffff' } })
  })
  await page.goto('/web/')
  await expect(page).toHaveTitle('Language – Daylight')
  await firstRoute(page).getByText('English').click()
  // The descriptor sets no colour for this text, so it follows from the background.
  const text = page.getByTestId('html_renderer_text')
  await expect(text).toHaveCSS('color', 'rgb(20, 20, 20)')
  await expect(text).toHaveCSS('font-family', /^Oswald/)
  await picture('start-light')

  const manifest = page.locator('link[rel="manifest"]')
  await expect(manifest).toBeAttached({ timeout: 15_000 })
  const content = await manifest.evaluate(async link => (await fetch((link as HTMLLinkElement).href)).json())
  expect(content).toMatchObject({ name: 'Daylight', display: 'standalone', start_url: page.url() })
})

test('each build stores its data under its own name', async ({ page }) => {
  for (const address of ['/', '/web/', '/phone/']) {
    await page.goto(address)
    await expect(firstRoute(page)).toBeVisible()
  }
  const names = await page.evaluate(async () => [
    ...Object.keys(localStorage),
    ...(await indexedDB.databases()).map(({ name }) => name ?? ''),
  ])
  const owners = new Set(names.map(name => name.split(':')[0]))
  expect([...owners].sort()).toEqual(['android', 'androidtv', 'web'])
})

test('a browser without any translation file shows an error, and starts once the files are available', async ({
  page,
  operator,
  expectedErrors,
}) => {
  expectedErrors.push(/translations/)
  const restoreTexts = operator.rule({ path: 'translations/', status: 404 })
  await page.clock.install()
  await page.goto('/web/')
  await expect(async () => {
    await page.clock.runFor(3000)
    await expect(page.getByTestId('start_text_label_language_error')).toHaveText(LANGUAGE_ERROR, { timeout: 100 })
  }).toPass()
  await page.clock.runFor(60_000)
  await expect(page.getByTestId('start_text_label_language_error')).toBeVisible()
  restoreTexts()
  await expect(async () => {
    await page.clock.runFor(60_000)
    await expect(firstRoute(page)).toBeVisible({ timeout: 1000 })
  }).toPass()
})

for (const [query, file] of [
  ['packageid=com.demo.two!&staging=true', 'com.demo.two/app.staging.json'],
  ['packageid=..%2F..%2Fsecrets', 'com.velqora.apps/app.json'],
]) {
  test(`the query ?${query} loads the descriptor ${file}`, async ({ page, operator }) => {
    await page.goto(`/web/?${query}`)
    await expect(firstRoute(page)).toBeVisible()
    const descriptorPaths = operator.requests.map(({ path }) => path).filter(path => path.includes('/domains/'))
    expect(descriptorPaths).toEqual([`/content/donotremove/kortam/domains/${file}`])
  })
}

test('a lost connection opens a dialog that leads to the sign-in form', async ({ page, network, remote, picture }) => {
  await page.clock.install()
  await page.goto('/')
  await expect(firstRoute(page)).toBeVisible()
  await page.clock.runFor(5000)

  const dialog = page.getByRole('dialog')
  await network(false)
  await page.clock.runFor(3000)
  await network(true)
  await page.clock.runFor(3000)
  await expect(dialog).toHaveCount(0)

  await network(false)
  await page.clock.runFor(4000)
  await expect(dialog).toBeVisible()
  await remote.expectFocus('modal-restart')
  await picture('start-connection-lost')
  await network(true)
  await expect(dialog).toHaveCount(0)
  await expect(firstRoute(page)).toBeVisible()

  await network(false)
  await page.clock.runFor(4000)
  await remote.expectFocus('modal-restart')
  await remote.press('select')
  await expect(page.getByTestId('login_show_form')).toBeVisible()
})

for (const [address, variant, navigator] of [
  ['/', 'splitmenu', 'Split Menu'],
  ['/', 'split', 'Drawer'],
  ['/', 'splittopbottom', 'Drawer'],
  ['/', 'leftmenu', 'Left Menu'],
  ['/web/', 'splittopbottom', 'Split Top + Bottom'],
]) {
  test(`${address} with the descriptor "${variant}" uses the navigator "${navigator}"`, async ({ page }) => {
    await page.goto(`${address}?packageid=com.velqora.${variant}`)
    await expect(page.getByTestId('navigation_base_view_container')).toHaveAttribute('data-navigator', navigator ?? '')
  })
}
