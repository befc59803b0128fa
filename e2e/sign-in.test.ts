import type { Page } from '@playwright/test'
import type { DemoServer } from '../demo/server'
import { changeDescriptor } from './steps/changeDescriptor'
import { BROWSER_AND_PHONE, browser } from './steps/devices'
import { expect, test } from './steps/fixtures'
import type { Remote } from './steps/remote'
import { chooseEnglish, chooseFirstProfile, fillInForm, profileAt, signInAddress } from './steps/signInSteps'

const requestCount = (operator: DemoServer, part: string) =>
  operator.requests.filter(({ path }) => path.includes(part)).length
const plainStorage = (page: Page) => page.evaluate((): Record<string, string> => ({ ...localStorage }))
const form = (page: Page) => page.getByTestId('login_show_form')

async function openForm(page: Page, remote: Remote) {
  await page.goto('/')
  await chooseEnglish(remote)
}

test('an account without a language gets the one that was chosen at the first start', async ({ page, remote }) => {
  await page.goto('/')
  await remote.expectFocus('language-English')
  await remote.press('down', 'select')
  await remote.expectFocus('userid')
  await fillInForm(page, remote, 'demo', 'demo')
  await chooseFirstProfile(page)
  await expect(page.getByText('Weiterschauen', { exact: true }).first()).toBeVisible()
})

test('a new viewer chooses a language, signs in with the remote, and stays signed in', async ({
  page,
  remote,
  operator,
  picture,
}) => {
  test.slow()
  await page.goto('/')
  await remote.expectFocus('language-English')
  await expect(page.getByTestId('language_button_text_label')).toHaveText(['English', 'Deutsch'])
  await expect(page.getByTestId('language_logo_image')).toBeVisible()
  await picture('language-tv')
  await remote.press('down', 'select')
  await expect(page.getByTestId('login_show_text_title')).toHaveText('Anmelden')
  expect(await plainStorage(page)).toMatchObject({ 'androidtv:Selected_Language': '"Deutsch"' })

  await remote.press('back')
  await chooseEnglish(remote)
  await expect(page.getByTestId('login_show_button_back_text_label')).toBeVisible()
  await picture('login-tv')
  await remote.press('select')
  await expect(page.getByTestId('keyboard_view_container')).toBeVisible()
  await picture('login-tv-keyboard')
  await remote.press('up')
  await remote.expectFocus('pass')
  await expect(page.getByTestId('keyboard_view_container')).toHaveCount(0)
  await remote.press('up')

  operator.rule({ path: 'auth/login', delay: 500, times: 1 })
  operator.rule({ path: 'movies/bundles', delay: 1000, times: 1 })
  await fillInForm(page, remote, 'demo', 'demo')
  await remote.press('select')
  await expect(page.getByTestId('loader_activity_indicator')).toBeVisible()
  await remote.press('back')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(profileAt(page, 2)).toBeVisible()
  expect(requestCount(operator, 'auth/login')).toBe(1)
  expect(Object.keys(await plainStorage(page))).not.toContain('androidtv:Pass')

  operator.rule({ path: 'auth/login', delay: 1000 })
  await page.reload()
  await expect(page.getByTestId('login_show_activity_indicator')).toBeVisible()
  await chooseFirstProfile(page)
})

test("a refusal shows the service's message, and the form keeps what was typed", async ({
  page,
  remote,
  operator,
  expectedErrors,
  picture,
}) => {
  expectedErrors.push(/auth\/login/)
  operator.rule({ path: 'auth/login', status: 401, body: { error: 'Wrong password' }, times: 1 })
  await openForm(page, remote)
  await fillInForm(page, remote, 'full', 'demo')
  await expect(page.getByText('Wrong password', { exact: true })).toBeVisible()
  await expect(page.getByText('That did not work')).toBeVisible()
  await picture('login-refused')

  await remote.expectFocus('submit-button')
  await remote.press('select')
  await expect(page.getByText(/^Too many devices.* \(5\)$/)).toBeVisible()
})

for (const [username, text] of [
  ['expired', /has ended.* \(expired at: (Jan 1, 2026|Dec 31, 2025) \d+:\d\d\s[AP]M\)$/],
  ['notv', /this kind of device/],
  ['abroad', /in this country/],
] as const) {
  test(`the account "${username}" is refused with a reason above the form`, async ({ page }) => {
    await page.goto(signInAddress(username))
    await expect(page.getByText(text)).toBeVisible()
    await expect(form(page)).toContainText(username)
  })
}

for (const [refused, rule, text] of [
  ['account', { path: '/auth/login', status: 401, body: 'Unauthorized' }, /user name or password is wrong/],
  ['product', { path: /_product\.json/, status: 403 }, /subscription/],
] as const) {
  test(`a start with a remembered account whose ${refused} is refused shows the form with the reason`, async ({
    page,
    operator,
    expectedErrors,
  }) => {
    expectedErrors.push(/status of 40[13]/)
    await page.goto(signInAddress('demo'))
    await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
    operator.rule(rule)
    await page.goto('/')
    await expect(page.getByText(text)).toBeVisible()
    await expect(form(page)).toContainText('demo')
  })
}

