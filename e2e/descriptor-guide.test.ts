// Builds two small descriptors from the examples in docs/descriptor.md, and checks that the application shows what that
// page promises. Films, series and channels are the records in docs/service.md.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { CONTENT_TYPE_CONFIG } from '../src/base/app/items/contentTypes'
import { MENU_ROUTES } from '../src/base/app/routes/routeNames'
import type { ReceivedDescriptor } from '../src/base/schemas/descriptor'
import { contentElementSchemas, heroElementSchemas } from '../src/base/schemas/descriptor/entries'
import { HeaderSchema } from '../src/base/schemas/descriptor/header'
import { ROOT } from '../tools/prepare.mjs'
import { browser } from './steps/devices'
import { expect, hostOf, test } from './steps/fixtures'
import { currentPage, menuEntryLocator, openScreen } from './steps/menuSteps'
import { PAGE_OPENERS } from './steps/pageOpeners'
import { chooseFirstProfile, signInAddress } from './steps/signInSteps'

test.use(browser)

const descriptorGuide = readFileSync(join(ROOT, 'docs/descriptor.md'), 'utf8')
const serviceGuide = readFileSync(join(ROOT, 'docs/service.md'), 'utf8')

/** The texts in quotes. */
const quotedIn = (text = '') => [...text.matchAll(/"(.+?)"/g)].map(([, quoted = '']) => quoted)
const codeIn = (text = '') => [...text.matchAll(/`(.+?)`/g)].map(([, code = '']) => code)

/** The cells of the table whose first row begins with this cell. */
function tableOf(firstCell: string): string[][] {
  const [, body = ''] = descriptorGuide.split(`\n| ${firstCell} `)[1]?.match(/^.*\n\| -.*\n((?:\|.*\n)+)/) ?? []
  return body
    .trim()
    .split('\n')
    .map(row =>
      row
        .slice(1, -1)
        .split('|')
        .map(cell => cell.trim()),
    )
}

const pages = tableOf('what a viewer opens').map(([name = '', promise, menus, screen]) => ({
  name,
  texts: quotedIn(promise),
  menus: codeIn(menus),
  screens: codeIn(screen).map(json => JSON.parse(json)),
}))
const flags = tableOf('flag').map(([flag, promise]) => ({ flag: codeIn(flag)[0]!, texts: quotedIn(promise) }))
const allFlags = Object.fromEntries(flags.map(({ flag }) => [flag, true]))

/** The responses in docs/service.md, with the path of their request. */
const responses = [...serviceGuide.matchAll(/^```http\nGET <\w+>(\/\S+)\n```\n\n```json\n(.+?)^```/gms)].map(
  ([, path = '', json = '']) => ({ path, json }),
)

const menuNamed = (name: string) => ({ name })

/** Replaces the demo operator's descriptor by the one in docs/service.md with these changes. */
async function describeService(page: Page, changes: ReceivedDescriptor): Promise<void> {
  const { path, json } = responses.find(({ path }) => path.endsWith('/app.json'))!
  await page.route(`**${path}`, route => route.fulfill({ json: { ...JSON.parse(json), ...changes } }))
}

