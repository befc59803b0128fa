import type { Page } from '@playwright/test'
import { signedDocumentAddress } from '../demo/accounts/documents'
import { changeDescriptor } from './steps/changeDescriptor'
import { BROWSER_AND_PHONE, phone, rotateDevice, television } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { enterCode, pressOnKeypad, submitCode } from './steps/parentalCode'
import { changeProfiles, openProfilePicker } from './steps/profilePicker'
import { expectRoute } from './steps/route'
import { profileAt } from './steps/signInSteps'
import { storedDocument } from './steps/storedDocument'

const spinner = (page: Page) => page.getByTestId('profiles_view_container_13')
const dialog = (page: Page) => page.getByTestId('parental_view_container_2')
const wrongCodeMessage = (page: Page) => page.getByTestId('parental_wrong_text_label')

const tenProfiles = (page: Page) =>
  changeProfiles(page, profiles => [
    ...profiles,
    ...['Clara', 'David', 'Eleonora Wilhelmina', 'Finn', 'Greta', 'Hugo', 'Ida'].map(name => ({
      ...profiles[0],
      id: name,
      name,
    })),
  ])

const withLayout = (page: Page, align: 'Grid' | 'Vertical') =>
  changeDescriptor(page, ({ authentication }) => Object.assign(authentication!.profiles!, { align }))

test("choosing a profile shows a spinner, and then Home in the profile's language", async ({
  page,
  remote,
  operator,
  picture,
}) => {
  await changeProfiles(page, profiles =>
    profiles.map(profile => (profile.isKidProfile ? { ...profile, language: 'Deutsch' } : profile)),
  )
  await openProfilePicker(page)
  await expect(page.getByTestId('profiles_horizontal_header_label')).toHaveText('Who is watching?')
  await expect(page.getByTestId('profiles_view_container')).toHaveText(['Anna', 'Ben', 'Kids', 'Add profile'])
  await remote.expectFocus('profile-0')
  await picture('picker-horizontal')

  operator.rule({ path: 'profile_k1.json', delay: 700, times: 1 })
  await remote.press('left', 'right', 'right')
  await remote.expectFocus('profile-2')
  await remote.press('select')
  await expect(spinner(page)).toBeVisible()
  await expectRoute(page, 'Home')
  await expect(page.locator('[data-route="Profiles"]')).toHaveCount(0)
  await expect(page.locator('[data-focus-key="menuitem-Series"]')).toHaveAccessibleName('Serien')
})

test('a locked profile opens only with its code', async ({ page, remote, picture }) => {
  await openProfilePicker(page)
  await remote.press('right', 'select')
  await expect(dialog(page)).toContainText('This profile is locked.')
  await remote.expectFocus('pin-1')
  await remote.press('back')
  await remote.expectFocus('profile-1')

  await remote.press('select')
  await enterCode(remote, '1111')
  await expect(wrongCodeMessage(page)).toHaveCSS('color', 'rgb(220, 20, 60)')
  await expect(page.getByTestId('input_text_label')).toHaveText('****')
  await picture('code-dialog')

  await remote.press('right')
  await pressOnKeypad(remote, ['6', '0', '8', 'back', '9', '2'])
  await submitCode(remote)
  await expectRoute(page, 'Home')
  await expect(dialog(page)).toHaveCount(0)
})

test('a profile that another device locked while the television was in standby asks for its code', async ({
  page,
  remote,
  host,
}) => {
  await page.clock.install()
  await openProfilePicker(page)
  await remote.expectFocus('profile-0')
  await changeProfiles(page, ([anna, ...others]) => [{ ...anna, name: 'Annika', locked: true }, ...others])
  await host.call('appState', 'report', 'background')
  await page.clock.setSystemTime(Date.now() + 24 * 3600_000)
  await host.call('appState', 'report', 'active')
  await expect(profileAt(page, 0)).toHaveAccessibleName(/Annika/)
  await remote.press('select')
  await remote.expectFocus('pin-1')
})