test('during an outage, a start waits for the service with a message, and Back opens the form instead', async ({
  page,
  remote,
  operator,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 503/)
  await page.clock.install()
  await page.goto(signInAddress('demo'))
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  const endOutage = operator.rule({ path: /profiles_v2/, status: 503 })
  await page.goto('/')
  await expect(page.getByTestId('login_show_activity_indicator')).toBeVisible({ timeout: 30_000 })
  await page.clock.fastForward(15_000)
  await expect(page.getByText('The service isn’t available right now.')).toBeVisible()
  await remote.press('back')
  await remote.expectFocus('userid')
  endOutage()
  await remote.press('down', 'down', 'select')
  await expect(profileAt(page, 0)).toBeVisible()
})

test("the remembered password isn't used for another user name, not even on the next form", async ({ page }) => {
  await page.goto(signInAddress('expired', '/web/'))
  const [name, password] = ['username', 'password'].map(field => page.getByTestId(`login_${field}_input`))
  await expect(password!).toHaveAttribute('placeholder', /^•+$/)
  await name!.fill('anna')
  await page.getByTestId('login_show_button_back_text_label').click()
  await page.getByText('English', { exact: true }).click()
  await expect(name!).toHaveValue('anna')
  await expect(password!).toHaveAttribute('placeholder', 'Password')
})

test('a device that has lost its credentials shows the form, and sends no sign-in request', async ({
  page,
  remote,
  operator,
}) => {
  await page.addInitScript(() => localStorage.setItem('androidtv:AutoLogin', 'true'))
  await page.goto('/')
  await remote.expectFocus('userid')
  expect(requestCount(operator, 'ip.php') + requestCount(operator, 'auth/login')).toBe(0)
})

test('a sign-in that the viewer has left opens no page and stores nothing', async ({ page, remote }) => {
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  await page.route('**/auth/login', route => released.then(() => route.continue()))
  await openForm(page, remote)
  const requestSent = page.waitForRequest('**/auth/login')
  await fillInForm(page, remote, 'demo', 'demo')
  const request = await requestSent
  await remote.press('back')
  await remote.expectFocus('language-English')
  release()
  await (await request.response())?.finished()

  await remote.press('select')
  await remote.expectFocus('userid')
  expect(await plainStorage(page)).not.toHaveProperty('androidtv:AutoLogin')
})

for (const build of ['/', '/web/', '/phone/'] as const) {
  test(`credentials in the URL of ${build} are used for the sign-in, and sent or stored nowhere else`, async ({
    page,
    operator,
  }) => {
    await page.goto(`${signInAddress('pending', build)}&lang=en`)
    await expect(profileAt(page, 0)).toBeVisible()
    expect(new URL(page.url()).search).toBe('?lang=en')
    await expect.poll(() => requestCount(operator, 'auth/announce')).toBe(1)
    await expect.poll(() => requestCount(operator, 'register/devicetoken')).toBe(build === '/phone/' ? 1 : 0)

    const sent: unknown[] = []
    page.on('request', request => {
      if (request.isNavigationRequest()) return
      sent.push([request.url(), request.headers(), request.postData()])
    })
    operator.rule({ path: 'auth/login', body: { success: true, user: { status: 'suspended', customer: {} } } })
    await page.goto(`${build}?username=anna&password=geheim`)
    await page.getByText('Yes', { exact: true }).click()
    await expect(page.getByText(/is on hold/)).toBeVisible()
    expect(JSON.stringify([sent, await plainStorage(page)])).not.toContain('geheim')
  })
}

test('a descriptor that is reloaded late applies its changes, but adds no menu entry without content', async ({
  page,
  operator,
  signedIn,
  expectedErrors,
}) => {
  expectedErrors.push(/series\/bundles/)
  operator.rule({ path: 'series/bundles', status: 404 })
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  let descriptorRequests = 0
  await page.route('**/app.json*', async route => {
    if (++descriptorRequests === 1) return route.continue()
    const descriptor = await (await route.fetch()).json()
    descriptor.menus = descriptor.menus.filter(({ name }: { name: string }) => name !== 'Channels')
    await released
    await route.fulfill({ json: descriptor })
  })
  const entry = (name: string) => page.locator(`[data-focus-key="menuitem-${name}"]`)
  await signedIn()
  await expect(entry('Channels')).toBeVisible()
  release()
  await expect(entry('Channels')).toHaveCount(0)
  await expect(entry('Movies')).toBeVisible()
  await expect(entry('Series')).toHaveCount(0)
})