/** Replaces the records of which docs/service.md has an example. Their streams are the demo operator's. */
async function useDocumentedRecords(page: Page, origin: string): Promise<void> {
  for (const { path, json } of responses) {
    if (!/\/(bundles|details)\/\w+_(bundle_v3|details)\.json$/.test(path)) continue
    const media = path.includes('/channels/') ? 'live/coast/ch1/index.m3u8' : 'vod/coast/45/master.m3u8'
    const body = json.replace(/https:\/\/media\.example\.com\/[^"]+/g, `${origin}/media/${media}`)
    await page.route(`**${path}`, route => route.fulfill({ body, contentType: 'application/json' }))
  }
}

const inAnHour = Date.now() / 1000 + 3600
const nextProgram = { i: 'p', n: 'Low Tide', d: 'The sea.', s: inAnHour, e: inAnHour + 1800 }

async function expectToPlay(page: Page): Promise<void> {
  const time = () =>
    page
      .locator('video')
      .evaluateAll(videos => Math.max(...videos.map(video => (video as HTMLVideoElement).currentTime)))
  await expect.poll(time, { timeout: 20_000 }).toBeGreaterThan(0)
}

const OPENERS: Record<string, (page: Page) => Promise<unknown>> = {
  Home: PAGE_OPENERS.Home,
  'the menu "Movies"': PAGE_OPENERS.Movies,
  'the menu "Series"': PAGE_OPENERS.Series,
  'the menu "Channels"': PAGE_OPENERS.Channels,
  'a film': PAGE_OPENERS.Movie,
  'a series': PAGE_OPENERS.Seasons,
  'the guide': PAGE_OPENERS['TV Guide'],
  'a programme': page =>
    hostOf(page).call('navigation', 'push', 'Program', { contentId: 'ch1' }, { program: nextProgram }),
  async 'the search'(page) {
    await PAGE_OPENERS.Search(page)
    await currentPage(page).getByRole('textbox').fill('harbour')
  },
  'an album': PAGE_OPENERS.Album,
  'a podcast': PAGE_OPENERS.Podcast,
  'an audiobook': PAGE_OPENERS.Audiobook,
  'a feed': PAGE_OPENERS.Feed,
  'a course': PAGE_OPENERS.Course,
  'a short video': PAGE_OPENERS.Short,
  'an actor': PAGE_OPENERS.Actor,
  'the favourites': PAGE_OPENERS.Favorites,
  'the watchlist': PAGE_OPENERS.Watchlist,
  async 'a player'(page) {
    for (const [type, id] of [
      ['Movies', 'm1'],
      ['Channels', 'ch1'],
    ]) {
      await hostOf(page).call('navigation', 'playTitle', type, id)
      await expectToPlay(page)
      await openScreen(page, 'Home')
    }
    await PAGE_OPENERS.Series_Player(page)
    await expectToPlay(page)
    await page.mouse.move(300, 300)
    await page.mouse.move(310, 300)
  },
  'the settings': PAGE_OPENERS.Settings,
  'the choice of a profile': PAGE_OPENERS['Switch Profile'],
  "the viewer's lists": PAGE_OPENERS['My Library'],
}

/** The descriptions in the records of docs/service.md. */
const descriptionsIn = (file: string) =>
  [...responses.find(({ path }) => path.endsWith(file))!.json.matchAll(/"t": "(.{20,}?)"/g)].map(
    ([, text = '']) => text,
  )

const DESCRIPTIONS: Record<string, string[]> = {
  'a film': descriptionsIn('/m1_details.json'),
  'a series': descriptionsIn('/s1_details.json'),
}

async function expectTexts(page: Page, texts: readonly string[]): Promise<void> {
  expect(texts).not.toEqual([])
  for (const text of texts) await expect.soft(currentPage(page).getByText(text, { exact: true }).first()).toBeVisible()
}

/** Players use these elements, and phones the last one. */
const USED_ELSEWHERE = ['player_video', 'player_audio', 'player_rss', 'player_video_vertical', 'guide_vertical']

const { type: _, ...headerElements } = HeaderSchema.shape

const types = Object.values(CONTENT_TYPE_CONFIG)
const USED_SCREENS: readonly unknown[] = [
  ...MENU_ROUTES,
  ...types.flatMap(({ detailsScreen, playerScreen }) => [detailsScreen, playerScreen]),
]

test('the tables in docs/descriptor.md are right', async ({ page, baseURL, expectedErrors, picture }) => {
  test.slow()
  await useDocumentedRecords(page, baseURL!)
  // A new account has no documents yet.
  expectedErrors.push(/proxy/)
  await describeService(page, {
    menus: [...new Set(pages.flatMap(({ menus }) => menus))].map(menuNamed),
    screens: pages.flatMap(({ screens }) => screens),
    settings: allFlags,
  })
  await page.goto(signInAddress('fresh', '/web/'))
  await chooseFirstProfile(page)
  for (const { name, texts } of pages) {
    await test.step(name, async () => {
      expect(Object.keys(OPENERS)).toContain(name)
      await OPENERS[name]!(page)
      await expectTexts(page, [...texts, ...(DESCRIPTIONS[name] ?? [])])
      await picture(`descriptor-${name}`)
      await openScreen(page, 'Home')
    })
  }
  for (const [prefix, pageName] of [
    ['show_', 'Settings'],
    ['allow_', 'My Library'],
    ['enable_', 'Switch Profile'],
  ] as const) {
    await PAGE_OPENERS[pageName](page)
    await expectTexts(
      page,
      flags.filter(({ flag }) => flag.startsWith(prefix)).flatMap(({ texts }) => texts),
    )
  }

  const [screenTypes, ...sections] = tableOf('in').map(([, names]) => codeIn(names))
  expect(screenTypes!.filter(type => USED_SCREENS.includes(type))).toEqual([])
  for (const [index, elements] of [headerElements, heroElementSchemas, contentElementSchemas].entries()) {
    const unused = []
    for (const kind of Object.keys(elements)) {
      const isSupported = await hostOf(page).call('elements', 'has', ['header', 'hero', 'content'][index], kind)
      if (!isSupported && !USED_ELSEWHERE.includes(kind)) unused.push(kind)
    }
    expect.soft(sections[index]!.sort()).toEqual(unused.sort())
  }
})

const RED = 'rgb(255, 0, 0)'
const BLACK = 'rgb(0, 0, 0)'

type Example = ReceivedDescriptor & { type?: string }

test('the examples in docs/descriptor.md work', async ({ page, signedIn, picture }) => {
  const examples: Example[] = [...descriptorGuide.matchAll(/^```json\n(.+?)^```/gms)].map(([, json = '']) =>
    JSON.parse(json),
  )
  const screens = examples.filter(({ type }) => type)
  const { branding, settings, ...parts }: ReceivedDescriptor = Object.assign(
    {},
    ...examples.filter(({ type }) => !type),
  )
  await describeService(page, {
    ...parts,
    menus: [...(parts.menus ?? []), ...['Channels', 'TV Guide'].map(menuNamed)],
    screens: screens as ReceivedDescriptor['screens'],
    branding: { ...branding, service: 'One' },
    settings: { ...settings, ...allFlags },
  })
  const logo = '<svg xmlns="http://www.w3.org/2000/svg" width="200" height="300" />'
  await page.route('**/images/sunset.svg', route => route.fulfill({ body: logo, contentType: 'image/svg+xml' }))
  await signedIn('Home', '/web/')

  const home = JSON.stringify(screens.find(({ type }) => type === 'Home'))
  await expectTexts(
    page,
    [...home.matchAll(/"title":"(.+?)"/g)].map(([, title = '']) => title),
  )
  const films = menuEntryLocator(page, 'Movies')
  await expect(films).toHaveText('Films')
  await expect(films.getByText('Films')).toHaveCSS('font-family', /Oswald/)
  await expect(page.getByRole('navigation').locator('[src*="sunset.svg"]')).toBeVisible()
  await picture('descriptor-example-home')

  await openScreen(page, 'TV Guide')
  await expect(currentPage(page).locator('.guide-cell-live').first()).not.toHaveCSS('background-color', RED)
  await picture('descriptor-example-guide')

  await films.click()
  await currentPage(page).getByText('Drama').click()
  await expect(currentPage(page).getByRole('button', { name: 'The Harbour Keeps Count' })).toBeVisible()
  await picture('descriptor-example-grid')

  const [, code = ''] = /\*\*The code\*\* is `(\d+)`/.exec(descriptorGuide) ?? []
  // This film is locked.
  await hostOf(page).call('navigation', 'playTitle', 'Movies', 'm2')
  await page.getByRole('dialog').getByRole('textbox').fill(code)
  const cancel = page.getByRole('dialog').getByRole('button', { name: 'Cancel' })
  await expect(cancel).not.toHaveCSS('background-color', BLACK)
  await page.getByRole('dialog').getByText('Confirm').click()
  await expectToPlay(page)
})
