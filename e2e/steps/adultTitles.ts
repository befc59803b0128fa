// A catalogue in which every other title is for adults and says so in its name, and a child's profile that looks at it.
import type { Page } from '@playwright/test'
import { initialDocument } from '../../demo/accounts/initialDocuments'
import { expect } from './fixtures'
import { changeProfiles } from './profilePicker'
import { profileAt, signInAddress } from './signInSteps'

const MARK = 'For adults: '

type Named = { _id?: string; id?: string; i?: string; name?: string; title?: string; n?: string }
type Listed = Named & { images?: object; thumb?: string; latest?: Named; epg?: unknown }
type Child = Named & { parent_id?: string; grandparent_id?: string; albumId?: string; item_id?: string }

/** Films, channels, albums and so on, but no categories, and none of their parts. */
const isTitle = ({ _id, images }: Listed) => /^(?!c\d)[a-z]+\d+$/.test(_id ?? '') && images !== undefined
const isMarked = (id = '') => /^(?!c\d)[a-z]+\d*[13579]$/.test(id)

/** Reads the files of the catalogue with each of their records changed. */
const changeCatalogue = (page: Page, change: (record: object) => object) =>
  page.route(/\/(storage|search)\/(?!.*profile).*(\.json|\/get)/, async route => {
    const isRecord = (value: unknown) => value !== null && typeof value === 'object' && !Array.isArray(value)
    const answer = await route.fetch()
    const json = JSON.parse(await answer.text(), (_, value) => (isRecord(value) ? change(value) : value))
    await route.fulfill({ response: answer, json })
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

function rateSome(record: Listed & Child): object {
  const { _id, id, i, images, thumb, latest, epg } = record
  if (isMarked(_id ?? id ?? i) && (images || thumb || latest || epg)) {
    return {
      ...withMark(record),
      // The search says nothing of the age: the catalogue knows it.
      ...(thumb ? { parental: undefined } : rated),
      ...(latest && { latest: withMark(latest) }),
      // Of a channel in the guide.
      ...(Array.isArray(epg) && { epg: epg.map(withMark) }),
    }
  }
  // The operator's playlists are rated as a whole.
  const { parent_id, grandparent_id, albumId, item_id } = record
  return !item_id && [parent_id, grandparent_id, albumId].some(isMarked) ? withMark(record) : record
}

type WatchedWindow = Window & { shownToChild?: Set<string> }

/** From now on every other title is for adults, and whatever is drawn of one is noted, also if only for a moment. */
export async function watchForAdultTitles(page: Page): Promise<void> {
  await changeCatalogue(page, rateSome)
  await page.addInitScript(mark => {
    const shown = new Set<string>()
    ;(window as WatchedWindow).shownToChild = shown
    const note = (text: string | null) => text?.includes(mark) && shown.add(text.slice(0, 80))
    // Where a profile is chosen, nobody is a child yet.
    const isOfAll = (node: Node) =>
      (node instanceof Element ? node : node.parentElement)?.closest('[data-route="Profiles"]') != null
    const look = (node: Node) => {
      if (isOfAll(node)) return
      if (node instanceof Element) note(node.getAttribute('aria-label'))
      else note(node.textContent)
      node.childNodes.forEach(look)
    }
    new MutationObserver(changes => {
      for (const { target, type, addedNodes } of changes) {
        if (type === 'childList') addedNodes.forEach(look)
        else look(target)
      }
    }).observe(document, { subtree: true, childList: true, characterData: true, attributeFilter: ['aria-label'] })
  }, MARK)
}

/** What was drawn since the last look. */
export const adultTitlesShown = (page: Page) =>
  page.evaluate(() => {
    const { shownToChild = new Set() } = window as WatchedWindow
    const shown = [...shownToChild]
    shownToChild.clear()
    return shown
  })

/** Chooses the kids profile, which has all the lists of the first one. */
export async function signInAsChild(page: Page, baseURL = ''): Promise<void> {
  await page.route(/profile_k1\.json/, async route => {
    if (route.request().method() !== 'GET') return route.continue()
    const document = initialDocument('demo', 'profile_a1.json', { origin: baseURL, now: Date.now() / 1000 }) as object
    await route.fulfill({ json: { ...document, id: 'k1', index: 2 } })
  })
  // With a taste it would be asked about the order of its rails.
  await changeProfiles(page, profiles => profiles.map(profile => ({ ...profile, affinityOptInAsked: true })))
  await page.goto(signInAddress('demo'))
  await expect(profileAt(page, 0)).toHaveAttribute('data-focused', { timeout: 30_000 })
  for (const key of ['ArrowRight', 'ArrowRight', 'Enter']) await page.keyboard.press(key)
  await expect(page.locator('[data-route="Home"]')).toBeAttached()
}
