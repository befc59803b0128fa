import { expect, test, vi } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'
import { toScreenElements } from '../../base/schemas/descriptor/elements'

stubPlatform('androidtv')
const { buildScreenRows } = await import('./rows')
vi.unstubAllGlobals()

const context = { screenType: 'Home', userId: 'demo' }
const entries = [
  { rectangle_rails: { type: 'Rails', content: { type: 'Content List', list: { type: 'Movies', list: 'top' } } } },
  { inputs: {} },
  { square_rails: { _id: 'r2', type: 'Rails' } },
  { guide_vertical: {} },
  { guide_compact: { _id: 'g1' } },
  { long_rails: { _id: 'r3', type: 'Rails' } },
]

const all = ['rectangle_rails-Rails-Content List-Movies-top', 'square_rails-r2', 'guide_compact-g1', 'long_rails-r3']

test.each([
  ['every element that this device shows is a row', 'Home', 100, all],
  ['slow devices show fewer rails, but all other elements', 'Home', 30, [all[0], 'guide_compact-g1']],
  ['search results are never limited', 'Search', 30, all],
])('%s', (_, screenType, limit, expected) => {
  expect(buildScreenRows(toScreenElements(entries), { ...context, screenType }, limit).map(row => row.key)).toEqual(
    expected,
  )
})

test('a row keeps its key when its index changes', () => {
  const [, ...others] = buildScreenRows(toScreenElements(entries), context, 100).map(row => row.key)
  expect(buildScreenRows(toScreenElements(entries.slice(1)), context, 100).map(row => row.key)).toEqual(others)
})

test('a list that a page contains twice has two rows with different keys', () => {
  const elements = toScreenElements([...entries.slice(0, 1), ...entries])
  const keys = buildScreenRows(elements, context, 100).map(row => row.key)
  expect(keys).toEqual([all[0], `${all[0]}-1`, ...all.slice(1)])
})
