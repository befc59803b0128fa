import { expect, type Page } from '@playwright/test'
import dayjs from 'dayjs'
import { changeProfile } from './changeProfile'
import type { Remote } from './remote'

export const DAY_SELECTOR = 'tv-guide-day-selector'

export const GUIDE_FILES = /minified_bundle\.json/

export const guideRows = (page: Page) => page.getByTestId('guide_row')
export const byFocusKey = (page: Page, key: string) => page.locator(`[data-focus-key="${key}"]`)

export const expectTimelineStart = (page: Page, firstLabel: string) =>
  expect(page.getByTestId('guide_timeline').locator('div').first()).toHaveText(firstLabel)

/** Opens the focused selector, moves from the selected option to the one at `index`, and chooses that. */
export async function chooseOption(remote: Remote, selector: string, index: number) {
  await remote.expectFocus(selector)
  await remote.press('select')
  await expect.poll(remote.focused).toMatch(`${selector}-item-`)
  const steps = index - Number(/\d+$/.exec((await remote.focused()) ?? '')?.[0])
  for (let step = 0; step < Math.abs(steps); step++) await remote.press(steps > 0 ? 'down' : 'up')
  await remote.expectFocus(`${selector}-item-${index}`)
  await remote.press('select')
}

/** The demo's days begin six days ago, so today has the index 6. */
export const chooseDay = (remote: Remote, offset: number) => chooseOption(remote, DAY_SELECTOR, 6 + offset)

/** Sets the page's clock to this time of today, from which it continues. */
export const startClockAt = (page: Page, hours: number, minutes: number) =>
  page.clock.install({ time: new Date().setHours(hours, minutes, 0, 0) })

/**
 * Sets the clock to 13:00, half an hour before the programme of a reminder. Its channel has no timeshift, so its stream
 * plays whatever the page's clock says.
 */
export async function setUpcomingReminder(page: Page): Promise<void> {
  await startClockAt(page, 13, 0)
  const s = new Date().setHours(13, 30, 0, 0) / 1000
  const program = { i: 'p1', n: 'The Evening Tide', s, e: s + 1800 }
  await changeProfile(page, { reminders: [{ program, channel: { _id: 'ch2' } }] })
}

export const expectFocusOnLiveProgram = (page: Page) =>
  expect(page.locator('.guide-cell-live[data-focused]')).toHaveAttribute('data-focus-key', /^epg-0-/)

/**
 * Gives the channels one programme an hour, named after its day and hour. The second channel has a break from 12:30 to
 * 15:20.
 */
export const setHourlyPrograms = (page: Page) =>
  page.route(GUIDE_FILES, async route => {
    const [day = 0, month = 0, year = 0] = /(\d+)-(\d+)-(\d{4})/.exec(route.request().url())!.slice(1).map(Number)
    const at = (hour: number, minutes = 0) => new Date(year, month - 1, day, hour, minutes).getTime() / 1000
    const show = (hour: number) => ({
      i: `p${at(hour)}`,
      n: `Day ${day} hour ${hour}`,
      s: at(hour),
      e: at(hour + 1),
      cu: true,
    })
    const hours = Array.from({ length: 24 }, (_, hour) => show(hour))
    const withBreak = [
      ...hours.slice(0, 11),
      { ...show(11), e: at(12, 30) },
      { ...show(15), s: at(15, 20) },
      ...hours.slice(16),
    ]
    const channels: { i: string }[] = await (await route.fetch()).json()
    await route.fulfill({ json: channels.map(row => ({ ...row, epg: row.i === 'ch2' ? withBreak : hours })) })
  })

/** The request for the catch-up stream of the programme that the first channel showed yesterday at this hour. */
export const yesterdaysCatchUpRequest = (hour: number) => ({
  method: 'GET',
  path: expect.stringContaining(`/ch1/index-${dayjs().add(-1, 'day').startOf('day').hour(hour).unix()}-3600.m3u8`),
  query: { ignore_gaps: 'true' },
})
