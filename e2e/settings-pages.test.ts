// The pages of the settings, and the assistant.
import type { Locator, Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { enterCode } from './steps/parentalCode'
import { changeProfiles } from './steps/profilePicker'
import type { Remote } from './steps/remote'
import { expectRoute } from './steps/route'
import { chooseEnglish, chooseFirstProfile, profileAt, signInAddress, typeInto } from './steps/signInSteps'
import { storedDocument } from './steps/storedDocument'

/** Entries of the settings, with a text of their page in English and in German. */
const PAGES = [
  ['Manual', 'How do I record a program?', 'Wie nehme ich eine Sendung auf?'],
  ['Registration', 'Delete account', 'Konto löschen'],
  ['Subscription', 'Main subscription', 'Haupt-Abo'],
  ['Messages', 'Take your films with you', 'Take your films with you'],
  ['Support', '+31 20 555 01 00', '+31 20 555 01 00'],
  ['Apps', 'For iPhone and iPad', 'Für iPhone und iPad'],
  ['About', 'com.velqora.apps', 'com.velqora.apps'],
  ['Devices', 'this device', 'dieses Gerät'],
  ['Updates', 'The app tells you when a new version is ready', ''],
  ['Disclaimer', 'This is a demo', 'Dies ist eine Demo'],
] as const

const withAccountPage = (page: Page) =>
  changeDescriptor(page, ({ settings }) => {
    settings!.enable_register = true
  })

const card = (page: Page, name: string) => page.getByTestId(`${name}_card`)

/** Moves through the list of settings, which has the focus, and opens an entry. */
async function openEntry(remote: Remote, name: string) {
  const entry = `menuitem-${name}`
  await expect(async () => {
    if ((await remote.focused()) !== entry) await remote.press('down')
    expect(await remote.focused()).toBe(entry)
  }).toPass({ intervals: [50] })
  await remote.press('select')
}

test('every entry opens its page, and the left key returns to the list', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  test.slow()
  await withAccountPage(page)
  await signedIn('Settings')
  // The page "About" opens automatically.
  await remote.expectFocus('menuitem-About')
  await expect(page.getByTestId('about_view_container_title')).toHaveText('Your app')
  for (let entry = 0; entry < 8; entry++) await remote.press('up')
  await remote.expectFocus('menuitem-Switch Profile')
  for (const [name, text] of PAGES) {
    await openEntry(remote, name)
    await expect(page.getByTestId('settings_index_menu_component_view_container')).toContainText(text)
    await remote.press('right')
    await picture(`settings-${name.toLowerCase()}`)
    // This page has nothing that can take the focus.
    if (name === 'Updates') continue
    await expect.poll(remote.focused).not.toBe(`menuitem-${name}`)
    await remote.press('left')
    await remote.expectFocus(`menuitem-${name}`)
  }
})

test('the speed of the connection can be measured, and another device can be removed', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  const storedDevices: { uuid: string; internet_speed?: number; logout?: boolean }[][] = []
  const tablet = { uuid: 'tablet', model: 'Tablet', city: 'Utrecht', country: 'NL', timestamp: Date.now() / 1000 }
  await page.route(/profiles_v2\.json/, async route => {
    const isRead = route.request().method() === 'GET'
    if (!isRead) storedDevices.push(route.request().postDataJSON().devices)
    if (!isRead || storedDevices.length > 0) return route.continue()
    const document = await (await route.fetch()).json()
    await route.fulfill({ json: { ...document, devices: [tablet] } })
  })
  await signedIn('Settings')
  await remote.expectFocus('menuitem-About')
  const speed = card(page, 'about_speed')
  await expect(speed).toBeVisible()
  await remote.press('right')
  for (let step = 0; step < 9 && !(await speed.getAttribute('data-focused')); step++) await remote.press('down')
  await expect(speed).toHaveAttribute('data-focused')
  await remote.press('select')
  await expect(speed).toContainText('Measuring')
  await expect(speed).toContainText(/\d Mbps/)
  await expect.poll(() => storedDevices.at(-1)?.some(device => Number(device.internet_speed) > 0)).toBe(true)
  await picture('settings-speed')

  await remote.press('left')
  await remote.expectFocus('menuitem-About')
  await openEntry(remote, 'Devices')
  const devices = page.getByTestId('devices_card')
  await expect(devices).toHaveCount(2)
  await remote.press('right')
  await remote.press('up')
  await remote.expectFocus('device-tablet')
  await picture('settings-devices-several')
  await remote.press('select')
  await expect(page.getByText('Remove this device?')).toBeVisible()
  await picture('settings-remove-device')
  await remote.press('right', 'select')
  await expect(devices).toHaveCount(1)
  await expect(devices).toHaveAttribute('data-focused')
  // The removed device signs out when it reads this flag.
  await expect.poll(() => storedDevices.at(-1)?.find(({ uuid }) => uuid === 'tablet')?.logout).toBe(true)
})

