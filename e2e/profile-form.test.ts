/*
 * Creates, edits, locks and deletes profiles through the picker and its form, with a remote
 * control, a mouse and by touch. Each test opens the picker, goes from there to a form, and
 * compares the names in the picker after saving. Several tests open the picker a second time, to
 * check that a change has lasted. Codes run through many of them: some profiles can be edited only
 * after a code, and a new profile can need one from an adult. Changes to the stored profiles have
 * to be made before the picker opens.
 */
import type { Page } from '@playwright/test'
import { browser, phone, tablet } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { enterCode } from './steps/parentalCode'
import { changeProfiles, openProfilePicker } from './steps/profilePicker'
import type { Key, Remote } from './steps/remote'
import { expectRoute } from './steps/route'
import { type Build, profileAt, typeInto } from './steps/signInSteps'

const names = (page: Page) => page.getByTestId('profiles_view_container')
const avatar = (page: Page, form: 'add' | 'edit') =>
  page.getByTestId(`${form}_profile_image_pressable_action_pressable_element`)
const toast = (page: Page, text: string) => page.getByText(text)

/**
 * Reads the focus before each press, so nothing is pressed if it is already in the right place,
 * and the number of fields in between doesn't matter. Otherwise it presses the key and looks again
 * 30 ms later. The key has to point towards the target; if it doesn't, the poll runs out of time
 * and the test fails.
 */
async function pressUntilFocus(remote: Remote, key: Key, focusKey: string) {
  await expect
    .poll(async () => (await remote.focused()) === focusKey || remote.press(key), { intervals: [30] })
    .toBe(true)
}

test('a profile can be created with a remote control', async ({ page, remote, picture, expectedErrors }) => {
  // The new profile has no document yet, so the request for it fails.
  expectedErrors.push(/status of 404/)
  await openProfilePicker(page)
  await expect(names(page)).toHaveText(['Anna', 'Ben', 'Kids', 'Add profile'])
  // The three profiles have the indexes 0 to 2, so three presses lead to "Add profile" at index 3.
  await remote.press('right', 'right', 'right')
  await remote.expectFocus('profile-3')
  await remote.press('select')
  await expect(avatar(page, 'add')).toHaveAttribute('data-focused')
  await picture('profile-add')

  await remote.press('select')
  const avatars = page.getByTestId(/^profiles_avatar_\d+_pressable_element$/)
  await expect(avatars.first()).toHaveAttribute('data-focused')
  await expect(avatars.first()).toHaveAccessibleName('Choose profile picture 1')
  await picture('profile-avatars')
  await remote.press('up')
  await remote.expectFocus('close-button')
  await remote.press('down', 'right', 'right', 'select')
  // Choosing a picture closes the list, and the focus has to return to the button that opened it.
  await expect(avatar(page, 'add')).toHaveAttribute('data-focused')
  await expect(page.getByTestId('add_profile_image_element')).toHaveAttribute('src', /avatar-forest/)

  // The message about the missing name appears again at the next attempt.
  const missing = toast(page, 'The profile has no name.')
  await pressUntilFocus(remote, 'down', 'submit-button')
  await remote.press('select')
  await expect(missing).toBeVisible()
  // The message has to be gone before the next attempt, or the check after it would pass on the
  // old one. It stays for a while, hence the long timeout.
  await expect(missing).toBeHidden({ timeout: 15_000 })
  await remote.press('select')
  await expect(missing).toBeVisible()
  await pressUntilFocus(remote, 'up', 'parental-code-group')
  // Starts at the second digit on purpose: the 7 must land there and leave the other places empty,
  // as in _7__.
  await remote.press('right', 'select')
  await expect(page.getByTestId('keyboard_view_container')).toBeVisible()
  await picture('profile-code')
  await page.keyboard.type('7')
  await remote.press('back')
  await expect(page.getByTestId('add_parental_code_group')).toHaveText('_7__')
  // Two presses to the left lead back to the first place, so 2468 fills all four and replaces the
  // 7 with a 4.
  await remote.press('left', 'left', 'select')
  await page.keyboard.type('2468')
  await remote.press('back')
  await expect(page.getByTestId('add_parental_code_group')).toHaveText('2468')
  await pressUntilFocus(remote, 'up', 'profile')
  await typeInto(page, remote, 'profile', 'Cleo', { isAdded: true })
  await pressUntilFocus(remote, 'down', 'submit-button')
  await remote.press('select')
  await expect(names(page)).toHaveText(['Anna', 'Ben', 'Kids', 'Cleo', 'Add profile'])

  // Opens the picker again, to check that the new profile is still in the list and wasn't shown
  // only after saving.
  await openProfilePicker(page)
  await expect(names(page)).toHaveText(['Anna', 'Ben', 'Kids', 'Cleo', 'Add profile'])
})

