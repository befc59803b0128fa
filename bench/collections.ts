// Measures what a key press costs in a long album.
import { expect, test } from '../e2e/steps/fixtures'
import { cpuTimePerKey } from './cpuTime'
import { printRow, quantile } from './figures'

const SONGS = 500
const KEY_DELAY_MS = 300
/**
 * Fourteen keys, so the median is the eighth of the sorted values (index 7).
 */
const KEY_SEQUENCE = [
  'Down',
  'Down',
  'Down',
  'Down',
  'Right',
  'Down',
  'Down',
  'Up',
  'Left',
  'Down',
  'Down',
  'Up',
  'Down',
  'Down',
]

test('key to frame in an album', async ({ page, browser, signedIn }) => {
  // Must be registered before the album is opened, or the page would get the short list.
  await page.route(/\/albums\/details\/al1_details\.json/, async route => {
    const album = await (await route.fetch()).json()
    // Copies the first song 500 times. Each copy needs its own `_id`, and the test below waits for
    // the row of `song0`.
    const songs = Array.from({ length: SONGS }, (_, index) => ({
      ...album.songs[0],
      _id: `song${index}`,
      number: index + 1,
    }))
    await route.fulfill({ json: { ...album, songs } })
  })
  const measureKeys = async () => {
    // Lets loading and rendering settle outside the trace, so that their work isn't charged to the
    // first key.
    await page.waitForTimeout(2000)
    const work = await cpuTimePerKey(browser, page, async () => {
      for (const step of KEY_SEQUENCE) {
        await page.keyboard.press(`Arrow${step}`)
        await page.waitForTimeout(KEY_DELAY_MS)
      }
    })
    return quantile(work, 0.5)
  }
  await signedIn('Audiobooks')
  await page.evaluate("hostSwitches.navigation.push('Album', { contentId: 'al1' })")
  // The keys move from wherever the focus is, so the first row must have it before measuring
  // starts.
  await expect(page.getByTestId('audiolist_row_play_song0_pressable_element')).toHaveAttribute('data-focused', '', {
    timeout: 30_000,
  })
  const applicationMs = await measureKeys()
  // Leaves the application for good, which is why its own measurement comes first.
  await page.goto('/bench/plain')
  const plainMs = await measureKeys()
  const reached = `${(applicationMs / plainMs).toFixed(2)} times: ${applicationMs.toFixed(1)} ms of processor time`
  printRow(`Key to frame, an album of ${SONGS} songs`, reached, '')
})