test('a promotion stays for five seconds after the catalogue has loaded', async ({ page }) => {
  await changeDescriptor(page, ({ screens }) => {
    Object.assign(screens!.find(({ type }) => type === 'Loader')!, {
      content: [{ castoolafullscreen: { publisher_id: 'demo' } }],
    })
  })
  // Holds back the catalogue, so that the promotion appears first, even on a busy machine.
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  await page.route('**/movies/bundles/**', async route => {
    await released
    await route.continue()
  })
  await page.clock.install()
  await page.goto(signInAddress('demo'))
  const countdown = page.getByTestId('loader_countdown_timer_text')
  // The application has to start first, which can take long.
  await expect(countdown).toHaveText('00:05', { timeout: 30_000 })
  release()
  await expect(countdown).toHaveText(/00:0[1-4]/)
  await page.clock.runFor(4000)
  await expect(countdown).toHaveCount(0, { timeout: 2500 })
  await expect(profileAt(page, 0)).toBeVisible()
})

test('with a single language the form comes first, and Back opens the exit dialog', async ({
  page,
  remote,
  picture,
}) => {
  await page.setViewportSize({ width: 1280, height: 720 })
  await changeDescriptor(page, ({ settings }) => {
    Object.assign(settings!, { languages: [{ name: 'Deutsch', code: 'de' }] })
  })
  await page.goto('/')
  await expect(page.getByTestId('login_show_text_title')).toHaveText('Anmelden')
  await expect(page.getByTestId('login_show_button_back_text_label')).toHaveCount(0)
  await picture('login-tv-720')
  await remote.press('back')
  await remote.expectFocus('modal-yes')
})

for (const [name, device, build] of BROWSER_AND_PHONE) {
  test.describe(name, () => {
    test.use(device)
    test('the form can be filled in with a pointer and a keyboard', async ({ page, picture }) => {
      await page.goto(build)
      await expect(page.getByTestId('language_view_container')).toBeVisible()
      await picture(`language-${name}`)
      await page.getByText('English').click()
      const [username, password] = [page.getByTestId('login_username_input'), page.getByTestId('login_password_input')]
      await username.fill('demo')
      await password.fill('demo')
      await picture(`login-${name}`)
      if (name === 'browser') {
        const colours = () =>
          username.evaluate(field => {
            const { backgroundColor, webkitTextFillColor } = getComputedStyle(field)
            return [backgroundColor, webkitTextFillColor]
          })
        const typed = await colours()
        // Makes the browser treat the field as one that it has filled in.
        const client = await page.context().newCDPSession(page)
        await client.send('DOM.enable')
        await client.send('CSS.enable')
        const { root } = await client.send('DOM.getDocument')
        const { nodeId } = await client.send('DOM.querySelector', { nodeId: root.nodeId, selector: '.text-input' })
        await client.send('CSS.forcePseudoState', { nodeId, forcedPseudoClasses: ['autofill'] })
        await expect(page.locator(':autofill')).toHaveCount(1)
        expect(await colours()).toEqual(typed)
        await client.detach()
      }
      await page.keyboard.press('Enter')
      await chooseFirstProfile(page)
    })
  })
}

test.describe('in a browser', () => {
  test.use(browser)

  test('the keyboard is enough to sign in: Tab moves between the controls, and letters go into the field', async ({
    page,
    remote,
  }) => {
    await page.goto('/web/')
    await remote.expectFocus('language-English')
    await remote.press('select')
    await expect(page.getByTestId('login_username_input')).toBeVisible()
    await expect.poll(async () => (await remote.focused()) === 'userid' || page.keyboard.press('Shift+Tab')).toBe(true)
    await page.keyboard.type('demo')
    await page.keyboard.press('Enter')
    await expect(page.getByTestId('login_password_input')).toBeFocused()
    await page.keyboard.press('Shift+Tab')
    await remote.expectFocus('userid')
    // A touch hides the focus style, and the next key shows it again.
    await page.locator('body').dispatchEvent('pointerdown', { pointerType: 'touch' })
    await expect(page.locator('html')).toHaveAttribute('data-touched')
    await page.keyboard.press('Tab')
    await remote.expectFocus('pass')
    await expect(page.locator('html')).not.toHaveAttribute('data-touched')
    await page.keyboard.type('demo')
    await page.keyboard.press('Tab')
    await remote.expectFocus('pass-eye')
    await page.keyboard.press('Space')
    await expect(page.getByTestId('login_password_input')).toHaveAttribute('type', 'text')
    for (const key of ['submit-button', 'login-change_password']) {
      await page.keyboard.press('Tab')
      await remote.expectFocus(key)
    }
    await page.keyboard.press('Shift+Tab')
    await remote.press('select')
    await expect(profileAt(page, 0)).toHaveAttribute('data-focused', { timeout: 30_000 })
  })
})