test('a profile can be changed, locked and deleted', async ({ page, remote, picture }) => {
  const title = page.getByTestId('edit_profile_text_label')
  // Expects the focus on the first profile, so the caller has to bring it there. After Back it is
  // on the edit button below, which is why Up is pressed before the second call.
  const edit = async () => {
    await remote.expectFocus('profile-0')
    await remote.press('down')
    await remote.expectFocus('profile-edit-0')
    await remote.press('select')
    await expect(title).toBeVisible()
  }
  await openProfilePicker(page)
  await edit()
  await pressUntilFocus(remote, 'down', 'language-en')
  await remote.press('right', 'select')
  // Choosing a language translates the form at once, before anything is saved. Back drops the
  // choice, so the header of the picker has to be in English again.
  await expect(title).toHaveText('Profil bearbeiten')
  await picture('profile-edit-german')
  await remote.press('back')
  await remote.expectFocus('profile-edit-0')
  await expect(page.getByTestId('profiles_horizontal_header_label')).toHaveText('Who is watching?')
  await remote.press('up')

  await edit()
  const lock = page.getByTestId('edit_lock_account_switch_pressable_element')
  await pressUntilFocus(remote, 'down', 'age-rating-4')
  await remote.press('down')
  await expect(lock).toHaveAttribute('data-focused')
  await remote.press('select')
  await enterCode(remote, '1111')
  await expect(page.getByTestId('parental_wrong_text_label')).toBeVisible()
  // A wrong code must leave the switch as it was.
  await expect(lock).toHaveAttribute('aria-checked', 'false')
  // Back closes the question for the code, and OK on the switch asks for it again.
  await remote.press('back', 'select')
  await enterCode(remote, '6092')
  await expect(lock).toHaveAttribute('aria-checked', 'true')
  await pressUntilFocus(remote, 'down', 'submit-button')
  await remote.press('select')
  await remote.expectFocus('profile-0')
  await remote.press('select')
  // The saved lock takes effect: choosing the profile now asks for the code instead of opening it.
  await remote.expectFocus('pin-1')
  await remote.press('back')

  // Editing a locked profile also needs its code.
  await remote.expectFocus('profile-0')
  // The helper can't be used here, because it expects the form directly, and the code comes first
  // now.
  await remote.press('down', 'select')
  await enterCode(remote, '6092')
  await pressUntilFocus(remote, 'down', 'delete-profile-btn')
  await remote.press('select')
  await expect(page.getByText('Delete this profile?')).toBeVisible()
  await picture('profile-delete')
  // The focus doesn't start on the button that deletes, so a second OK by mistake wouldn't remove
  // the profile.
  await remote.press('right', 'select')
  await expect(names(page)).toHaveText(['Ben', 'Kids', 'Add profile'])
  await openProfilePicker(page)
  await expect(names(page)).toHaveText(['Ben', 'Kids', 'Add profile'])
})

test('if an adult has chosen a code, creating another profile needs that code', async ({
  page,
  remote,
  picture,
  expectedErrors,
}) => {
  // The new profile has no document yet, so the request for it fails.
  expectedErrors.push(/status of 404/)
  // Gives only the first profile a code and keeps the others as they are. It has to happen before
  // the picker loads the profiles.
  await changeProfiles(page, ([anna, ...others]) => [{ ...anna, code: '1234' }, ...others])
  await openProfilePicker(page)
  await remote.press('right', 'right', 'right', 'select')
  await pressUntilFocus(remote, 'down', 'profile')
  await typeInto(page, remote, 'profile', 'Cleo', { isAdded: true })
  await pressUntilFocus(remote, 'down', 'submit-button')
  await remote.press('select')
  // The profiles with this code have an age rating that is too low for the code to count.
  await enterCode(remote, '6092')
  await expect(page.getByTestId('parental_wrong_text_label')).toBeVisible()
  await picture('profile-add-code')
  await remote.press('back')
  await remote.expectFocus('submit-button')
  // The form keeps its contents after the cancelled code, so the name needn't be typed again.
  await remote.press('select')
  await enterCode(remote, '1234')
  await expect(names(page)).toHaveText(['Anna', 'Ben', 'Kids', 'Cleo', 'Add profile'])
})

test('a second OK on "Confirm" chooses no profile', async ({ page, remote, host }) => {
  // Ten minutes is longer than the test can take, so only another key press, and not the passing
  // of time, can make OK count again.
  await host.preset('guard', { ms: 600_000 })
  await openProfilePicker(page)
  await remote.expectFocus('profile-0')
  await remote.press('down', 'select')
  await pressUntilFocus(remote, 'down', 'submit-button')
  await remote.press('select')
  await remote.expectFocus('profile-0')
  // If the first of these keys had chosen a profile, the second couldn't move the focus to the
  // next one in the picker.
  await remote.press('select', 'right')
  await remote.expectFocus('profile-1')
  // After another key press, OK counts again.
  await remote.press('left', 'select')
  await expectRoute(page, 'Home')
})

