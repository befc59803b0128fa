// What a letter costs in a search over 20,000 films and 300 channels, also while its results arrive, and what a key costs
// in a library whose rails are all full.
import type { Page } from '@playwright/test'
import { changeProfile } from '../e2e/steps/changeProfile'
import { expect, test } from '../e2e/steps/fixtures'
import type { Key } from '../e2e/steps/remote'
import { cpuTimePerKey } from './cpuTime'
import { printRow, quantile } from './figures'
import { manyChannels } from './manyChannels'

const FILMS = 20_000
const HITS = 30
const PAUSE_MS = 400
/** So many in each list of the profile. */
const COLLECTED = 20

const times = (count: number, ...keys: Key[]) => Array.from({ length: count }, () => keys).flat()
const idsOf = (prefix: string, count: number) =>
  Array.from({ length: count }, (_, at) => ({ _id: `${prefix}${at + 1}` }))

test('search and library, key to frame', async ({ page, browser, remote, signedIn, operator }) => {
  const work = (keys: Key[], pauseMs = PAUSE_MS) =>
    cpuTimePerKey(browser, page, async () => {
      for (const key of keys) {
        await remote.press(key)
        await page.waitForTimeout(pauseMs)
      }
    })
  await page.goto('/bench/plain')
  await page.waitForTimeout(1000)
  const plain = quantile(await work([...times(10, 'down', 'right'), ...times(4, 'up')]), 0.5)
  const print = (what: string, all: number[]) => {
    const [median, late] = [quantile(all, 0.5), quantile(all, 0.95)]
    const figures = `${median.toFixed(1)} ms of the processor, 95 % below ${late.toFixed(1)} ms`
    printRow(what, `${(median / plain).toFixed(2)} times: ${figures}`, '')
  }

  await addLightFilms(page)
  await manyChannels(page, operator)
  await answerWithFilms(page)
  await fillLists(page)
  await signedIn('Search')
  await remote.expectFocus('keyboard-key-a')
  await page.waitForTimeout(3000)
  // Each letter has its results before the next one.
  print('A letter of the search', await work(times(16, 'select')))
  // Results of the letter before arrive with it.
  print('A letter while results arrive', await work(times(16, 'select'), 270))

  await page.evaluate("hostSwitches.navigation.open('My Library')")
  await expect(page.locator('[data-focus-key^="library-"][data-focused]')).toBeVisible()
  await page.waitForTimeout(3000)
  print('A key in a full library', await work(times(6, 'down', 'right', 'right', 'down')))
})

/** With no more to each than its tile needs: 20,000 whole ones would take minutes to send. */
const addLightFilms = (page: Page) =>
  page.route(/\/movies\/bundles\/mo1_bundle/, async route => {
    const bundle = await (await route.fetch()).json()
    const films = Array.from({ length: FILMS }, (_, at) => ({
      _id: `more${at}`,
      name: `Film ${at}`,
      images: { poster: 'm21-poster.jpg', widescreen: 'm21-widescreen.jpg' },
    }))
    bundle.data[0].categories[0].movies.push(...films)
    await route.fulfill({ json: bundle })
  })

/** Every search finds other films of the catalogue. */
const answerWithFilms = (page: Page) =>
  page.route(/search\/get/, async route => {
    const first = new URL(route.request().url()).searchParams.get('q')!.length * HITS
    const hits = Array.from({ length: HITS }, (_, at) => ({ id: `more${first + at}`, title: `Film ${first + at}` }))
    await route.fulfill({ json: { movie: { hits }, series: { hits: idsOf('s', 6).map(({ _id }) => ({ id: _id })) } } })
  })

const fillLists = (page: Page) => {
  const lists = {
    movies: idsOf('more', COLLECTED),
    series: idsOf('s', 6),
    channels: idsOf('ch10', 9),
    podcasts: idsOf('po', 5),
    cams: idsOf('ca', 3),
    radios: idsOf('ra', 4),
    audiobooks: idsOf('ab', 3),
  }
  const albums = idsOf('al', 8)
  return changeProfile(page, {
    favorites: { ...lists, music: albums },
    watchings: { ...lists, albums },
  })
}
