import type { Page, Route } from '@playwright/test'
import { BROWSER_AND_PHONE, browser } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { pressBrowserBack } from './steps/menuSteps'
import { chooseEnglish, fillInForm, pageOfRoute, profileAt, signInAddress, typeInto } from './steps/signInSteps'

const expectToast = (page: Page, text: string) => expect(page.getByText(text, { exact: false })).toBeVisible()

test('password reset: three wrong codes end the attempt, and the right one leads to a new password', async ({
  page,
  remote,
  operator,
  expectedErrors,
  picture,
}) => {
  test.slow()
  expectedErrors.push(/auth\/login/)
  await page.goto('/?username=trial&password=forgotten')
  await expectToast(page, 'The user name or password is wrong.')
  await page.getByText('Reset password').click()

  const requestCode = async (username: string) => {
    await expect(pageOfRoute(page, 'Forgot')).toBeVisible()
    await typeInto(page, remote, 'userid', username)
    await remote.press('down', 'select')
  }
  const enterCode = async (code: string) => {
    await remote.expectFocus('parental-code-group')
    await remote.press('select')
    await expect(page.getByTestId('keyboard_view_container')).toBeVisible()
    await page.keyboard.type(`${code.slice(0, 2)}0`)
    await page.keyboard.press('Backspace')
    await page.keyboard.type(code.slice(2))
    await expect(page.getByTestId('forgot_code_parental_code_digit_2')).toHaveText(code.charAt(2))
    await remote.press('back')
    await remote.expectFocus('parental-code-group')
    await remote.press('down', 'select')
  }
  await requestCode('nobody')
  await expectToast(page, 'We do not know this user name.')
  await remote.press('up')
  await requestCode('trial')

  await expect(page.getByTestId('forgot_code_resend_button_text_label')).toHaveText(/^New code in \d+s$/)
  await picture('forgot-code-tv')
  for (const _ of ['first', 'second']) {
    await enterCode('111111')
    await expectToast(page, 'This code is wrong.')
    await expect(page.getByTestId('forgot_code_parental_code_digit_0')).toHaveText('_')
  }
  await enterCode('111111')
  await expect(page.getByRole('dialog')).toContainText('The code was wrong too often.')
  await remote.press('select')

  await requestCode('trial')
  await enterCode('123456')
  await typeInto(page, remote, 'fnp-password', 'new!')
  await remote.press('down')
  await typeInto(page, remote, 'fnp-confirm', 'new!')
  await remote.press('down', 'select')
  await expect(page.getByTestId('forgot_success_title_text_label')).toBeVisible()
  operator.requests.length = 0
  await remote.press('select')
  await remote.expectFocus('userid')
  await expect(page.getByTestId('login_show_form')).toContainText('trial')
  expect(operator.requests.filter(({ path }) => path.endsWith('auth/login'))).toEqual([])
  await fillInForm(page, remote, 'trial', 'demo')
  await expectToast(page, 'The user name or password is wrong.')
  await remote.press('up', 'up')
  await fillInForm(page, remote, 'trial', 'new!')
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
})

test('the onboarding leads to the sign-up by email, whose link signs in to the new account', async ({
  page,
  remote,
  expectedErrors,
  picture,
}) => {
  // The new account has no documents yet, so the requests for them fail.
  expectedErrors.push(/proxy/)
  await page.goto('/?packageid=com.velqora.onboarding')
  await chooseEnglish(remote, 'onboarding-next')
  await picture('onboarding-tv')
  await remote.press('select', 'select', 'back', 'select', 'select', 'select', 'select')
  await expect(page.getByTestId('onboarding_title_text_label')).toHaveText('New here?')
  await remote.press('right', 'select')
  await remote.expectFocus('email-input')
  await remote.press('down', 'select')
  await expectToast(page, 'Some fields are still empty.')
  await remote.press('up')
  await typeInto(page, remote, 'email-input', 'nora@example.org')
  await picture('sign-up-tv')
  await remote.press('down', 'select')
  await expect(page.getByText('Open the link in the email.')).toBeVisible()
  await picture('sign-up-sent-tv')
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
})