test.describe('two devices', () => {
  test.use(browser)

  test("can change two profiles at once without overwriting each other's changes", async ({ page, context }) => {
    const pages = [page, await context.newPage()]
    // Fills in the form but doesn't save it. The second profile is locked, so its code has to be
    // entered before the form opens.
    const rename = async (form: Page, index: number, name: string) => {
      await openProfilePicker(form, { build: '/web/' })
      await form
        .getByRole('button', { name: /^Edit profile/ })
        .nth(index)
        .click()
      if (index === 1) {
        await form.getByTestId('parental_pin_input').fill('6092')
        await form.getByRole('button', { name: 'Confirm' }).click()
      }
      await form.getByTestId('profile_name_input').fill(name)
    }
    // Both forms are open and filled in before either is saved, so each one starts from the old
    // profiles. If a save wrote back the whole list, it would undo the other name.
    await Promise.all([rename(pages[0]!, 0, 'Annabel'), rename(pages[1]!, 1, 'Benno')])
    await Promise.all(pages.map(form => form.getByRole('button', { name: 'Confirm' }).click()))
    for (const form of pages) await expect(names(form).first()).toBeVisible()
    // One of the changes may arrive later, so the picker is opened anew until both names are
    // there. The short timeout keeps each round from waiting long on an outdated list.
    await expect(async () => {
      await openProfilePicker(page, { build: '/web/' })
      await expect(names(page)).toHaveText(['Annabel', 'Benno', 'Kids', 'Add profile'], { timeout: 1000 })
    }).toPass()
  })
})

for (const [name, device, build] of [
  ['phone', phone, '/phone/'],
  ['tablet', tablet, '/phone/'],
  ['browser', browser, '/web/'],
] as [string, object, Build][]) {
  test.describe(name, () => {
    test.use(device)

    test('name, picture and code can be changed by touch or with a mouse', async ({ page, picture }) => {
      await openProfilePicker(page, { build })
      // On the phone, an edit mode has to be switched on before a profile is tapped. The other
      // devices have an edit button for each profile.
      if (name === 'phone') {
        await page.getByRole('button', { name: 'Edit' }).click()
        await profileAt(page, 0).click()
      } else await page.getByRole('button', { name: 'Edit profile Anna' }).click()
      await expect(avatar(page, 'edit')).toBeVisible()
      await picture(`profile-edit-${name}`)
      await avatar(page, 'edit').click()
      await expect(page.getByTestId('profiles_avatar_5_pressable_element')).toBeVisible()
      await picture(`profile-avatars-${name}`)
      await page.getByTestId('profiles_avatar_4_pressable_element').click()
      await expect(page.getByTestId('edit_profile_image_element')).toHaveAttribute('src', /avatar-snow/)
      await page.getByTestId('profile_name_input').fill('Annika')
      // Only three of these characters are digits, so the form has to refuse the code as
      // incomplete and stay open.
      await page.getByTestId('edit_parental_code_input').fill('12a3')
      await page.getByTestId('edit_parental_code_group').scrollIntoViewIfNeeded()
      await picture(`profile-edit-${name}-code`)
      await page.getByRole('button', { name: 'Confirm' }).click()
      await expect(toast(page, 'The PIN is not complete.')).toBeVisible()
      await page.getByTestId('edit_parental_code_input').fill('1234')
      await page.getByRole('button', { name: 'Confirm' }).click()
      await expect(names(page).first()).toHaveText('Annika')
      await expectRoute(page, 'Profiles')

      // The new code is hidden until the viewer has entered it.
      await page.getByRole('button', { name: name === 'phone' ? 'Edit' : 'Edit profile Annika' }).click()
      if (name === 'phone') await profileAt(page, 0).click()
      const code = page.getByTestId('edit_parental_code_group')
      await expect(code).toHaveText('••••')
      // A click on the hidden code asks for it, and the code saved just before is the one that
      // counts.
      await code.click()
      await picture(`profile-edit-${name}-hidden`)
      await page.getByTestId('parental_pin_input').fill('1234')
      // The form behind the dialog has a "Confirm" button as well, so the search is limited to the
      // dialog.
      await page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click()
      await expect(code).toHaveText('1234')
    })
  })
}

test.describe('in a browser', () => {
  test.use(browser)

  test("Tab stays in a dialog, and doesn't reach the fields behind it", async ({ page }) => {
    await openProfilePicker(page, { build: '/web/' })
    await page.getByRole('button', { name: 'Edit profile Anna' }).click()
    await page.getByRole('button', { name: 'Delete profile' }).click()
    const buttons = page.getByRole('dialog').getByRole('button')
    await expect(buttons.first()).toBeFocused()
    // The dialog has two buttons and starts on the first, so Tab goes to the second, wraps round
    // to the first, and reaches the second again.
    for (const next of [1, 0, 1]) {
      await page.keyboard.press('Tab')
      await expect(buttons.nth(next)).toBeFocused()
    }
    // The browser can focus a field behind the dialog when the viewer returns from the address bar.
    await page.getByTestId('profile_name_input').focus()
    // The focus has to come back to the button that had it last, not to the first one.
    await expect(buttons.nth(1)).toBeFocused()
  })
})
