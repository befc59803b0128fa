import { expect, test } from 'vitest'
import { getLetterboxInset, programsOfDay } from './programsOfDay'

const at = (day: number, hour: number) => new Date(2026, 2, day, hour).getTime() / 1000

test('a day lists the programmes that are on air during it', () => {
  const programs = [
    { n: 'ends at midnight', s: at(5, 23), e: at(6, 0) },
    { n: 'runs into it', s: at(5, 23), e: at(6, 1) },
    { n: 'starts at midnight', s: at(6, 0), e: at(6, 1) },
    { n: 'all day', s: at(6, 0), e: at(7, 0) },
    { n: 'runs out of it', s: at(6, 23), e: at(7, 1) },
    { n: 'the day after', s: at(7, 0), e: at(7, 1) },
    { n: 'without times' },
  ]
  const titles = programsOfDay(programs, at(6, 20) * 1000).map(({ n }) => n)
  expect(titles).toEqual(['runs into it', 'starts at midnight', 'all day', 'runs out of it'])
})

test.each([
  [400, 90, { x: 120, y: 0 }],
  [160, 200, { x: 0, y: 55 }],
  [0, 200, { x: 0, y: 0 }],
])('a 16:9 video in an area of %i by %i leaves the bars %o', (width, height, bars) => {
  expect(getLetterboxInset(width, height, 16 / 9)).toEqual(bars)
})