for (const [name, device, build] of [['television', television, '/'], ...BROWSER_AND_PHONE] as const) {
  test.describe(name, () => {
    test.use(device)

    test('unreadable lists cause a message, and the deletion of the profile on another device leads back to the picker', async ({
      page,
      host,
      signedIn,
      baseURL,
      picture,
    }) => {
      const documentAddress = (file: string) => signedDocumentAddress(baseURL!, 'demo', file)
      await page.clock.install()
      await page.request.put(documentAddress('profile_a1.json'), { data: '[]' })
      await signedIn('Home', build)
      await expect(page.getByText('We can’t load your lists right now.')).toBeVisible()
      await picture(`lists-unreadable-${name}`)
      expect(await storedDocument(page, 'profile_a1.json')).toEqual([])

      const { profiles, ...account } = await storedDocument(page, 'profiles_v2.json')
      await page.request.put(documentAddress('profiles_v2.json'), { data: { ...account, profiles: profiles.slice(1) } })
      await host.call('appState', 'report', 'background')
      await page.clock.setSystemTime(Date.now() + 3600_000)
      await host.call('appState', 'report', 'active')
      await expect(page.getByText('This profile was deleted on another device.')).toBeVisible()
      await expect(page.getByTestId('profiles_view_container')).toHaveText(['Ben', 'Kids', 'Add profile'])
      await picture(`profile-deleted-${name}`)
    })
  })
}

test('Back cancels the choice of a locked profile while it loads', async ({ page, remote }) => {
  await openProfilePicker(page)
  const { promise: released, resolve: release } = deferred()
  await page.route(/profile_b1\.json/, route => released.then(() => route.continue()))
  await remote.press('right', 'select')
  await enterCode(remote, '6092')
  await expect(spinner(page)).toBeAttached()
  await remote.press('back')
  await remote.expectFocus('profile-1')

  const requestFinished = page.waitForEvent('requestfinished', request => request.url().includes('profile_b1.json'))
  release()
  await requestFinished
  await remote.press('select')
  await remote.expectFocus('pin-1')
  await expectRoute(page, 'Profiles')
})

function deferred() {
  let resolve = () => {}
  const promise = new Promise<void>(done => {
    resolve = done
  })
  return { promise, resolve }
}

test('a new account gets its first profiles', async ({ page, expectedErrors }) => {
  expectedErrors.push(/status of 404/)
  await openProfilePicker(page, { username: 'fresh' })
  await expect(page.getByTestId('profiles_view_container')).toHaveText([/./, 'Kids', 'Add profile'])
})

test('an account with an empty list of profiles gets new ones', async ({ page, remote, baseURL, expectedErrors }) => {
  // The new profiles have no documents yet, so the requests for them fail.
  expectedErrors.push(/status of 404/)
  const data = { profiles: [], devices: [] }
  await page.request.put(signedDocumentAddress(baseURL!, 'demo', 'profiles_v2.json'), { data })
  await openProfilePicker(page)
  await expect(page.getByTestId('profiles_view_container')).toHaveText(['Anna', 'Kids', 'Add profile'])
  await remote.expectFocus('profile-0')
})

test('if the operator has disabled profiles, the first one opens automatically, or by a press after its code was cancelled', async ({
  page,
  remote,
}) => {
  await changeDescriptor(page, ({ settings }) => Object.assign(settings!, { enable_profiles: false }))
  await changeProfiles(page, profiles => profiles.map(profile => ({ ...profile, locked: true })))
  await openProfilePicker(page)
  await remote.expectFocus('pin-1')
  await remote.press('back')
  await expect(page.getByTestId('profiles_view_container')).toHaveText(['Anna'])
  await remote.expectFocus('profile-0')
  await remote.press('select')
  await enterCode(remote, '6092')
  await expectRoute(page, 'Home')
})