test('a device that was removed asks for the password again', async ({ page, remote, context, signedIn }) => {
  const otherDevice = await context.newPage()
  await otherDevice.goto(signInAddress('demo', '/web/'))
  await expect(profileAt(otherDevice, 0)).toBeVisible({ timeout: 30_000 })
  await signedIn('Settings')
  await remote.expectFocus('menuitem-About')
  await openEntry(remote, 'Devices')
  await page.getByText('Remove', { exact: true }).click()
  const isStored = page.waitForResponse(response => /"logout":true/.test(response.request().postData() ?? ''))
  await page.locator('[data-focus-key="modal-remove"]').click()
  await isStored

  await otherDevice.reload()
  await expect(otherDevice.getByText('This device was signed out.', { exact: false })).toBeVisible({ timeout: 30_000 })
  const name = otherDevice.getByTestId('login_username_input')
  await expect(name).toHaveValue('')
  await name.fill('demo')
  await otherDevice.getByTestId('login_password_input').fill('demo')
  await otherDevice.keyboard.press('Enter')
  await expect(profileAt(otherDevice, 0)).toBeVisible({ timeout: 30_000 })
})

test('the operator may refuse to delete an account, and a deleted account leaves nothing on the device', async ({
  page,
  remote,
  expectedErrors,
  picture,
}) => {
  test.slow()
  // Requests for documents fail while an account is new, and once it is deleted.
  expectedErrors.push(/status of 40/)
  await withAccountPage(page)
  const deleteAccount = async (username: string) => {
    await page.goto(signInAddress(username))
    await chooseFirstProfile(page)
    await page.evaluate("hostSwitches.navigation.startAt('Settings')")
    await remote.expectFocus('menuitem-About')
    await page.locator('[data-focus-key="menuitem-Registration"]').click()
    await page.getByTestId('registration_delete_account_button_action_pressable_element').click()
    await enterCode(remote, '6092')
  }
  await deleteAccount('demo')
  await expect(page.getByText('That did not work')).toBeVisible()
  await picture('settings-delete-refused')
  await expectRoute(page, 'Settings')

  await page.request.post(`/api/v1/register/register`, {
    data: { cart_id: 'register', email: 'mia', password: 'demo' },
  })
  // The sign-in link for this account opens a confirmation, because "demo" is remembered.
  await page.addLocatorHandler(page.getByText('Sign in: mia'), () => page.getByText('Yes', { exact: true }).click())
  await deleteAccount('mia')
  // The deletion waits for the documents of the new account, which are created 12 seconds after its first sign-in.
  await expect(page.getByTestId('login_show_form')).toBeVisible({ timeout: 30_000 })
  await expectRoute(page, 'Login')
  await expect(page.getByTestId('login_show_form')).not.toContainText('mia')
  await picture('settings-deleted')
  expect((await storedDocument(page, 'profiles_v2.json', 'mia')).profiles).toEqual([
    expect.objectContaining({ deleted: true }),
    expect.objectContaining({ deleted: true }),
  ])
  await page.reload()
  await expectRoute(page, 'Language')
})

async function askAssistant(page: Page, remote: Remote, question: string) {
  await typeInto(page, remote, 'assistant-question', question, { isAdded: true })
  await remote.press('right')
  await remote.expectFocus('assistant-send')
  await remote.press('select')
}

test('the assistant is available before the sign-in, and keeps a question that failed', async ({
  page,
  remote,
  operator,
  expectedErrors,
  picture,
}) => {
  await page.goto('/?packageid=com.velqora.assistant')
  await chooseEnglish(remote)
  await expect(page.getByTestId('assistant_bubble_pressable_element')).toBeVisible()
  await remote.press('down', 'down', 'right')
  await remote.expectFocus('assistant-bubble')
  await picture('assistant-login')
  await remote.press('select')
  const restoreAssistant = operator.rule({ path: '/app/message', status: 503 })
  expectedErrors.push(/status of 503/)
  await askAssistant(page, remote, 'Can I download films?')
  await expect(page.getByTestId('assistant_error')).toBeVisible()
  restoreAssistant()
  // Neither of these responses is an answer, so the question counts as failed.
  for (const body of ['<!doctype html><p>Busy</p>', { message: 'Busy' }]) {
    operator.rule({ path: '/app/message', body, times: 1 })
    await Promise.all([page.waitForResponse(/message/), remote.press('select')])
    await expect(page.getByTestId('assistant_error')).toBeVisible()
  }
  await expect(page.getByTestId('assistant_reply')).toHaveCount(0)
  await remote.press('select')
  await expect(page.getByTestId('assistant_reply')).toContainText('On phones, tablets and computers.')
  await picture('assistant-answer')

  operator.rule({ path: '/app/message', body: 'First this, then that.\n'.repeat(60) })
  await remote.press('left')
  await askAssistant(page, remote, 'And how?')
  const longAnswer = page.getByTestId('assistant_reply').nth(1)
  await expect(longAnswer).toBeVisible()
  // The panel may still be moving down, after the on-screen keyboard has closed.
  const top = async () => (await longAnswer.boundingBox())?.y
  await expect.poll(top, { message: 'is read from its beginning' }).toBeGreaterThan(0)
  await picture('assistant-long-answer')
  await remote.press('back')
  await remote.expectFocus('assistant-bubble')
})

