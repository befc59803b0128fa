import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { setCategories } from '../../base/app/stores/catalogue.fixture'
import { setTranslations } from '../../base/app/texts/texts'
import type { EpgChannel } from '../../base/schemas/epg'
import { guideChannelsOfDay } from './guideChannels'
import { calculateDayOffset, generateDateRange } from './guideDays'
import { searchRows, toSearchQuery } from './guideRows'

const DAY = new Date(2026, 2, 5).getTime()
const at = (hours: number) => DAY / 1000 + hours * 3600

beforeEach(() => {
  setTranslations([{ language: 'English' }])
  appStore.setState({ product: { services: { catchuptv: true } } })
  const channels = [
    { _id: 'plain', interactivetv: { catchuptv_enabled: true } },
    { _id: 'paused', interactivetv: { catchuptv_enabled: true, pausetv_enabled: true } },
    { _id: 'fleeting', interactivetv: { pausetv_enabled: true } },
  ]
  setCategories('Channels', [{ items: channels }])
})
afterEach(() => vi.unstubAllEnvs())

test.each([
  [undefined, [0, 1, 2]],
  [0, [0, 1, 2]],
  [3, [-2, -1, 0, 1, 2]],
])('with a retention of %s days the day offsets %j are offered, even if the clocks change', (retention, offsets) => {
  vi.stubEnv('TZ', 'Europe/Berlin')
  for (const now of ['2026-03-28T23:59', '2026-10-25T00:01'].map(time => new Date(time).getTime())) {
    const days = generateDateRange(retention, now)
    expect(days.map(({ date }) => calculateDayOffset(new Date(date).getTime(), now))).toEqual(offsets)
  }
})

test.each([
  ['1', ['One', 'Two']],
  ['0', []],
  ['ne', ['One', 'Two', 'News']],
  ['NEW', ['Two', 'News']],
  ['1984', []],
  ['ne ws', ['News']],
  ['koln ', ['News']],
  ['21 ', ['Two']],
  ['koln', ['News']],
  ['Köln', ['News']],
])('a search for "%s" finds %j', (text, names) => {
  const rows: EpgChannel[] = [
    { n: 'One', d: 1, epg: [{ n: '1984' }] },
    { n: 'Two', d: 21, epg: [{ n: 'Brand new' }] },
    { n: 'News', d: 0, epg: [{}, { n: '1. FC Köln' }] },
  ]
  expect(searchRows(rows, toSearchQuery(text)).map(({ n }) => n)).toEqual(names)
})

test('a day contains every programme that runs in it, with its full times, and a placeholder for each empty hour', () => {
  const epg = [
    { n: 'Rest', s: at(2.25), e: at(25) },
    { n: 'Yesterday', s: at(-2), e: at(0) },
    { n: 'Night', s: at(-1), e: at(1) },
  ]
  const [row] = guideChannelsOfDay([{ epg }], DAY + 5000)
  expect(row?.programs.map(({ title, start, end, data }) => [title, start, end, data.program_index])).toEqual([
    ['Night', at(-1), at(1), 2],
    ['No program data', at(1), at(2), -1],
    ['No program data', at(2), at(3), -1],
    ['Rest', at(2.25), at(25), 0],
  ])
})

test('a repeated channel is dropped, and the cells of later channels still refer to the right row', () => {
  const rows = guideChannelsOfDay(
    [
      { n: 'A', d: 1 },
      { n: 'A', d: 1 },
      { n: 'A', d: 2 },
    ],
    DAY,
  )
  expect(rows.map(({ programs }) => programs[0]?.data.channel_index)).toEqual([0, 2])
})

test.each([
  ['plain', true, true, at(1)],
  ['paused', true, true, at(0)],
  ['fleeting', true, true, Number.POSITIVE_INFINITY],
  ['paused', false, true, Number.POSITIVE_INFINITY],
  ['paused', true, false, Number.POSITIVE_INFINITY],
])(
  'catch-up on the channel "%s", enabled for the programme: %s, in the subscription: %s, starts at %d',
  (i, cu, catchuptv, from) => {
    appStore.setState({ product: { services: { catchuptv } } })
    const [row] = guideChannelsOfDay([{ i, epg: [{ n: 'Show', s: at(0), e: at(1), cu }] }], DAY)
    expect(row?.programs[0]?.catchupFrom).toBe(from)
  },
)
