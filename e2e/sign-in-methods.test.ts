// Ways to sign in besides the form.
import type { Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { browser, phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import type { Remote } from './steps/remote'
import { type Build, chooseEnglish, chooseFirstProfile, profileAt, signInAddress, typeInto } from './steps/signInSteps'

const addressOfPackage = (name: string, build: Build = '/') => `${build}?packageid=com.velqora.${name}`

async function openPairing(page: Page, remote: Remote, focused = 'connect-back') {
  await page.goto('/')
  await chooseEnglish(remote)
  await page.getByTestId('login_show_button_qr_text_label').click()
  await remote.expectFocus(focused)
}

test('a television is signed in from a browser with a code', async ({ page, remote, context, picture }) => {
  await openPairing(page, remote)
  const code = page.getByTestId('connect_code_text_label')
  await expect(code).toHaveText(/^[A-Z0-9]{6}$/)
  await expect(page.getByTestId('connect_title_text_label')).toHaveText('Three ways to sign in')
  await picture('connect-tv')

  const otherDevice = await context.newPage()
  await otherDevice.goto('/web/?connect=true')
  await otherDevice.getByTestId('connect_username_input').fill('demo')
  await otherDevice.getByTestId('connect_password_input').fill('demo')
  await otherDevice.keyboard.press('Enter')
  const field = otherDevice.getByTestId('my-code-input')
  await field.fill('nocode')
  await otherDevice.getByTestId('code_button_text_label').click()
  await expect(otherDevice.getByText('This code is not valid.', { exact: false })).toBeVisible()
  await expect(field).toHaveValue('')
  await field.pressSequentially((await code.textContent())!.toLowerCase())
  await expect(otherDevice.getByTestId('code_cell_5')).toHaveText((await code.textContent())!.at(-1)!)
  if (process.env.PICTURES) await otherDevice.screenshot({ path: 'pictures/connect-code-browser.png' })
  await otherDevice.getByTestId('code_button_text_label').click()
  await expect(otherDevice.getByTestId('code_success_text_label')).toBeVisible()
  await chooseFirstProfile(page)
})

test('a phone in the same household can refuse and allow the sign-in of a television', async ({
  page,
  remote,
  context,
  picture,
}) => {
  test.slow()
  const phonePage = await context.newPage()
  await phonePage.setViewportSize(phone.viewport)
  await phonePage.goto(signInAddress('demo', '/phone/'))
  await chooseFirstProfile(phonePage)
  const dialog = phonePage.getByRole('dialog')

  await page.clock.install()
  await openPairing(page, remote)
  await page.clock.runFor(1500)
  await expect(dialog).toContainText('Sign in your TV?')
  if (process.env.PICTURES) await phonePage.screenshot({ path: 'pictures/connect-question-phone.png' })
  await dialog.getByText('Back').click()
  await expect(dialog).toHaveCount(0)
  await expect(async () => {
    await page.clock.runFor(10_000)
    await expect(dialog).toBeVisible({ timeout: 500 })
  }).toPass()
  await dialog.getByText('Allow', { exact: true }).click()
  await page.clock.resume()
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  await picture('connect-done')
})

test('the code page recovers from failed requests, and replaces an expired code', async ({
  page,
  remote,
  operator,
  expectedErrors,
}) => {
  expectedErrors.push(/auth\/(code|ping)/)
  await page.clock.install()
  operator.rule({ path: 'auth/code', status: 500, times: 1 })
  operator.rule({ path: 'auth/ping', status: 500, times: 2 })
  await openPairing(page, remote)
  await expect(page.getByText('The service isn’t available', { exact: false })).toBeVisible()
  const code = page.getByTestId('connect_code_text_label')
  await page.clock.runFor(3000)
  await expect(code).toHaveText(/^[A-Z0-9]{6}$/)
  const first = await code.textContent()
  await page.clock.fastForward(20 * 60_000)
  await expect(code).not.toHaveText(first!)
  await expect(code).toHaveText(/^[A-Z0-9]{6}$/)
  await remote.press('back')
  await remote.expectFocus('userid')
})

test("an account that was refused isn't signed in again when the viewer returns from the code page", async ({
  page,
  remote,
  operator,
}) => {
  await page.goto(signInAddress('expired'))
  await page.getByTestId('login_show_button_qr_text_label').click()
  await remote.expectFocus('connect-back')
  operator.requests.length = 0
  await remote.press('back')
  await remote.expectFocus('userid')
  expect(operator.requests.filter(({ path }) => path.includes('auth/login'))).toHaveLength(0)
})

test('one of several services can be chosen by its tile or by its id', async ({ page, remote, picture }) => {
  await page.goto(addressOfPackage('services'))
  await chooseEnglish(remote, 'service-one')
  await picture('services-tv')
  await remote.press('right', 'select')
  await remote.expectFocus('userid')
  expect(await page.evaluate(() => localStorage.getItem('androidtv:ServiceID'))).toBe('"two"')
  await remote.press('back')
  await remote.expectFocus('service-one')

  await changeDescriptor(page, ({ branding, settings }) => {
    Object.assign(branding!.logos!, { nested: '' })
    for (const service of settings?.nested_apps ?? []) Object.assign(service, { nested_image: '' })
  })
  await page.reload()
  await chooseEnglish(remote, 'submit-button')
  for (const [id, nextFocus] of [
    ['three', 'submit-button'],
    ['two', 'userid'],
  ] as const) {
    await remote.press('up')
    await typeInto(page, remote, 'appid', id)
    await remote.press('down', 'select')
    await remote.expectFocus(nextFocus)
    if (id === 'three') {
      await expect(page.getByTestId('services_error_text_label')).toBeVisible()
      await picture('services-unknown')
    }
  }
})

test('a guest needs no account, even if the first start meets an outage, and is recognised after a restart', async ({
  page,
  operator,
  expectedErrors,
}) => {
  // The new account has no documents yet, so the requests for them fail.
  expectedErrors.push(/proxy|register/)
  const endOutage = operator.rule({ path: /register\/register/, status: 503 })
  await page.goto(addressOfPackage('guest'))
  await page.getByText('English', { exact: true }).click()
  await expect(page.getByText('Continue as a guest')).toBeVisible({ timeout: 30_000 })
  endOutage()
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  operator.requests.length = 0
  await page.reload()
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  expect(operator.requests.filter(({ path }) => path.endsWith('/register/register'))).toEqual([])
})

test('if accounts are for sale, the viewer chooses between guest and customer, and again after signing out', async ({
  page,
  remote,
  host,
  operator,
  expectedErrors,
  picture,
}) => {
  expectedErrors.push(/proxy|auth\/login/)
  await page.goto(`${signInAddress('demo')}&packageid=com.velqora.guestchoice`)
  await chooseFirstProfile(page)
  await host.call('navigation', 'open', 'Settings')
  await page.getByText('Sign out', { exact: true }).click()
  await remote.expectFocus('anonymous-paid')
  await picture('guest-tv')
  await remote.press('select')
  await remote.expectFocus('userid')
  await remote.press('back')
  await chooseEnglish(remote, 'anonymous-paid')

  // A guest gets an account for this device, not the one that was just signed out.
  operator.requests.length = 0
  await remote.press('down', 'select')
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  expect(operator.requests.filter(({ path }) => path.endsWith('/register/register'))).toHaveLength(1)

  // A guest who becomes a customer finds an empty field for the user name.
  await chooseFirstProfile(page)
  await host.call('navigation', 'open', 'Settings')
  await page.getByText('Sign out', { exact: true }).click()
  await remote.expectFocus('anonymous-paid')
  await remote.press('select')
  await remote.expectFocus('userid')
  await expect(page.locator('[data-focus-key="userid"]')).toHaveText('User name')

  // With a single language there is no page before this choice, so Back has to lead from the form to the choice.
  await changeDescriptor(page, ({ settings }) => void settings?.languages?.splice(1))
  await page.reload()
  await remote.expectFocus('anonymous-paid')
  await remote.press('select')
  await remote.expectFocus('userid')
  await remote.press('back')
  await remote.expectFocus('anonymous-paid')
})

test.describe('in a browser', () => {
  test.use(browser)

  test("a guest's account isn't offered for the sign-in of a television", async ({ page, expectedErrors }) => {
    expectedErrors.push(/proxy/)
    await page.goto(addressOfPackage('guest', '/web/'))
    await page.getByText('English', { exact: true }).click()
    await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
    await page.goto(`${addressOfPackage('guest', '/web/')}&connect=true`)
    await expect(page.getByTestId('connect_username_input')).toHaveValue('')
  })

  test('a name that was typed after a refusal causes no sign-in at the next service', async ({ page, operator }) => {
    await page.goto(`${signInAddress('expired', '/web/')}&packageid=com.velqora.services`)
    const service = page.locator('[data-focus-key="service-two"]')
    await service.click()
    const name = page.getByTestId('login_username_input')
    await expect(name).toHaveValue('expired')
    await name.fill('anna')
    await page.getByTestId('login_show_button_back_text_label').click()
    operator.requests.length = 0
    await service.click()
    await expect(name).toHaveValue('anna')
    expect(operator.requests.filter(({ path }) => path.includes('auth/login'))).toHaveLength(0)
  })
})

for (const [name, device, build] of [
  ['television', {}, '/'],
  ['browser', browser, '/web/'],
  ['phone', phone, '/phone/'],
] as const) {
  test.describe(name, () => {
    test.use(device)
    test('an outside provider signs the viewer in', async ({ page, context, operator, picture }) => {
      await page.goto(addressOfPackage('provider', build))
      await page.getByText('English', { exact: true }).click()
      if (build === '/') {
        const code = page.getByTestId('connect_code_text_label')
        await expect(code).toHaveText(/^\w{6}$/)
        await picture('provider-tv')
        // Some responses don't repeat the code.
        operator.rule({ path: 'idp/device/activate', body: {}, times: 1 })
        const otherDevice = await context.newPage()
        await otherDevice.goto('/idp/verify')
        await otherDevice.getByLabel('Code').fill((await code.textContent())!)
        await otherDevice.getByText('Confirm').click()
        await expect(otherDevice.getByText('Done')).toBeVisible()
      } else {
        await page.getByText('Cancel').click()
        await expect(page.getByText('Unable to get access token, please try again later')).toBeVisible()
        await picture(`provider-${name}`)
        await page.getByTestId('evergent_login_button_text_label').click()
        await page.getByText('Continue as Anna').click()
      }
      await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
      const address = new URL(page.url())
      expect([address.pathname, address.search]).toEqual([build, '?packageid=com.velqora.provider'])

      if (build !== '/web/') return
      // Operators serve the application at this address too, because the provider redirects to it.
      await page.route(/\/web\/evergent/, async route =>
        route.fulfill({ response: await route.fetch({ url: route.request().url().replace('evergent', '') }) }),
      )
      await page.goto(addressOfPackage('provider', build).replace('?', 'evergent?'))
      await expect(page.getByTestId('evergent_login_button_text_label')).toBeVisible({ timeout: 30_000 })
      expect(new URL(page.url()).pathname).toBe(build)
      await page.reload()
      await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
      // After a sign-out the provider has to ask who the viewer is, although it remembers the last one.
      await page.evaluate(() => localStorage.setItem('web:AutoLogin', 'false'))
      operator.requests.length = 0
      await page.reload()
      await page.getByText('English', { exact: true }).click()
      await page.getByTestId('evergent_login_button_text_label').click()
      await expect(page.getByText('Continue as Anna')).toBeVisible()
      expect(operator.requests.filter(({ path }) => path.endsWith('/idp/login'))).toHaveLength(1)
    })
  })
}
