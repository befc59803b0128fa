import type { Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { expect, test } from './steps/fixtures'
import { setUpcomingReminder } from './steps/guideSteps'
import { expectHomeLoaded } from './steps/homeLoaded'
import { expectPlaying } from './steps/playerSteps'
import { focused } from './steps/railSteps'
import { expectRoute } from './steps/route'
import { profileAt, signInAddress } from './steps/signInSteps'

const dialog = (page: Page) => page.getByTestId('remindercontext_modal_element_modal_view_container')

async function channelOf(page: Page, id: string) {
  const details = await (await page.request.get(`/storage/eu/demo-main/channels/details/${id}_details.json`)).json()
  return { ...details, _contentType: 'Channels' }
}

test('reminders appear one after another, and open their channel', async ({
  page,
  remote,
  signedIn,
  host,
  picture,
}) => {
  await host.preset('guard', { ms: 600_000 })
  const start = Math.floor(Date.now() / 1000) + 60
  const reminder = async (i: string, n: string, channel: string) => ({
    program: { i, n, s: start, e: start + 1800 },
    channel: await channelOf(page, channel),
  })
  const reminders = [await reminder('p1', 'The Evening Tide', 'ch1'), await reminder('p2', 'Late Kick-off', 'ch5')]
  await page.route(/profile_a1\.json/, async route => {
    if (route.request().method() !== 'GET') return route.continue()
    await route.fulfill({ json: { ...(await (await route.fetch()).json()), reminders } })
  })
  await signedIn()
  await expect(dialog(page)).toContainText('The Evening Tide', { timeout: 10_000 })
  await expect(focused(page)).toHaveAttribute('aria-label', /Cancel|Watch now/)
  await picture('reminder-tv')
  // The first OK is ignored, because it may have been meant for the page that the dialog has just covered.
  await remote.press('select', 'right')
  await expect(focused(page)).toHaveAttribute('aria-label', 'Watch now')
  await remote.press('select')
  await expectRoute(page, 'Channel_Player')
  await expectPlaying(page)

  // The dialog over the player gets the keys.
  await expect(dialog(page)).toContainText('Late Kick-off', { timeout: 10_000 })
  await expect(dialog(page).locator('[data-focused]')).toBeVisible()
  await remote.press('back')
  await expect(dialog(page)).toHaveCount(0)
  await expectRoute(page, 'Channel_Player')
})

test('a dialog that was open gets the focus back after the channel of a reminder', async ({
  page,
  remote,
  signedIn,
}) => {
  await setUpcomingReminder(page)
  await signedIn('Series')
  await remote.expectFocus('menu-item-0')
  await remote.press('left', 'select')
  await expect(focused(page)).toHaveAttribute('aria-label', 'Favorites')
  await page.clock.fastForward('29:00')
  await expect(dialog(page).locator('[data-focused]')).toBeVisible()
  await remote.press('right')
  await expect(focused(page)).toHaveAttribute('aria-label', 'Watch now')
  await remote.press('select')
  await remote.expectFocus('player-picture')
  await remote.press('back')
  await expectRoute(page, 'Series')
  await expect(focused(page)).toHaveAttribute('aria-label', 'Favorites')
})

test('OK right after a reminder has closed automatically presses nothing on the page behind it', async ({
  page,
  remote,
  signedIn,
  host,
}) => {
  await host.preset('guard', { ms: 600 })
  await setUpcomingReminder(page)
  await signedIn()
  await expectHomeLoaded(page)
  await page.clock.fastForward('29:00')
  await expect(dialog(page).locator('[data-focused]')).toBeVisible()
  await page.clock.pauseAt(new Date().setHours(13, 40, 0, 0))
  await expect(dialog(page)).toHaveCount(0)
  await remote.expectFocus('btn-main')
  await remote.press('select')
  await page.clock.runFor(500)
  await expectRoute(page, 'Home')
  await remote.press('select')
  await expectRoute(page, 'Movie_Player')
})

test('a reminder gets the focus when the sleep prompt above it closes the player', async ({
  page,
  remote,
  signedIn,
  host,
}) => {
  await changeDescriptor(page, ({ settings }) => Object.assign(settings!, { sleep_mode_setting: 28 }))
  await setUpcomingReminder(page)
  await signedIn()
  await expectHomeLoaded(page)
  await host.call('navigation', 'playTitle', 'Movies', 'm18')
  await expectPlaying(page)
  await page.clock.fastForward('29:00')
  await expect(page.getByTestId('player_sleep_prompt_modal_view_container')).toBeVisible()
  await page.clock.runFor(11_000)
  await expectRoute(page, 'Home')
  await expect(dialog(page).locator('[data-focused]')).toBeVisible()
  await remote.press('back')
  await expect(dialog(page)).toHaveCount(0)
  await expectHomeLoaded(page)
})

// The second channel isn't in the catalogue. The third isn't for children, and profile 2 is the kids profile.
for (const [id, profile, opensChannel] of [
  ['ch1', 0, true],
  ['gone', 0, false],
  ['ch9', 2, false],
] as const) {
  test(`starting the application by a notification of channel ${id} leads profile ${profile} to ${opensChannel ? 'the channel' : 'Home'}`, async ({
    page,
    remote,
    host,
  }) => {
    const channel = JSON.stringify({ ...(await channelOf(page, 'ch1')), _id: id })
    await host.preset('localNotifications', { launching: { notification: { data: { channel } } } })
    await page.goto(signInAddress('demo'))
    await expect(profileAt(page, 0)).toHaveAttribute('data-focused', { timeout: 30_000 })
    for (let step = 0; step < profile; step++) await remote.press('right')
    await remote.press('select')
    if (!opensChannel) return expectRoute(page, 'Home')
    await expectPlaying(page)
    await expect(page.locator('[data-route="Home"], [data-route="Profiles"]')).toHaveCount(0)
  })
}
