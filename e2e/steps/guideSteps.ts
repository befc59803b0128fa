// Finding one's way through the TV guide.
import { expect, type Page } from '@playwright/test'
import dayjs from 'dayjs'
import { changeProfile } from './changeProfile'
import type { Remote } from './remote'

export const DAY_SELECTOR = 'tv-guide-day-selector'

export const GUIDE_FILES = /minified_bundle\.json/

export const guideRows = (page: Page) => page.getByTestId('guide_row')
export const cellOf = (page: Page, key: string) => page.locator(`[data-focus-key="${key}"]`)

export const expectTimelineStart = (page: Page, firstLabel: string) =>
  expect(page.getByTestId('guide_timeline').locator('div').first()).toHaveText(firstLabel)

/** From a focused selector, which opens on what is chosen. The demo's days begin six days ago. */
export async function chooseOption(remote: Remote, selector: string, index: number) {
  await remote.expectFocus(selector)
  await remote.press('select')
  await expect.poll(remote.focused).toMatch(`${selector}-item-`)
  const steps = index - Number(/\d+$/.exec((await remote.focused()) ?? '')?.[0])
  for (let step = 0; step < Math.abs(steps); step++) await remote.press(steps > 0 ? 'down' : 'up')
  await remote.expectFocus(`${selector}-item-${index}`)
  await remote.press('select')
}

export const chooseDay = (remote: Remote, offset: number) => chooseOption(remote, DAY_SELECTOR, 6 + offset)

/** The page's clock runs on from this time of today. */
export const startClockAt = (page: Page, hours: number, minutes: number) =>
  page.clock.install({ time: new Date().setHours(hours, minutes, 0, 0) })

/**
 * At one o'clock a reminder for half past is set: it comes up a minute before. Its channel can't be paused, and plays at
 * whatever time it really is.
 */
export async function setUpcomingReminder(page: Page): Promise<void> {
  await startClockAt(page, 13, 0)
  const s = new Date().setHours(13, 30, 0, 0) / 1000
  const program = { i: 'p1', n: 'The Evening Tide', s, e: s + 1800 }
  await changeProfile(page, { reminders: [{ program, channel: { _id: 'ch2' } }] })
}

export const expectFocusOnAir = (page: Page) =>
  expect(page.locator('.guide-cell-live[data-focused]')).toHaveAttribute('data-focus-key', /^epg-0-/)

/**
 * Every channel shows one programme an hour, named by its day and hour. The second has one from 11:00 to 12:30, and is then
 * off the air until 15:20.
 */
export const hourlyPrograms = (page: Page) =>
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

/** The request for the first channel's programme of that hour. */
export const yesterdaysCatchUpRequest = (hour: number) => ({
  method: 'GET',
  path: expect.stringContaining(`/ch1/index-${dayjs().add(-1, 'day').startOf('day').hour(hour).unix()}-3600.m3u8`),
  query: { ignore_gaps: 'true' },
})
