// New accounts and new passwords, up to the sign-in with them.
import type { Page } from '@playwright/test'
import { BROWSER_AND_PHONE, browser } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { pressBrowserBack } from './steps/menuSteps'
import { addressOf, chooseEnglish, fillInForm, profileAt, routeOf, typeInto } from './steps/signInSteps'

const toast = (page: Page, text: string) => expect(page.getByText(text, { exact: false })).toBeVisible()

test('a lost password: three wrong codes end the attempt, the right one leads to a new password', async ({
  page,
  remote,
  operator,
  expectedErrors,
  picture,
}) => {
  test.slow()
  expectedErrors.push(/auth\/login/)
  await page.goto('/?username=trial&password=forgotten')
  await toast(page, 'The user name or password is wrong.')
  await page.getByText('Reset password').click()

  const askForCode = async (username: string) => {
    await expect(routeOf(page, 'Forgot')).toBeVisible()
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
  await askForCode('nobody')
  await toast(page, 'We do not know this user name.')
  await remote.press('up')
  await askForCode('trial')

  await expect(page.getByTestId('forgot_code_resend_button_text_label')).toHaveText(/^New code in \d+s$/)
  await picture('forgot-code-tv')
  for (const _ of ['first', 'second']) {
    await enterCode('111111')
    await toast(page, 'This code is wrong.')
    await expect(page.getByTestId('forgot_code_parental_code_digit_0')).toHaveText('_')
  }
  await enterCode('111111')
  await expect(page.getByRole('dialog')).toContainText('The code was wrong too often.')
  await remote.press('select')

  await askForCode('trial')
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
  await toast(page, 'The user name or password is wrong.')
  await remote.press('up', 'up')
  await fillInForm(page, remote, 'trial', 'new!')
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
})

test('the introduction leads to the shop, whose link opens the new account', async ({
  page,
  remote,
  expectedErrors,
  picture,
}) => {
  // The new account has no documents yet.
  expectedErrors.push(/proxy/)
  await page.goto('/?packageid=com.velqora.onboarding')
  await chooseEnglish(remote, 'onboarding-next')
  await picture('onboarding-tv')
  await remote.press('select', 'select', 'back', 'select', 'select', 'select', 'select')
  await expect(page.getByTestId('onboarding_title_text_label')).toHaveText('New here?')
  await remote.press('right', 'select')
  await remote.expectFocus('email-input')
  await remote.press('down', 'select')
  await toast(page, 'Some fields are still empty.')
  await remote.press('up')
  await typeInto(page, remote, 'email-input', 'nora@example.org')
  await picture('sign-up-tv')
  await remote.press('down', 'select')
  await expect(page.getByText('Open the link in the email.')).toBeVisible()
  await picture('sign-up-sent-tv')
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
})

test('on a device that signs in by itself, the introduction leads back to the languages too', async ({
  page,
  remote,
}) => {
  await page.goto(addressOf('demo'))
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  await page.goto('/?packageid=com.velqora.onboarding')
  await remote.expectFocus('onboarding-next')
  await remote.press('left', 'select')
  await remote.expectFocus('language-English')
})

test('with free accounts, the introduction leads to a form that asks for a mobile number', async ({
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
  await toast(page, 'Some fields are still empty.')
  await remote.press('up')
  await typeInto(page, remote, 'mobile-input', '0655501234')
  await remote.press('down', 'select')
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
})

test.describe('at a computer', () => {
  test.use(browser)
  test('the enter key sends the code for a lost password', async ({ page, expectedErrors }) => {
    expectedErrors.push(/auth\/login/)
    await page.goto('/web/?username=trial&password=forgotten')
    await page.getByText('Reset password').click()
    await page.getByTestId('forgot_username_input').fill('trial')
    await page.keyboard.press('Enter')
    await expect(routeOf(page, 'Forgot_Code')).toBeVisible()
    await page.getByTestId('forgot_code_parental_code_input').fill('123456')
    await page.keyboard.press('Enter')
    await expect(routeOf(page, 'Forgot_NewPassword')).toBeVisible()
  })
})

for (const [name, device, build] of BROWSER_AND_PHONE) {
  test.describe(`in a ${name}`, () => {
    test.use(device)
    test('a new account by its email address, and the mail for a new password', async ({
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
      await toast(page, 'We sent you an email.')
      await page.getByTestId('change_back_button_text_label').click()

      await page.getByText('Create free account', { exact: true }).click()
      await page.getByTestId('register_password_input').fill('geheim')
      // The keyboard of a phone has the @, and adds no space to an address that it suggests.
      await expect(page.getByTestId('register_email_input')).toHaveAttribute('inputmode', 'email')
      await page.getByTestId('register_email_input').fill('a..b@example.org')
      await page.getByTestId('register_submit_button_text_label').click()
      await toast(page, 'This email address is not valid.')
      await picture(`register-${name}`)
      await page.getByTestId('register_email_input').fill('ben@example.org')
      await page.getByTestId('register_submit_button_text_label').click()
      await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
    })
  })
}
