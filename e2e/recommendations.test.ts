/*
 * Checks the order of the home page's rails, the rail that playing a film fills, and titles
 * launched from a television's home screen. The tests enter through the profile picker or the
 * signedIn fixture, move with the remote's keys and judge the result by the route and the rails.
 * Calls to host trigger what no key can, such as a launch from outside the app.
 */
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { leavePlayer, playbackPosition, setDirectPlayHome } from './steps/playerSteps'
import { openProfilePicker } from './steps/profilePicker'
import { goDownToRail, railOf } from './steps/railSteps'
import { expectRoute } from './steps/route'

test('the rails are sorted by preferences if the viewer agrees, and the question appears only once', async ({
  page,
  remote,
  picture,
}) => {
  const question = page.getByText('Sort by what I like')
  await openProfilePicker(page, { username: 'undecided' })
  await remote.press('select')
  await expect(question).toBeVisible()
  await picture('rail-order-question')
  await remote.press('right', 'select')
  await expectRoute(page, 'Home')
  await expectHomeLoaded(page)
  // Without preferences, the channels would be the second rail.
  await goDownToRail(page, remote, 'Continue watching')
  // A single step down must land in the rail of top picks, so this also proves that the rail
  // directly follows "Continue watching".
  await remote.press('down')
  await expect(railOf(page, 'Top picks').locator('[data-focused]')).toBeVisible()
  await picture('rail-order-home')

  // The same user enters a second time, which shows whether the earlier answer was kept.
  await openProfilePicker(page, { username: 'undecided' })
  await remote.press('select')
  await expectRoute(page, 'Home')
  // An absent question passes at once, so this is checked after the home page has been reached.
  await expect(question).toHaveCount(0)
})

test('playing a film fills the rail "You may like"', async ({ page, remote, signedIn, host, picture }) => {
  await setDirectPlayHome(page, 'Movies', ['m22'], ({ screens }) => {
    const [home, films] = ['Home', 'Movies'].map(type => screens!.find(screen => screen.type === type)!)
    const rail = home!.content!.find(entry => entry.rectangle_rails?.content?.type === 'Recommended')!
    // The recommended rail moves from the home page's content to Movies as its sole entry, without
    // a hero above it.
    Object.assign(films!, { hero: [], content: [rail] })
  })
  await signedIn()
  await remote.expectFocus('home-rail-0-0')
  await remote.press('select')
  await expect.poll(() => playbackPosition(page), { timeout: 40_000 }).toBeGreaterThan(1)
  await leavePlayer(page, remote)
  await host.call('navigation', 'startAt', 'Movies')
  await expect(railOf(page, 'You may like')).toContainText('Copper Rain')
  await picture('recommended')
})

test("a title on the television's home screen opens once a profile is chosen", async ({ page, remote, host }) => {
  // Set before the picker opens, so the launch is already waiting when a profile is chosen.
  await host.preset('homeScreen', { launching: '{"movieId":"m1"}' })
  await openProfilePicker(page)
  await expectRoute(page, 'Profiles')
  await remote.press('select')
  await expectRoute(page, 'Movie')
  await expect(page.locator('[data-route="Profiles"]')).toHaveCount(0)
  await expect
    .poll(async () => ((await host.call('homeScreen', 'kept')) as { tiles: { title: string }[] }).tiles.length)
    .toBeGreaterThan(5)

  await host.call('homeScreen', 'launch', '{"serieId":"s3"}')
  await expectRoute(page, 'Seasons')
  // Back leads from the launched series to Home, not to the film that was open before it.
  await remote.press('back')
  await expectRoute(page, 'Home')
  await host.call('homeScreen', 'launch', '{"movieId":"m1"}')
  await expectRoute(page, 'Movie')
  await host.call('homeScreen', 'launch', '{"channelId":"gone"}')
  await expectRoute(page, 'Home')
})