test('a horizontal picker scrolls to the last of ten profiles', async ({ page, remote, picture }) => {
  await tenProfiles(page)
  await openProfilePicker(page)
  await remote.press(...Array(9).fill('right'))
  await remote.expectFocus('profile-9')
  await expect(profileAt(page, 9)).toBeInViewport({ ratio: 0.99 })
  await picture('picker-horizontal-ten')
})

test('the layout "Grid" has three columns', async ({ page, remote, picture, expectedErrors }) => {
  // The added profiles have no documents yet, so the requests for them fail.
  expectedErrors.push(/status of 404/)
  await withLayout(page, 'Grid')
  await tenProfiles(page)
  await openProfilePicker(page)
  await remote.expectFocus('profile-focus-group-0')
  await picture('picker-grid')
  await remote.press('right', 'down')
  await remote.expectFocus('profile-focus-group-4')
  await remote.press('left', 'down', 'down')
  await remote.expectFocus('profile-focus-group-9')
  await expect(profileAt(page, 9)).toBeInViewport({ ratio: 0.99 })
  await remote.press('select')
  await expectRoute(page, 'Home')
})

test('the layout "Vertical" has one column', async ({ page, remote, picture }) => {
  await withLayout(page, 'Vertical')
  await openProfilePicker(page)
  await remote.expectFocus('profile-focus-group-0')
  await picture('picker-vertical')
  await remote.press('down', 'right', 'down')
  await remote.expectFocus('profile-focus-group-2')
  await remote.press('select')
  await expectRoute(page, 'Home')
})

for (const [name, device, build] of BROWSER_AND_PHONE) {
  test.describe(name, () => {
    test.use(device)

    test('the code is typed into a field that takes four digits', async ({ page, remote, picture }) => {
      await openProfilePicker(page, { build })
      await picture(`picker-${name}`)
      // A click on the name counts as a click on the image above it.
      await page.getByText('Ben', { exact: true }).click()
      const field = page.getByTestId('parental_pin_input')
      // The field has the focus without a click.
      await remote.expectFocus('parental-input')
      await page.keyboard.type('6a0-913')
      await expect(field).toHaveValue('6091')
      await picture(`code-dialog-${name}`)
      await expect(page.getByRole('button', { name: 'Confirm' })).toBeFocused()
      for (const [key, value] of [
        ['Backspace', '609'],
        ['1', '6091'],
      ] as const) {
        await page.keyboard.press(key)
        await expect(field).toHaveValue(value)
      }
      // Key code 229 means that Enter only completes a word in an input method, and must not submit the code.
      await field.dispatchEvent('keydown', { key: 'Enter', keyCode: 229 })
      await expect(wrongCodeMessage(page)).toHaveCount(0)
      await field.press('Enter')
      await expect(wrongCodeMessage(page)).toBeVisible()
      // On a phone, Enter also removes the focus from the field, which closes the on-screen keyboard.
      await expect(page.locator('input:focus')).toHaveCount(name === 'phone' ? 0 : 1)
      // A complete code that is pasted replaces a wrong or incomplete one.
      await field.focus()
      await page.keyboard.insertText('1111')
      await expect(field).toHaveValue('1111')
      await field.press('Enter')
      await field.pressSequentially('60')
      await expect(field).toHaveValue('60')
      await page.keyboard.insertText('6092')
      await expect(field).toHaveValue('6092')
      await page.getByRole('button', { name: 'Confirm' }).click()
      await expectRoute(page, 'Home')
    })
  })
}

test.describe('phone', () => {
  test.use(phone)

  test('the profile picker turns with a phone that is held sideways, and fills its screen', async ({
    page,
    picture,
  }) => {
    await openProfilePicker(page, { build: '/phone/' })
    const slides = page.getByTestId('profiles_hero')
    const { width } = (await slides.boundingBox())!
    await rotateDevice(page)
    await picture('picker-phone-turned')
    await expect.poll(() => slides.boundingBox()).toMatchObject({ y: 0, height: width })
  })
})
