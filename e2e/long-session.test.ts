/*
 * Plays one viewer's evening and the following day as a single test, so its steps share one page,
 * one sign-in and one watch history. Each step starts from the screen and focus that the step
 * before left behind, so the steps can't be reordered or run alone. The helpers send remote keys
 * and wait for a certain focus, title or route in between, because a key sent too early would act
 * on the wrong element. The seek in the second step supplies the position that the last step
 * checks.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { enterCode } from './steps/parentalCode'
import { expectPlaying, leavePlayer, playbackPosition } from './steps/playerSteps'
import { expectFocusOn, focused, goToRail, railOf } from './steps/railSteps'
import type { Key, Remote } from './steps/remote'
import { expectRoute } from './steps/route'
import { chooseSetting } from './steps/settingsSteps'

const FILM = 'Where Rivers Go to Sleep'
/**
 * The keys in reading order, ten to a row: index 13, the letter d, is column 3 of row 1, both
 * counted from 0. Words may use only these characters, as indexOf returns -1 for others.
 */
const KEYBOARD = '1234567890abcdefghijklmnopqrst'

/**
 * A negative count gives an empty list, where Array would throw a RangeError. Opposite directions
 * can therefore stand side by side in one call, and at most one of them adds presses.
 */
const times = (key: Key, count: number) => Array<Key>(Math.max(count, 0)).fill(key)

/** Enters text into the focused field with the on-screen keyboard, letter by letter. */
async function enterText(remote: Remote, field: string, word: string) {
  await remote.expectFocus(field)
  await remote.press('select')
  await remote.expectFocus('keyboard-square-item-0')
  let current = 0
  for (const letter of word) {
    const target = KEYBOARD.indexOf(letter)
    // For "demo" the moves are 3 right and 1 down to d, 1 right to e, 2 left and 1 down to m, 2
    // right to o. No upward move exists, so a letter must not lie on a higher row than the one
    // before it.
    const [across, down] = [(target % 10) - (current % 10), Math.floor(target / 10) - Math.floor(current / 10)]
    await remote.press(...times('right', across), ...times('left', -across), ...times('down', down), 'select')
    current = target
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

/** Moves the focus up to Home's hero, then down to a title, and opens it. */
async function open(page: Page, remote: Remote, rail: string, title: string) {
  const isAtHero = async () => (await remote.focused())?.startsWith('btn-main')
  await expectRoute(page, 'Home')
  // The number of presses depends on where the focus was, so each round looks first and presses up
  // once only if the hero isn't reached yet.
  await expect.poll(async () => (await isAtHero()) || remote.press('up'), { intervals: [20] }).toBe(true)
  await goToRail(page, remote, rail, title)
  await remote.press('select')
}

/** Seeks forward by 10 seconds per step. `then` resumes a film that stays paused after the seek. */
async function seekForward(page: Page, remote: Remote, steps: number, ...then: Key[]) {
  await remote.expectFocus('player-picture')
  await remote.press('select')
  await remote.expectFocus('playpause')
  await remote.press('up', ...times('right', steps), ...then)
  // The film was already playing before the seek, so the position must exceed the sum of the
  // steps: 12 steps have to give more than 120 seconds.
  await expect.poll(() => playbackPosition(page)).toBeGreaterThan(steps * 10)
  await expectPlaying(page)
}

test('a long session on a television', async ({ page, context, remote, expectedErrors, picture }) => {
  test.setTimeout(240_000)

  await test.step('the first start', async () => {
    await page.goto('/')
    await expect(focused(page)).toHaveText('English')
    await remote.press('select')
    await enterText(remote, 'userid', 'demo')
    await enterText(remote, 'pass', 'demo')
    await remote.press('select')
    await chooseProfile(page, remote, 0)
    await picture('evening-home')
  })

  await test.step('a film that is left in the middle appears in "Continue watching"', async () => {
    await open(page, remote, 'Top picks', FILM)
    await expectFocusOn(page, 'Play movie')
    await remote.press('select')
    await expectPlaying(page)
    await seekForward(page, remote, 12, 'select')
    await leavePlayer(page, remote)
    await expectFocusOn(page, 'Continue')
    await remote.press('back')
    await expectFocusOn(page, FILM)
    await remote.press('up', 'up')
    // The same title is also in "Top picks", so the check of the title alone would pass even if
    // the focus had never left that rail.
    await expect(railOf(page, 'Continue watching').locator('[data-focused]')).toBeAttached()
    await expectFocusOn(page, FILM)
    await picture('evening-continue')
  })

  await test.step('the next episode starts automatically', async () => {
    await open(page, remote, 'New series', 'Fifty Seconds to Midnight Street')
    await expectFocusOn(page, 'Play Season 1 Episode 1')
    await remote.press('select')
    await expectPlaying(page)
    await seekForward(page, remote, 2)
    await expect(page.getByTestId('player_next_episode')).toBeVisible({ timeout: 20_000 })
    await expect(page.getByTestId('player_next_episode')).toHaveCount(0, { timeout: 30_000 })
    await expectPlaying(page)
    // Playback alone doesn't tell which episode runs. This key press brings up the title info,
    // which does.
    await remote.press('select')
    await expect(page.getByTestId('player_title_info')).toContainText('S1 E2')
    await leavePlayer(page, remote)
    await expectFocusOn(page, /Season 1 Episode 2/)
    await remote.press('back')
  })

  await test.step('changing the channel', async () => {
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

  await test.step('the network is lost and returns while nothing plays', async () => {
    await leavePlayer(page, remote)
    expectedErrors.push(/ERR_INTERNET_DISCONNECTED/)
    await context.setOffline(true)
    await remote.expectFocus('modal-restart')
    // No key is pressed on the dialog: the profile choice has to appear by itself once the
    // connection is back.
    await context.setOffline(false)
    await chooseProfile(page, remote, 0)
  })

  await test.step('the kids profile has its own list of started titles', async () => {
    await remote.press('down', 'down', 'left', 'up', 'up')
    await remote.expectFocus('menuitem-Account')
    await remote.press('select')
    await chooseSetting(remote, 'menuitem-Switch Profile', 'up')
    await chooseProfile(page, remote, 2)
    // chooseProfile has waited for Home to load, so the rail is really absent and not just late.
    await expect(railOf(page, 'Continue watching')).toHaveCount(0)
  })

  await test.step('the next day the film resumes, and Back leads out step by step', async () => {
    await page.reload()
    await chooseProfile(page, remote, 0)
    await open(page, remote, 'Continue watching', FILM)
    await expectFocusOn(page, 'Continue')
    await remote.press('select')
    await expectPlaying(page)
    // Read once, without polling: a film that started from the beginning would be near 0 here,
    // while the earlier seek left it beyond 12 × 10 seconds.
    expect(await playbackPosition(page)).toBeGreaterThan(120)
    await leavePlayer(page, remote)
    await expectFocusOn(page, 'Continue')
    await remote.press('back')
    await expectFocusOn(page, FILM)
    await remote.press('back')
    await remote.expectFocus('modal-yes')
  })
})
