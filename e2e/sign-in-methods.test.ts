// Ways to an account besides the form: another device, a guest, an outside provider, one of several services.
import type { Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { browser, phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import type { Remote } from './steps/remote'
import { type Build, chooseEnglish, chooseFirstProfile, profileAt, signInAddress, typeInto } from './steps/signInSteps'

const packaged = (name: string, build: Build = '/') => `${build}?packageid=com.velqora.${name}`

async function openPairing(page: Page, remote: Remote, focused = 'connect-back') {
  await page.goto('/')
  await chooseEnglish(remote)
  await page.getByTestId('login_show_button_qr_text_label').click()
  await remote.expectFocus(focused)
}

test('a television gets its account from a browser, by a code', async ({ page, remote, context, picture }) => {
  await openPairing(page, remote)
  const code = page.getByTestId('connect_code_text_label')
  await expect(code).toHaveText(/^[A-Z0-9]{6}$/)
  await expect(page.getByTestId('connect_title_text_label')).toHaveText('Three ways to sign in')
  await picture('connect-tv')

  const other = await context.newPage()
  await other.goto('/web/?connect=true')
  await other.getByTestId('connect_username_input').fill('demo')
  await other.getByTestId('connect_password_input').fill('demo')
  await other.keyboard.press('Enter')
  const field = other.getByTestId('my-code-input')
  await field.fill('nocode')
  await other.getByTestId('code_button_text_label').click()
  await expect(other.getByText('This code is not valid.', { exact: false })).toBeVisible()
  await expect(field).toHaveValue('')
  await field.pressSequentially((await code.textContent())!.toLowerCase())
  await expect(other.getByTestId('code_cell_5')).toHaveText((await code.textContent())!.at(-1)!)
  if (process.env.PICTURES) await other.screenshot({ path: 'pictures/connect-code-browser.png' })
  await other.getByTestId('code_button_text_label').click()
  await expect(other.getByTestId('code_success_text_label')).toBeVisible()
  await chooseFirstProfile(page)
})

test('a phone in the same home is asked, refuses, and then allows', async ({ page, remote, context, picture }) => {
  test.slow()
  const other = await context.newPage()
  await other.setViewportSize(phone.viewport)
  await other.goto(signInAddress('demo', '/phone/'))
  await chooseFirstProfile(other)
  const question = other.getByRole('dialog')

  await page.clock.install()
  await openPairing(page, remote)
  await page.clock.runFor(1500)
  await expect(question).toContainText('Sign in your TV?')
  if (process.env.PICTURES) await other.screenshot({ path: 'pictures/connect-question-phone.png' })
  await question.getByText('Back').click()
  await expect(question).toHaveCount(0)
  await expect(async () => {
    await page.clock.runFor(10_000)
    await expect(question).toBeVisible({ timeout: 500 })
  }).toPass()
  await question.getByText('Allow', { exact: true }).click()
  await page.clock.resume()
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  await picture('connect-done')
})

test('the code page outlasts a service that does not answer, and a code that has run out', async ({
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
  await expect(page.getByText('The service is out of order', { exact: false })).toBeVisible()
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

test('an account that was refused is not tried again on the way back from the code page', async ({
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

test('one of several services, by its tile and by its id', async ({ page, remote, picture }) => {
  await page.goto(packaged('services'))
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
  for (const [id, leadsTo] of [
    ['three', 'submit-button'],
    ['two', 'userid'],
  ] as const) {
    await remote.press('up')
    await typeInto(page, remote, 'appid', id)
    await remote.press('down', 'select')
    await remote.expectFocus(leadsTo)
    if (id === 'three') {
      await expect(page.getByTestId('services_error_text_label')).toBeVisible()
      await picture('services-unknown')
    }
  }
})

test('a guest needs no account, and is known again', async ({ page, operator, expectedErrors }) => {
  // The new account has no documents yet.
  expectedErrors.push(/proxy/)
  const registrations = () => operator.requests.filter(({ path }) => path.endsWith('/register/register')).length
  await page.goto(packaged('guest'))
  await page.getByText('English', { exact: true }).click()
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  await page.reload()
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  expect(registrations()).toBe(1)
})

test('where accounts are sold, the viewer chooses, and does so again after a sign-out', async ({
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

  // The device's own account, not the one that was left.
  operator.requests.length = 0
  await remote.press('down', 'select')
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  expect(operator.requests.filter(({ path }) => path.endsWith('/register/register'))).toHaveLength(1)

  // A guest who becomes a customer types his own name.
  await chooseFirstProfile(page)
  await host.call('navigation', 'open', 'Settings')
  await page.getByText('Sign out', { exact: true }).click()
  await remote.expectFocus('anonymous-paid')
  await remote.press('select')
  await remote.expectFocus('userid')
  await expect(page.locator('[data-focus-key="userid"]')).toHaveText('User name')

  // Where there is no language to choose either, a press on the wrong button isn't the end of the guest.
  await changeDescriptor(page, ({ settings }) => void settings?.languages?.splice(1))
  await page.reload()
  await remote.expectFocus('anonymous-paid')
  await remote.press('select')
  await remote.expectFocus('userid')
  await remote.press('back')
  await remote.expectFocus('anonymous-paid')
})

test.describe('at a computer', () => {
  test.use(browser)

  test("a guest's account is not offered to a television", async ({ page, expectedErrors }) => {
    expectedErrors.push(/proxy/)
    await page.goto(packaged('guest', '/web/'))
    await page.getByText('English', { exact: true }).click()
    await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
    await page.goto(`${packaged('guest', '/web/')}&connect=true`)
    await expect(page.getByTestId('connect_username_input')).toHaveValue('')
  })

  test('another name, typed after a refusal, signs nobody in at the next service', async ({ page, operator }) => {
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
  test.describe(`on a ${name}`, () => {
    test.use(device)
    test('an outside provider says who the viewer is', async ({ page, context, operator, picture }) => {
      await page.goto(packaged('provider', build))
      await page.getByText('English', { exact: true }).click()
      if (build === '/') {
        const code = page.getByTestId('connect_code_text_label')
        await expect(code).toHaveText(/^\w{6}$/)
        await picture('provider-tv')
        // Not every answer repeats the code.
        operator.rule({ path: 'idp/device/activate', body: {}, times: 1 })
        const other = await context.newPage()
        await other.goto('/idp/verify')
        await other.getByLabel('Code').fill((await code.textContent())!)
        await other.getByText('Confirm').click()
        await expect(other.getByText('Done')).toBeVisible()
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
      // Operators serve the build itself where the provider leads back to.
      await page.route(/\/web\/evergent/, async route =>
        route.fulfill({ response: await route.fetch({ url: route.request().url().replace('evergent', '') }) }),
      )
      await page.goto(packaged('provider', build).replace('?', 'evergent?'))
      await expect(page.getByTestId('evergent_login_button_text_label')).toBeVisible({ timeout: 30_000 })
      expect(new URL(page.url()).pathname).toBe(build)
      await page.reload()
      await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
      // Whoever comes after a sign-out isn't sent to a provider that still knows the one before.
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
