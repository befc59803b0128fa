/*
 * Checks which of an item's ribbons is shown at a fixed moment, and in which language its text is.
 * The choice depends on the item's release window in the viewer's country and on the period of
 * each ribbon, so the cases place the window around `NOW`.
 */
import { expect, test } from 'vitest'
import { chooseItemRibbon, type RibbonedItem, ribbonText } from './ribbonChoice'

const NOW = 1_800_000_000
/**
 * Days from `NOW` as a string of seconds, the form in which the schedules here hold their times;
 * negative is past.
 */
const day = (count: number) => String(NOW + count * 86400)

const week = { id: 'week', type: 'NEWLY_ADDED', duration: 7 }
const fortnight = { id: 'fortnight', type: 'NEWLY_ADDED', duration: '14' }
const last = { id: 'last', type: 'LAST_CHANCE', duration: 7 }
const free = (start: number, end: number) => ({ id: 'free', type: 'FREE_TEXT', start: NOW + start, end: NOW + end })

// Ten days after the start, a week is over but a fortnight isn't. Likewise, an end ten days off is
// too early for a last chance of seven.
test.each([
  ['the longer of two periods counts', [week, fortnight], day(-10), day(99), 'fortnight'],
  ['new comes before the others', [free(0, 0), last, week], day(-1), day(1), 'week'],
  ['new shows ahead of the start', [week], day(3), day(99), 'week'],
  ['the last days follow', [fortnight, last, free(0, 0)], day(-20), day(5), 'last'],
  ['not before the last days', [last], day(-20), day(10), undefined],
  ['not after the end', [last], day(-20), day(-1), undefined],
  ['not in a window without ends', [week, last], 'soon', '0', undefined],
  ['a text shows in its first and last second', [free(0, 0)], '', '', 'free'],
  ['but not outside', [free(1, 9), free(-9, -1)], '', '', undefined],
])('%s', (_, ribbons, start, end, chosen) => {
  const item = { ribbons, releaseschedule: { schedules: [{ iso3: 'NLD', start, end }] } } as RibbonedItem
  expect(chooseItemRibbon(item, NOW, 'NLD')?.id).toBe(chosen)
})

// In its own country this window would bring up "week". For the USA just the free text is left,
// which has its own times.
test("another country's window dates nothing", () => {
  const releaseschedule = { schedules: [{ iso3: 'NLD', start: day(-1), end: day(1) }] }
  const item = { ribbons: [week, last, free(0, 0)], releaseschedule } as RibbonedItem
  expect(chooseItemRibbon(item, NOW, 'USA')?.id).toBe('free')
})

// The viewer's language comes first, then English. An empty text counts as missing.
test.each([
  [{ English: 'New', Deutsch: 'Neu' }, 'Neu'],
  [{ Deutsch: '', Nederlands: '', English: 'New' }, 'New'],
  [{ Deutsch: '' }, undefined],
  [undefined, undefined],
])('to a German, a ribbon with %j says %s', (texts, said) => {
  expect(ribbonText(texts, 'Deutsch')).toBe(said)
})
