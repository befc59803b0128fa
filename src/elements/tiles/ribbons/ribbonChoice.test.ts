import { expect, test } from 'vitest'
import { chooseItemRibbon, type RibbonedItem, ribbonText } from './ribbonChoice'

const NOW = 1_800_000_000
const day = (count: number) => String(NOW + count * 86400)

const week = { id: 'week', type: 'NEWLY_ADDED', duration: 7 }
const fortnight = { id: 'fortnight', type: 'NEWLY_ADDED', duration: '14' }
const last = { id: 'last', type: 'LAST_CHANCE', duration: 7 }
const free = (start: number, end: number) => ({ id: 'free', type: 'FREE_TEXT', start: NOW + start, end: NOW + end })

test.each([
  ['of two "newly added" ribbons the longer one shows', [week, fortnight], day(-10), day(99), 'fortnight'],
  ['"newly added" comes before the other types', [free(0, 0), last, week], day(-1), day(1), 'week'],
  ['"newly added" shows even before the release', [week], day(3), day(99), 'week'],
  ['"last chance" comes before a free text', [fortnight, last, free(0, 0)], day(-20), day(5), 'last'],
  ['"last chance" shows only in the last days', [last], day(-20), day(10), undefined],
  ['"last chance" ends with the release window', [last], day(-20), day(-1), undefined],
  ['without a valid release window neither of them shows', [week, last], 'soon', '0', undefined],
  ['a free text shows from the first to the last second of its period', [free(0, 0)], '', '', 'free'],
  ['a free text is hidden outside its period', [free(1, 9), free(-9, -1)], '', '', undefined],
])('%s', (_, ribbons, start, end, chosen) => {
  const item = { ribbons, releaseschedule: { schedules: [{ iso3: 'NLD', start, end }] } } as RibbonedItem
  expect(chooseItemRibbon(item, NOW, 'NLD')?.id).toBe(chosen)
})

test("the release window of another country doesn't apply", () => {
  const releaseschedule = { schedules: [{ iso3: 'NLD', start: day(-1), end: day(1) }] }
  const item = { ribbons: [week, last, free(0, 0)], releaseschedule } as RibbonedItem
  expect(chooseItemRibbon(item, NOW, 'USA')?.id).toBe('free')
})

test.each([
  [{ English: 'New', Deutsch: 'Neu' }, 'Neu'],
  [{ Deutsch: '', Nederlands: '', English: 'New' }, 'New'],
  [{ Deutsch: '' }, undefined],
  [undefined, undefined],
])('in German, a ribbon with the texts %j reads %s', (texts, expected) => {
  expect(ribbonText(texts, 'Deutsch')).toBe(expected)
})
