// Gives titles with an odd number an adult rating and a marked name, and records those that the kids profile shows.
import type { Page } from '@playwright/test'
import { initialDocument } from '../../demo/accounts/initialDocuments'
import { expect } from './fixtures'
import { changeProfiles } from './profilePicker'
import { profileAt, signInAddress } from './signInSteps'

const MARK = 'For adults: '

type Named = { _id?: string; id?: string; i?: string; name?: string; title?: string; n?: string }
type Listed = Named & { images?: object; thumb?: string; latest?: Named; epg?: unknown }
type Child = Named & { parent_id?: string; grandparent_id?: string; albumId?: string; item_id?: string }

/** Whether a record is a title, not a category or a unit such as an episode. */
const isTitle = ({ _id, images }: Listed) => /^(?!c\d)[a-z]+\d+$/.test(_id ?? '') && images !== undefined
const isAdultId = (id = '') => /^(?!c\d)[a-z]+\d*[13579]$/.test(id)

/** Applies `change` to each object in the catalogue files and search results. */
const changeCatalogue = (page: Page, change: (record: object) => object) =>
  page.route(/\/(storage|search)\/(?!.*profile).*(\.json|\/get)/, async route => {
    const isRecord = (value: unknown) => value !== null && typeof value === 'object' && !Array.isArray(value)
    const response = await route.fetch()
    const json = JSON.parse(await response.text(), (_, value) => (isRecord(value) ? change(value) : value))
    await route.fulfill({ response: response, json })
  })

const rated = { parental: { enabled: false, ratings: [{ iso3: 'NLD', rating: '18' }] } }
const sold = {
  payperview: {
    enable: true,
    rule: { access_type: 'day', access_length: 2 },
    currencies: [{ iso3: 'EUR', credits_rented: 3, credits_purchased: 10 }],
  },
}

export const rateAllTitles = (page: Page) =>
  changeCatalogue(page, record => (isTitle(record) ? { ...record, ...rated } : record))
export const makeAllTitlesPayPerView = (page: Page) =>
  changeCatalogue(page, record => (isTitle(record) ? { ...record, ...sold } : record))

function withMark<Record extends Named>(record: Record): Record {
  const marked = { ...record }
  for (const key of ['name', 'title', 'n'] as const) {
    if (record[key] && !record[key].startsWith(MARK)) marked[key] = MARK + record[key]
  }
  return marked
}

function rateOddTitles(record: Listed & Child): object {
  const { _id, id, i, images, thumb, latest, epg } = record
  if (isAdultId(_id ?? id ?? i) && (images || thumb || latest || epg)) {
    return {
      ...withMark(record),
      // Without a rating in the search result, the one in the catalogue counts.
      ...(thumb ? { parental: undefined } : rated),
      ...(latest && { latest: withMark(latest) }),
      // The programmes of a channel in the guide.
      ...(Array.isArray(epg) && { epg: epg.map(withMark) }),
    }
  }
  // The operator's playlists are rated as a whole, not by their entries.
  const { parent_id, grandparent_id, albumId, item_id } = record
  return !item_id && [parent_id, grandparent_id, albumId].some(isAdultId) ? withMark(record) : record
}

type WatchedWindow = Window & { shownToChild?: Set<string> }

/** Gives titles with an odd number an adult rating, and records their texts as soon as they are rendered. */
export async function watchForAdultTitles(page: Page): Promise<void> {
  await changeCatalogue(page, rateOddTitles)
  await page.addInitScript(mark => {
    const shown = new Set<string>()
    ;(window as WatchedWindow).shownToChild = shown
    const recordAdultText = (text: string | null) => text?.includes(mark) && shown.add(text.slice(0, 80))
    // In the profile picker, the kids profile isn't active.
    const isInProfilePicker = (node: Node) =>
      (node instanceof Element ? node : node.parentElement)?.closest('[data-route="Profiles"]') != null
    const checkNode = (node: Node) => {
      if (isInProfilePicker(node)) return
      if (node instanceof Element) recordAdultText(node.getAttribute('aria-label'))
      else recordAdultText(node.textContent)
      node.childNodes.forEach(checkNode)
    }
    new MutationObserver(changes => {
      for (const { target, type, addedNodes } of changes) {
        if (type === 'childList') addedNodes.forEach(checkNode)
        else checkNode(target)
      }
    }).observe(document, { subtree: true, childList: true, characterData: true, attributeFilter: ['aria-label'] })
  }, MARK)
}

/** The texts that were recorded since the last call. */
export const adultTitlesShown = (page: Page) =>
  page.evaluate(() => {
    const { shownToChild = new Set() } = window as WatchedWindow
    const shown = [...shownToChild]
    shownToChild.clear()
    return shown
  })

/** Signs in with the kids profile, whose lists are copied from the first profile. */
export async function signInAsChild(page: Page, baseURL = ''): Promise<void> {
  await page.route(/profile_k1\.json/, async route => {
    if (route.request().method() !== 'GET') return route.continue()
    const document = initialDocument('demo', 'profile_a1.json', { origin: baseURL, now: Date.now() / 1000 }) as object
    await route.fulfill({ json: { ...document, id: 'k1', index: 2 } })
  })
  // Otherwise the application may ask whether to sort the profile's rails by its taste.
  await changeProfiles(page, profiles => profiles.map(profile => ({ ...profile, affinityOptInAsked: true })))
  await page.goto(signInAddress('demo'))
  await expect(profileAt(page, 0)).toHaveAttribute('data-focused', { timeout: 30_000 })
  for (const key of ['ArrowRight', 'ArrowRight', 'Enter']) await page.keyboard.press(key)
  await expect(page.locator('[data-route="Home"]')).toBeAttached()
}
