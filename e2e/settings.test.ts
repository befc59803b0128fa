import type { Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { browser, phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { enterCode } from './steps/parentalCode'
import { changeProfiles, openProfilePicker } from './steps/profilePicker'
import type { Remote } from './steps/remote'
import { expectRoute } from './steps/route'
import { chooseSetting } from './steps/settingsSteps'
import { fillInForm, pageOfRoute, profileAt } from './steps/signInSteps'

/** The image of the current profile, in the menu. */
const profileImage = (page: Page) => page.locator('[data-focus-key="menuitem-Account"] img')

/** Opens the settings from Home, through the menu. */
async function openSettings(page: Page, remote: Remote) {
  await expectRoute(page, 'Home')
  // On a television, Home takes the focus once it has loaded, even from the menu.
  await remote.expectFocus('btn-main')
  await expect(async () => {
    await remote.press('left')
    expect(await remote.focused()).toMatch(/^menuitem-/)
  }).toPass()
  await remote.press('up', 'up')
  await remote.expectFocus('menuitem-Account')
  await remote.press('select')
  await expectRoute(page, 'Settings')
  await remote.expectFocus('menuitem-About')
}

test('another profile can be chosen in the settings', async ({ page, remote, signedIn, picture }) => {
  await signedIn()
  await openSettings(page, remote)
  await expect(profileImage(page)).toHaveAttribute('src', /dusk/)
  await picture('settings')
  // Another device renames the profiles after the sign-in.
  await changeProfiles(page, profiles => profiles.map(profile => ({ ...profile, name: `New ${profile.name}` })))
  await chooseSetting(remote, 'menuitem-Switch Profile', 'up')
  await remote.expectFocus('profile-0')
  await expect(profileAt(page, 0)).toHaveAccessibleName('Choose profile New Anna')
  await remote.press('right', 'right', 'select')
  await openSettings(page, remote)
  await expect(profileImage(page)).toHaveAttribute('src', /kids/)
})

test('without the About page, the settings open on their first page', async ({ page, remote, signedIn }) => {
  await changeDescriptor(page, ({ settings }) => {
    settings!.show_info_about = false
  })
  await signedIn('Settings')
  await remote.expectFocus('menuitem-Manual')
  await expect(page.getByRole('button', { name: /^Help/ })).toHaveAttribute('aria-current', 'true')
  await expect(page.locator('[data-focus-key="menuitem-About"]')).toHaveCount(0)
})

// After a refresh, the profile picker appears while a profile is still selected.
for (const { current, moves, code, opens } of [
  { current: 'an adult', moves: [], code: '1111', opens: true },
  { current: 'a child', moves: ['right', 'right'], code: '3333', opens: false },
] as const) {
  test(`a refresh reloads the catalogue, and the code of ${current} ${opens ? 'opens' : "doesn't open"} another profile`, async ({
    page,
    remote,
  }) => {
    await changeProfiles(page, profiles =>
      profiles.map((profile, index) => ({ ...profile, code: `${index + 1}`.repeat(4) })),
    )
    await openProfilePicker(page)
    await remote.press(...moves, 'select')
    await openSettings(page, remote)
    const reloaded = page.waitForRequest(/movies/)
    await chooseSetting(remote, 'menuitem-Refresh', 'down')
    await reloaded
    await remote.expectFocus('profile-0')
    await remote.press('right', 'select')
    await enterCode(remote, code)
    if (opens) await expectRoute(page, 'Home')
    else await expect(page.getByTestId('parental_wrong_text_label')).toBeVisible()
  })
}

test('signing out removes the device from the account, and leaves nothing for the next account', async ({
  page,
  remote,
  expectedErrors,
}) => {
  // The next account has no documents yet, so the requests for them fail.
  expectedErrors.push(/status of 404/)
  type Written = { profiles: { id: string }[]; devices: { uuid: string }[]; payperview?: { movies?: unknown[] } }
  const written: Record<string, Written> = {}
  page.on('request', request => {
    const user = /users\/(.*)\/profiles_v2/.exec(decodeURIComponent(request.url()))?.[1]?.replaceAll('/', '')
    if (user && request.method() === 'PUT') written[user] = request.postDataJSON()
  })
  await openProfilePicker(page)
  await remote.press('select')
  await openSettings(page, remote)
  await expect.poll(() => written.demo?.devices).toHaveLength(1)

  await chooseSetting(remote, 'menuitem-Logout', 'down')
  await remote.press('select')
  await expectRoute(page, 'Login')
  await expect.poll(() => written.demo?.devices).toEqual([])
  expect(written.demo?.profiles).toHaveLength(3)
  expect(written.demo?.payperview?.movies).toHaveLength(2)

  // Without a reload, so that data that is left in memory would show.
  await fillInForm(page, remote, 'fresh', 'demo')
  await expect(page.getByTestId('profiles_view_container')).toHaveCount(3)
  await expect(page.getByText('Ben')).toHaveCount(0)
  // The application retries for a while before it takes the account for new, and creates its documents.
  await expect.poll(() => written.fresh?.profiles, { timeout: 40_000 }).toHaveLength(2)
  expect(written.fresh?.profiles.filter(({ id }) => written.demo?.profiles.some(old => old.id === id))).toEqual([])
  expect(written.fresh?.payperview?.movies ?? []).toEqual([])
  await remote.press('select')
  await expectRoute(page, 'Home')
})

test.describe('phone', () => {
  test.use(phone)

  test("a tap on the name below the profile's image leads to the choice of a profile", async ({
    page,
    signedIn,
    picture,
  }) => {
    await signedIn('Settings', '/phone/')
    await expect(page.getByTestId('animatedmenubutton_name_text_label')).toContainText(['Help', 'Sign out', 'Refresh'])
    await picture('settings-phone')
    await page.getByTestId('settings_index_set_profile_text_label').tap()
    await expect(profileAt(page, 0)).toBeVisible()
  })
})

test.describe('browser', () => {
  test.use(browser)

  test('after signing out, neither a reload nor another tab is signed in', async ({ page, remote, picture }) => {
    await openProfilePicker(page, { build: '/web/' })
    await profileAt(page, 0).click()
    await page.locator('[data-focus-key="menuitem-Account"]').click()
    await expect(page.getByTestId('about_view_container_title')).toHaveText('Your app')
    await picture('settings-browser')
    const otherTab = await page.context().newPage()
    await otherTab.goto('/web/')
    await expect(profileAt(otherTab, 0)).toBeVisible({ timeout: 30_000 })
    await page.getByRole('button', { name: 'Sign out' }).click()
    await expectRoute(page, 'Login')
    for (const field of ['username', 'password']) await expect(page.getByTestId(`login_${field}_input`)).toHaveValue('')
    await remote.expectFocus('userid')
    await expect(pageOfRoute(otherTab, 'Language')).toBeAttached({ timeout: 30_000 })
    await page.reload()
    await expectRoute(page, 'Language')
  })
})
