/*
 * Checks the calculations behind the grid without rendering it: the division of a day into pages,
 * the placement of programmes in cells, the moves of the focus and the colours of the theme. Times
 * are written as clock numbers such as 1030 and converted by `at`, relative to one fixed day. Most
 * tests look at the page from ten to noon, where programmes are cut off at the edges and gaps
 * count as cells.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { GuideChannel, GuideProgram } from '../../../services/epg/guideChannels'
import { adjacentGridPosition, initialCellIndex } from './gridMoves'
import { type GuideMeasures, guideTheme } from './guideTheme'
import { isLive, lastVisualChange, placePrograms, programTimesOf } from './placement'
import { initialPageIndex, pageCountOf, pageOf, timeSlots, timeString } from './timePages'

const DAY = new Date(2026, 2, 5).getTime()
/** `at(1030)` is half past ten. */
const at = (time: number) => DAY / 1000 + Math.floor(time / 100) * 3600 + (time % 100) * 60

/**
 * By default, replay is possible from the end of the programme. `more` replaces any of these
 * values.
 */
const show = (from: number, to: number, more?: Partial<GuideProgram>): GuideProgram => ({
  title: 'Show',
  start: at(from),
  end: at(to),
  data: { program_index: 0, channel_index: 0 },
  catchupFrom: at(to),
  ...more,
})
/**
 * The index -1 marks a placeholder. It lasts an hour, because adding 100 to a clock number moves
 * it one hour on.
 */
const placeholder = (from: number) => show(from, from + 100, { data: { program_index: -1, channel_index: 0 } })
/**
 * Pages are two hours long and counted from 0, so page 5 starts ten hours after midnight.
 */
const TEN_TO_NOON = pageOf(DAY, 5)

// Without this, the time zone set by one test would also apply to the tests after it.
afterEach(() => vi.unstubAllEnvs())

// At 13:59, the page is 6, from 12:00 to 14:00. For a day other than today the time doesn't
// matter, and the grid starts at its first page.
test.each([
  [0, 0, 0],
  [0, 1359, 6],
  [0, 2359, 11],
  [1, 1359, 0],
])('for a day %i days ahead, opened at the time %i, the grid starts at page %i', (days, time, page) => {
  expect(initialPageIndex(DAY + days * 86_400_000, at(time) * 1000)).toBe(page)
})

// In Berlin, 29 March 2026 has 23 hours and 25 October has 25. Pages count elapsed hours, so both
// days end with a page of a single hour: 11 full pages plus one, and 12 plus one.
test.each([
  ['2026-03-28', 12, ['22:00', '22:30', '23:00', '23:30']],
  ['2026-03-29', 12, ['23:00', '23:30']],
  ['2026-10-25', 13, ['23:00', '23:30']],
])('the day %s has %i pages, and the last one ends at midnight', (date, count, labels) => {
  // Has to come before the dates below, which are parsed as local times. `DAY` was created in the
  // zone of the machine, so it can't be used here.
  vi.stubEnv('TZ', 'Europe/Berlin')
  const day = new Date(`${date}T12:00`).getTime()
  const lastMinute = new Date(`${date}T23:59`).getTime()
  // An index beyond the end of the day gives the last page.
  const last = pageOf(day, 99)
  expect([pageCountOf(day), initialPageIndex(day, lastMinute), last.pageIndex]).toEqual([count, count - 1, count - 1])
  expect(last.endTimestamp).toBe(lastMinute / 1000 + 60)
  expect(timeSlots(last)).toEqual(labels)
})

test.each([
  [905, 1330, 'military', '09:05 - 13:30'],
  [0, 100, 'regular', '12:00 a.m - 1:00 a.m.'],
  [1200, 1300, 'regular', '12:00 p.m - 1:00 p.m.'],
] as const)('the time from %i to %i in the format "%s" is "%s"', (from, to, format, text) => {
  expect(timeString(at(from), at(to), format)).toBe(text)
})

// Each expected text names the kind of a cell and its end. Programmes are cut to the page, a
// placeholder gives way to the programme that overlaps it, and one without a title leaves a gap.
test.each([
  ['programmes that only touch its edges', [show(900, 1000), show(1200, 1300)], ['gap 1200']],
  ['a programme that is longer than the page', [show(900, 1300)], ['show 1200']],
  ['a short programme', [show(1030, 1100)], ['gap 1030', 'show 1100', 'gap 1200']],
  [
    'a placeholder that overlaps a programme',
    [placeholder(1000), show(1015, 1130)],
    ['show 1015', 'show 1130', 'gap 1200'],
  ],
  ['two programmes that begin before it', [show(900, 1030), show(930, 1200)], ['show 1200']],
  ['a programme without a title', [show(1000, 1100, { title: '' }), show(1100, 1200)], ['gap 1100', 'show 1200']],
])('the cells cover the page without overlap for %s', (_, programs, ends) => {
  // Each cell is expected to start where the previous one ended, beginning at the start of the
  // page, so a hole or an overlap between cells fails the test.
  let start = at(1000)
  const expected = ends.map(text => {
    const [kind, end] = text.split(' ')
    const cell = [kind, start, at(Number(end))]
    start = at(Number(end))
    return cell
  })
  const cells = placePrograms(programs, TEN_TO_NOON)
  expect(cells.map(cell => [cell.program ? 'show' : 'gap', cell.displayStart, cell.displayEnd])).toEqual(expected)
})