test("the assistant's card on Home shows its last answer", async ({ page, remote, picture }) => {
  await page.goto(`${signInAddress('demo')}&packageid=com.velqora.assistant`)
  await chooseFirstProfile(page)
  await expect(page.locator('[data-rail] [data-focused]')).toBeAttached()
  await expect(page.locator('[data-filling]')).toHaveCount(0)
  const assistant = page.getByTestId('assistant_card_pressable_element')
  // If the rail above it loaded late, the card already has the focus.
  if ((await assistant.getAttribute('data-focused')) === null) await remote.press('down')
  await expect(assistant).toHaveAttribute('data-focused')
  await expect(assistant.getByTestId('assistant_face')).toHaveAttribute('src', /favicon/)
  await remote.press('select')
  await askAssistant(page, remote, 'How do I add a profile?')
  await expect(page.getByTestId('assistant_reply')).toContainText('Switch profile')
  await remote.press('back')
  await expect(assistant).toHaveAttribute('data-focused')
  await expect(assistant).toContainText('Switch profile')
  await picture('assistant-card')

  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  await page.route('**/app/message', async route => {
    await released
    await route.fulfill({ body: 'Late, but here.' })
  })
  await remote.press('select')
  await askAssistant(page, remote, 'And then?')
  await remote.press('back')
  await expect(assistant).toHaveAttribute('data-focused')
  await remote.press('select')
  await remote.expectFocus('assistant-question')
  release()
  await expect(page.getByTestId('assistant_question')).toHaveText('And then?')
  await expect(page.getByTestId('assistant_reply').last()).toHaveText('Late, but here.')
  await remote.press('back')
  await remote.press('down')
  await expect(page.locator('[data-rail="2"] [data-focused]')).toBeAttached()
})

test.describe('phone', () => {
  test.use(phone)

  test('every page slides in, and its back button closes it, in German', async ({ page, signedIn, picture }) => {
    test.slow()
    await withAccountPage(page)
    await changeProfiles(page, profiles => profiles.map(profile => ({ ...profile, language: 'Deutsch' })))
    await signedIn('Settings', '/phone/')
    const opened = page.getByTestId('settings_index_phone_selected_setting_view_container')
    for (const [name, , text] of PAGES.filter(([, , text]) => text)) {
      await page.locator(`[data-focus-key="menuitem-${name}"]`).tap()
      await expect(opened).toContainText(text)
      await expect(opened).toBeInViewport({ ratio: 0.9 })
      await picture(`settings-phone-${name.toLowerCase()}`)
      // The list behind the page is hidden from screen readers.
      await expect(page.locator('[data-focus-key="menuitem-Logout"]')).toBeHidden()
      await page.getByTestId('settings_index_button_action_pressable_element').tap()
      await expect(opened).toBeHidden()
    }
  })

  test('a page that failed to load is retried when it is opened again', async ({
    page,
    signedIn,
    operator,
    expectedErrors,
    picture,
  }) => {
    await signedIn('Settings', '/phone/')
    const restoreMessages = operator.rule({ path: 'messages.json', status: 503 })
    expectedErrors.push(/status of 503/)
    await page.locator('[data-focus-key="menuitem-Messages"]').tap()
    await expect(page.getByTestId('settings_load_error')).toBeInViewport({ ratio: 0.9 })
    restoreMessages()
    await page.getByTestId('settings_index_button_action_pressable_element').tap()
    await page.locator('[data-focus-key="menuitem-Messages"]').tap()
    await expect(page.getByText('Take your films with you')).toBeInViewport({ ratio: 0.9 })

    operator.rule({ path: 'faq-', status: 503 })
    await page.getByTestId('settings_index_button_action_pressable_element').tap()
    await page.locator('[data-focus-key="menuitem-Manual"]').tap()
    await expect(page.getByTestId('settings_load_error')).toHaveText(/^The service isn’t available/)
    await picture('settings-manual-failed')
  })

  test('the support number can be copied by touch, unlike the text of a button', async ({ page, signedIn }) => {
    await signedIn('Settings', '/phone/')
    const entry = page.locator('[data-focus-key="menuitem-Support"]')
    /** Whether the text can be selected, and the browser opens its context menu for copying. */
    const canBeCopied = (text: Locator) =>
      text.evaluate(
        element =>
          getComputedStyle(element).userSelect === 'text' &&
          element.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true, cancelable: true })),
      )
    expect(await canBeCopied(entry)).toBe(false)
    await entry.tap()
    expect(await canBeCopied(page.getByText('+31 20 555 01 00'))).toBe(true)
  })

  test("a phone's browser shows how to install the application", async ({ page, picture }) => {
    await page.goto('/web/')
    await page.getByText('English').tap()
    await page.getByTestId('login_show_button_pwa_action_pressable_element').tap()
    await expectRoute(page, 'Pwa')
    await expect(page.getByTestId('pwa_pwa_windows_text')).toBeVisible()
    await picture('install-phone')
    await page.getByTestId('pwa_button_action_pressable_element').tap()
    await expectRoute(page, 'Login')
  })
})
