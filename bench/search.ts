// Measures what a letter costs in a search over many titles, and what a key press costs in a full library.
import type { Page } from '@playwright/test'
import { changeProfile } from '../e2e/steps/changeProfile'
import { expect, test } from '../e2e/steps/fixtures'
import type { Key } from '../e2e/steps/remote'
import { cpuTimePerKey } from './cpuTime'
import { printRow, quantile } from './figures'
import { addManyChannels } from './manyChannels'

const FILMS = 20_000
const HITS = 30
const KEY_DELAY_MS = 400
/** Films in each list of the profile. */
const LISTED_FILMS = 20

const repeatKeys = (count: number, ...keys: Key[]) => Array.from({ length: count }, () => keys).flat()
const idsOf = (prefix: string, count: number) =>
  Array.from({ length: count }, (_, index) => ({ _id: `${prefix}${index + 1}` }))

test('search and library, key to frame', async ({ page, browser, remote, signedIn, operator }) => {
  const measureKeys = (keys: Key[], pauseMs = KEY_DELAY_MS) =>
    cpuTimePerKey(browser, page, async () => {
      for (const key of keys) {
        await remote.press(key)
        await page.waitForTimeout(pauseMs)
      }
    })
  await page.goto('/bench/plain')
  await page.waitForTimeout(1000)
  const plainMs = quantile(await measureKeys([...repeatKeys(10, 'down', 'right'), ...repeatKeys(4, 'up')]), 0.5)
  const print = (what: string, all: number[]) => {
    const [median, p95] = [quantile(all, 0.5), quantile(all, 0.95)]
    const figures = `${median.toFixed(1)} ms of processor time, 95 % below ${p95.toFixed(1)} ms`
    printRow(what, `${(median / plainMs).toFixed(2)} times: ${figures}`, '')
  }

  await addLightFilms(page)
  await addManyChannels(page, operator)
  await respondWithFilms(page)
  await fillLists(page)
  await signedIn('Search')
  await remote.expectFocus('keyboard-key-a')
  await page.waitForTimeout(3000)
  // The results of each letter arrive before the next one is typed.
  print('A letter of the search', await measureKeys(repeatKeys(16, 'select')))
  // The results of each letter arrive while the next one is typed.
  print('A letter while results arrive', await measureKeys(repeatKeys(16, 'select'), 270))

  await page.evaluate("hostSwitches.navigation.open('My Library')")
  await expect(page.locator('[data-focus-key^="library-"][data-focused]')).toBeVisible()
  await page.waitForTimeout(3000)
  print('A key press in a full library', await measureKeys(repeatKeys(6, 'down', 'right', 'right', 'down')))
})

/** Adds films with the fields that a tile needs, because 20,000 complete ones would take long to send. */
const addLightFilms = (page: Page) =>
  page.route(/\/movies\/bundles\/mo1_bundle/, async route => {
    const bundle = await (await route.fetch()).json()
    const films = Array.from({ length: FILMS }, (_, index) => ({
      _id: `more${index}`,
      name: `Film ${index}`,
      images: { poster: 'm21-poster.jpg', widescreen: 'm21-widescreen.jpg' },
    }))
    bundle.data[0].categories[0].movies.push(...films)
    await route.fulfill({ json: bundle })
  })

/** Makes searches find other films with each letter that is typed. */
const respondWithFilms = (page: Page) =>
  page.route(/search\/get/, async route => {
    const first = new URL(route.request().url()).searchParams.get('q')!.length * HITS
    const hits = Array.from({ length: HITS }, (_, index) => ({
      id: `more${first + index}`,
      title: `Film ${first + index}`,
    }))
    await route.fulfill({ json: { movie: { hits }, series: { hits: idsOf('s', 6).map(({ _id }) => ({ id: _id })) } } })
  })

const fillLists = (page: Page) => {
  const lists = {
    movies: idsOf('more', LISTED_FILMS),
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