test('the onboarding leads back to the languages, even on a device that signs in automatically', async ({
  page,
  remote,
}) => {
  await page.goto(signInAddress('demo'))
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  await page.goto('/?packageid=com.velqora.onboarding')
  await remote.expectFocus('onboarding-next')
  await remote.press('left', 'select')
  await remote.expectFocus('language-English')
})

test('with free accounts, the onboarding leads to a registration form that asks for a mobile number', async ({
  page,
  remote,
  operator,
  expectedErrors,
  picture,
}) => {
  expectedErrors.push(/proxy/)
  operator.rule({ path: '_cart.json', body: { customer: { mandatory_email: false, mandatory_phone: true } } })
  await page.goto('/?packageid=com.velqora.freemium')
  await chooseEnglish(remote, 'onboarding-next')
  await remote.press('select', 'select', 'select', 'select', 'select')
  await remote.expectFocus('onboarding-register')
  await remote.press('select')
  await remote.expectFocus('firstname-input')
  await picture('register-tv')
  await remote.press('down', 'down')
  await typeInto(page, remote, 'password-input', 'geheim')
  await remote.press('down', 'down', 'select')
  await expectToast(page, 'Some fields are still empty.')
  await remote.press('up')
  await typeInto(page, remote, 'mobile-input', '0655501234')
  await remote.press('down', 'select')
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
})

test.describe('in a browser', () => {
  test.use(browser)
  test('every form says why a request was refused or failed, and keeps what was typed', async ({
    page,
    host,
    operator,
    expectedErrors,
    picture,
  }) => {
    test.slow()
    expectedErrors.push(/status of|ERR_FAILED/)
    const refused = 'Your request didn’t go through.'
    const noCode = 'We could not send a code.'
    const forms: [route: string, path: RegExp, fields: Record<string, string>, refusal: string][] = [
      ['Forgot', /vanity\/request$/, { forgot_username_input: 'trial' }, noCode],
      ['Forgot_Code', /vanity\/verify$/, { forgot_code_parental_code_input: '123456' }, refused],
      [
        'Forgot_NewPassword',
        /vanity\/reset$/,
        { forgot_new_password_input: 'new!', forgot_new_confirm_input: 'new!' },
        refused,
      ],
      ['Change', /forgot$/, { change_username_input: 'demo' }, refused],
      [
        'Register',
        /register$/,
        { register_password_input: 'geheim', register_email_input: 'eva@example.org' },
        refused,
      ],
      ['GetStarted', /getstarted$/, { getstarted_email_input: 'eva@example.org' }, refused],
      [
        'Login',
        /auth\/login$/,
        { login_username_input: 'demo', login_password_input: 'demo' },
        'We could not sign you in.',
      ],
      // This form shares the account that the `Login` form above has signed in.
      ['Code', /auth\/check$/, { 'my-code-input': 'K7P2QX' }, refused],
    ]
    const nextRoutes: Record<string, string> = {
      Forgot: 'Forgot_Code',
      Forgot_Code: 'Forgot_NewPassword',
      Forgot_NewPassword: 'Forgot_Success',
      Login: 'Profiles',
    }
    const abortRequest = (route: Route) => route.abort()
    await page.goto('/web/?packageid=com.velqora.freemium')
    await page.getByText('English', { exact: true }).click()
    await expect(page.getByText('Next', { exact: true })).toBeVisible()
    for (const [route, path, fields, refusal] of forms) {
      if (!/^Forgot_/.test(route)) await host.call('navigation', 'open', route)
      const submit = page.locator(`[data-route="${route}"] [data-focus-key="submit-button"]`)
      for (const [field, text] of Object.entries(fields)) await page.getByTestId(field).fill(text)
      const responses: [response: Parameters<typeof operator.rule>[0] | undefined, message: string][] = [
        [{ path, status: 429, body: { success: false } }, 'Too many attempts'],
        [{ path, status: 409, body: { message: 'Conflict' } }, refusal],
        [{ path, status: 503 }, 'The service isn’t available'],
        [undefined, 'We could not reach the service.'],
      ]
      for (const [response, message] of responses) {
        const removeRule = response && operator.rule(response)
        if (!response) await page.route(({ pathname }) => path.test(pathname), abortRequest)
        await submit.click()
        await expect(page.getByTestId('toast_error_container'), `${route}: ${message}`).toContainText(message)
        for (const [field, text] of Object.entries(fields)) await expect(page.getByTestId(field)).toHaveValue(text)
        removeRule?.()
      }
      await picture(`refused-${route}`)
      await page.unrouteAll()
      const next = nextRoutes[route]
      if (!next) continue
      await submit.click()
      await expect(pageOfRoute(page, next)).toBeVisible({ timeout: 30_000 })
    }
  })

  test('an incomplete email address is refused, and a registration whose response was lost leads to the sign-in', async ({
    page,
    host,
    operator,
    expectedErrors,
    picture,
  }) => {
    expectedErrors.push(/proxy|ERR_FAILED/)
    await page.goto('/web/?packageid=com.velqora.freemium')
    await page.getByText('English', { exact: true }).click()
    await expect(page.getByText('Next', { exact: true })).toBeVisible()
    await host.call('navigation', 'open', 'GetStarted')
    await page.getByTestId('getstarted_email_input').fill('eva')
    await page.keyboard.press('Enter')
    await expectToast(page, 'This email address is not valid.')
    expect(operator.requests.filter(({ path }) => path.endsWith('/getstarted'))).toEqual([])

    await host.call('navigation', 'open', 'Register')
    const loseResponse = async (route: Route) => {
      await route.fetch()
      await route.abort()
    }
    await page.route(/register\/register/, loseResponse, { times: 1 })
    await page.getByTestId('register_password_input').fill('geheim')
    await page.getByTestId('register_email_input').fill('eva@example.org')
    await page.keyboard.press('Enter')
    await expectToast(page, 'We could not reach the service.')
    await page.keyboard.press('Enter')
    await expectToast(page, 'You already have an account. Sign in instead.')
    await picture('register-known')
    await page.getByTestId('register_login_button_text_label').click()
    await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  })

  test('the Enter key submits the forms of the password reset', async ({ page, expectedErrors }) => {
    expectedErrors.push(/auth\/login/)
    await page.goto('/web/?username=trial&password=forgotten')
    await page.getByText('Reset password').click()
    await page.getByTestId('forgot_username_input').fill('trial')
    await page.keyboard.press('Enter')
    await expect(pageOfRoute(page, 'Forgot_Code')).toBeVisible()
    await page.getByTestId('forgot_code_parental_code_input').fill('123456')
    await page.keyboard.press('Enter')
    await expect(pageOfRoute(page, 'Forgot_NewPassword')).toBeVisible()
  })
})

