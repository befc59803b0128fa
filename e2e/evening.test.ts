// One evening in front of the television, from the first start to the next day, with four arrows, OK and back.
import type { Page } from '@playwright/test'
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { enterCode } from './steps/lockCode'
import { expectPlaying, leavePlayer, positionOf } from './steps/playerSteps'
import { expectFocusOn, focused, goToRail, railOf } from './steps/railSteps'
import type { Key, Remote } from './steps/remote'
import { expectRoute } from './steps/route'
import { chooseSetting } from './steps/settingsSteps'

const FILM = 'Where Rivers Go to Sleep'
/**
 * The keys in their order on the screen, ten to a row, so that an index gives both row and column.
 * Words for `spell` can only use these characters.
 */
const KEYBOARD = '1234567890abcdefghijklmnopqrst'

/**
 * A negative count gives an empty list, as `Array` would throw on it. Callers can thus pass a
 * signed distance for one direction and its negation for the other.
 */
const times = (key: Key, count: number) => Array<Key>(Math.max(count, 0)).fill(key)

/** Opens the on-screen keyboard for the focused field, and walks from letter to letter. */
async function spell(remote: Remote, field: string, word: string) {
  await remote.expectFocus(field)
  await remote.press('select')
  await remote.expectFocus('keyboard-square-item-0')
  let at = 0
  for (const letter of word) {
    const to = KEYBOARD.indexOf(letter)
    // In "demo", the letter d has index 13, which is 3 across and 1 down from the first key. From
    // e at 14 to m at 22 it is -2 across and 1 down, so left is pressed twice.
    const [across, down] = [(to % 10) - (at % 10), Math.floor(to / 10) - Math.floor(at / 10)]
    // There are no steps up, so a word must not return to a higher row. The letters of "demo" are
    // in rows 1, 1, 2 and 2.
    await remote.press(...times('right', across), ...times('left', -across), ...times('down', down), 'select')
    at = to
  }
  await remote.press('back')
  await remote.expectFocus(field)
  await remote.press('down')
}

async function chooseProfile(page: Page, remote: Remote, index: number) {
  await remote.expectFocus('profile-0')
  await remote.press(...times('right', index), 'select')
  await expectHomeLoaded(page)
}

/** From any rail of Home up to the hero, and from there to a title. */
async function open(page: Page, remote: Remote, rail: string, title: string) {
  const isAtHero = async () => (await remote.focused())?.startsWith('btn-main')
  await expectRoute(page, 'Home')
  // Each round first looks where the focus is and presses up only if the hero doesn't have it yet.
  // The short interval keeps a long way up from taking long.
  await expect.poll(async () => (await isAtHero()) || remote.press('up'), { intervals: [20] }).toBe(true)
  await goToRail(page, remote, rail, title)
  await remote.press('select')
}

/** A film waits for OK at its new place, and an episode goes on by itself. */
async function seekOn(page: Page, remote: Remote, steps: number, ...then: Key[]) {
  await remote.expectFocus('player-picture')
  await remote.press('select')
  await remote.expectFocus('playpause')
  await remote.press('up', ...times('right', steps), ...then)
  // Each step counts for at least 10, so 12 steps have to lead beyond 120 and 2 steps beyond 20.
  await expect.poll(() => positionOf(page)).toBeGreaterThan(steps * 10)
  await expectPlaying(page)
}

