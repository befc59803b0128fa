// What a key costs in a long album.
import { expect, test } from '../e2e/steps/fixtures'
import { cpuTimePerKey } from './cpuTime'
import { printRow, quantile } from './figures'

const SONGS = 500
const PAUSE_MS = 300
const WALK = [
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
  await page.route(/\/albums\/details\/al1_details\.json/, async route => {
    const album = await (await route.fetch()).json()
    const songs = Array.from({ length: SONGS }, (_, at) => ({ ...album.songs[0], _id: `song${at}`, number: at + 1 }))
    await route.fulfill({ json: { ...album, songs } })
  })
  const walk = async () => {
    await page.waitForTimeout(2000)
    const work = await cpuTimePerKey(browser, page, async () => {
      for (const step of WALK) {
        await page.keyboard.press(`Arrow${step}`)
        await page.waitForTimeout(PAUSE_MS)
      }
    })
    return quantile(work, 0.5)
  }
  await signedIn('Audiobooks')
  await page.evaluate("hostSwitches.navigation.push('Album', { contentId: 'al1' })")
  await expect(page.getByTestId('audiolist_row_play_song0_pressable_element')).toHaveAttribute('data-focused', '', {
    timeout: 30_000,
  })
  const ours = await walk()
  await page.goto('/bench/plain')
  const plain = await walk()
  const reached = `${(ours / plain).toFixed(2)} times: ${ours.toFixed(1)} ms of the processor`
  printRow(`Key to frame, an album of ${SONGS} songs`, reached, '')
})