for (const [name, device, build] of BROWSER_AND_PHONE) {
  test.describe(name, () => {
    test.use(device)
    test('the onboarding leads to an email for a new password, and to a registration by email address', async ({
      page,
      expectedErrors,
      picture,
    }) => {
      expectedErrors.push(/proxy/)
      await page.goto(`${build}?packageid=com.velqora.freemium`)
      await page.getByText('English', { exact: true }).click()
      await expect(page.getByText('Next', { exact: true })).toBeVisible()
      await picture(`onboarding-${name}`)
      await page.getByText('Next', { exact: true }).click()
      await expect(page.getByText('Previous', { exact: true })).toBeVisible()
      await pressBrowserBack(page)
      await expect(page.getByText('Previous', { exact: true })).toHaveCount(0)
      for (let left = 5; left > 0; left--) await page.getByText('Next', { exact: true }).click()
      await page.getByText('Sign in', { exact: true }).click()
      await page.getByText('Change password', { exact: true }).click()
      await page.getByTestId('change_username_input').fill('demo')
      await page.keyboard.press('Enter')
      await expectToast(page, 'We sent you an email.')
      await page.getByTestId('change_back_button_text_label').click()

      await page.getByText('Create free account', { exact: true }).click()
      await page.getByTestId('register_password_input').fill('geheim')
      // With this mode, phones show a keyboard with the @ key.
      await expect(page.getByTestId('register_email_input')).toHaveAttribute('inputmode', 'email')
      await page.getByTestId('register_email_input').fill('a..b@example.org')
      await page.getByTestId('register_submit_button_text_label').click()
      await expectToast(page, 'This email address is not valid.')
      await picture(`register-${name}`)
      await page.getByTestId('register_email_input').fill('ben@example.org')
      await page.getByTestId('register_submit_button_text_label').click()
      await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
    })
  })
}