test('an evening', async ({ page, context, remote, expectedErrors, picture }) => {
  // The steps share one page and the viewer's progress, and each begins where the one before it
  // ended. They can't be reordered, and together they need more than the usual time.
  test.setTimeout(240_000)

  await test.step('the first start', async () => {
    await page.goto('/')
    await expect(focused(page)).toHaveText('English')
    await remote.press('select')
    await spell(remote, 'userid', 'demo')
    await spell(remote, 'pass', 'demo')
    await remote.press('select')
    await chooseProfile(page, remote, 0)
    await picture('evening-home')
  })

  await test.step('a film is left in the middle, and waits on Home', async () => {
    await open(page, remote, 'Top picks', FILM)
    await expectFocusOn(page, 'Play movie')
    await remote.press('select')
    await expectPlaying(page)
    await seekOn(page, remote, 12, 'select')
    await leavePlayer(page, remote)
    await expectFocusOn(page, 'Continue')
    await remote.press('back')
    await expectFocusOn(page, FILM)
    await remote.press('up', 'up')
    // The film is also in "Top picks", so its name alone wouldn't show that the focus has reached
    // the other rail.
    await expect(railOf(page, 'Continue watching').locator('[data-focused]')).toBeAttached()
    await expectFocusOn(page, FILM)
    await picture('evening-continue')
  })

  await test.step('the next episode starts by itself', async () => {
    await open(page, remote, 'New series', 'Fifty Seconds to Midnight Street')
    await expectFocusOn(page, 'Play Season 1 Episode 1')
    await remote.press('select')
    await expectPlaying(page)
    await seekOn(page, remote, 2)
    // The offer has to be seen first. Otherwise the next line would pass before it had even
    // appeared.
    await expect(page.getByTestId('player_next_episode')).toBeVisible({ timeout: 20_000 })
    await expect(page.getByTestId('player_next_episode')).toHaveCount(0, { timeout: 30_000 })
    await expectPlaying(page)
    await remote.press('select')
    await expect(page.getByTestId('player_title_info')).toContainText('S1 E2')
    await leavePlayer(page, remote)
    await expectFocusOn(page, /Season 1 Episode 2/)
    await remote.press('back')
  })

  await test.step('through the channels', async () => {
    await open(page, remote, 'Live now', 'Linden')
    await expectPlaying(page)
    await remote.press('right', 'right')
    await expect(page.getByTestId('player_zapper')).toContainText('3. Hearth')
    await expect(page.getByTestId('player_zapper')).toHaveCount(0)
    await expectPlaying(page)
    await leavePlayer(page, remote)
  })

  await test.step('a locked film and an unpaid one', async () => {
    await open(page, remote, 'Press play tonight', 'A Piano Under the Floor')
    await enterCode(remote, '6092')
    await expectPlaying(page)
    await leavePlayer(page, remote)
    await expectFocusOn(page, 'A Piano Under the Floor')
    await remote.press('right', 'select')
    await remote.expectFocus('payperview-rent')
    await remote.press('select')
    await expectRoute(page, 'Movie_Player')
    await expectPlaying(page)
  })

  await test.step('the network goes and comes back while nothing plays', async () => {
    await leavePlayer(page, remote)
    expectedErrors.push(/ERR_INTERNET_DISCONNECTED/)
    await context.setOffline(true)
    await remote.expectFocus('modal-restart')
    // No key is pressed in the dialog: the profiles have to come by themselves once the network is
    // back.
    await context.setOffline(false)
    await chooseProfile(page, remote, 0)
  })

  await test.step('the children have a profile of their own', async () => {
    await remote.press('down', 'down', 'left', 'up', 'up')
    await remote.expectFocus('menuitem-Account')
    await remote.press('select')
    await chooseSetting(remote, 'menuitem-Switch Profile', 'up')
    await chooseProfile(page, remote, 2)
    await expect(railOf(page, 'Continue watching')).toHaveCount(0)
  })

  await test.step('the next day the film goes on, and back leads out step by step', async () => {
    // A reload discards what the page holds in memory, so the position has to come from where it
    // was saved.
    await page.reload()
    await chooseProfile(page, remote, 0)
    await open(page, remote, 'Continue watching', FILM)
    await expectFocusOn(page, 'Continue')
    await remote.press('select')
    await expectPlaying(page)
    // The film was moved 12 steps on the evening before, which is beyond 120. A lower value would
    // mean that it began again.
    expect(await positionOf(page)).toBeGreaterThan(120)
    await leavePlayer(page, remote)
    await expectFocusOn(page, 'Continue')
    await remote.press('back')
    await expectFocusOn(page, FILM)
    await remote.press('back')
    await remote.expectFocus('modal-yes')
  })
})