test('a cell shows the full times of its programme, and a placeholder ends where the next programme starts', () => {
  // The first and last programmes extend beyond the page, and their times must not be cut to it.
  // The placeholder would last until 12:00 but ends at 11:20.
  const cells = placePrograms([show(940, 1015), placeholder(1100), show(1120, 1325)], TEN_TO_NOON)
  const times = cells.filter(({ program }) => program).map(cell => programTimesOf(cell))
  expect(times.map(({ start, end }) => [start, end])).toEqual([
    [at(940), at(1015)],
    [at(1100), at(1120)],
    [at(1120), at(1325)],
  ])
})

test('a row only changes when a programme starts or ends, and at most one cell is on air', () => {
  const cells = placePrograms([placeholder(1000), show(1015, 1230)], TEN_TO_NOON)
  // Passes the time of the last change instead of the time itself, as a row does, to show that
  // this gives the right state.
  const liveStates = (time: number) => cells.map(cell => isLive(cell, lastVisualChange(cells, at(time))))
  // The show is still on air at 12:10, after the page has ended, but no longer at 12:30, its exact
  // end.
  expect([959, 1005, 1020, 1210, 1230].map(liveStates)).toEqual([
    [false, false],
    [true, false],
    [false, true],
    [false, true],
    [false, false],
  ])
  expect(lastVisualChange(cells, at(1020))).toBe(lastVisualChange(cells, at(1050)))
})

/**
 * The row numbers in the next test refer to this order. On page 5, row 1 has a gap as cell 3, from
 * 11:45, and row 3 has one as cell 1, between its two programmes.
 */
const rows = [
  [show(1000, 1020), show(1020, 1140), show(1140, 1200)],
  [show(700, 730), show(1000, 1030), show(1030, 1130), show(1130, 1145), show(1210, 1300), show(1300, 1400)],
  [],
  [show(1000, 1030), show(1130, 1200)],
].map((programs, row): GuideChannel => ({ id: `${row}`, title: '', programs }))

// Positions are page, row and cell. At 8:00 nothing on page 5 is on air, so nearness in time
// decides. Page 6 of row 1 starts with a gap until 12:10, which is why the move to it ends at cell
// 1.
test.each([
  ['from the programme on air to the one on air in the next row', [5, 0, 1], 'down', 1025, [5, 1, 0]],
  ['otherwise to the programme nearest in time', [5, 0, 1], 'down', 800, [5, 1, 1]],
  ['past an empty row, to the earlier of two equally near programmes', [5, 1, 1], 'down', 800, [5, 3, 0]],
  ['past a gap', [5, 3, 0], 'right', 800, [5, 3, 2]],
  ['past gaps to the next page', [5, 1, 2], 'right', 800, [6, 1, 1]],
  ['to the last programme of the previous page', [6, 1, 1], 'left', 800, [5, 1, 2]],
  ['past an empty page', [5, 1, 0], 'left', 800, [3, 1, 1]],
  ['out of the grid at the top', [5, 0, 0], 'up', 800, undefined],
  ['out of the grid at the end of the day', [6, 1, 2], 'right', 800, undefined],
] as const)('an arrow key moves the focus %s', (_, [pageIndex, row, cell], direction, time, expected) => {
  const to = adjacentGridPosition({ rows, day: DAY, now: at(time) }, { pageIndex, row, cell }, direction)
  expect(to && [to.pageIndex, to.row, to.cell]).toEqual(expected)
})

// Gaps count as cells: the programme at 11:30 is cell 4 because the gap from 11:00 is cell 3. At
// 9:59 the first programme is already on air, but the page hasn't begun.
test.each([
  ['the programme on air', 1025, 2],
  ['the programme on air after a gap', 1131, 4],
  ['the first cell if no programme is on air', 1150, 0],
  ['the first cell of a past page, even if its last programme is still on air', 1205, 0],
  ['the first cell of a future page', 959, 0],
])('the focus enters the grid at %s', (_, now, cell) => {
  const programs = [show(900, 1005), show(1005, 1020), show(1020, 1100), show(1130, 1140), show(1155, 1230)]
  expect(initialCellIndex({ id: '', title: '', programs }, TEN_TO_NOON, at(now))).toBe(cell)
})

// Only colours with an alpha value are rewritten. In #10203080, the hexadecimal 10, 20 and 30
// become 16, 32 and 48, and the alpha becomes 1.
test.each([
  ['#10203080', 'rgba(16, 32, 48, 1)'],
  ['rgba(16, 32, 48, 0.5)', 'rgba(16, 32, 48, 1)'],
  ['#102030', '#102030'],
  ['navy', 'navy'],
])('with an opaque channel column, the background colour %s becomes %s', (backgroundColor, expected) => {
  const backgroundOf = (hasOpaqueChannels: boolean) => {
    const measures = { hasOpaqueChannels } as GuideMeasures
    const { variables } = guideTheme({ channelLine: { backgroundColor } }, measures)
    return (variables as Record<string, string>)['--guide-channel-background']
  }
  expect([backgroundOf(false), backgroundOf(true)]).toEqual([backgroundColor, expected])
})
