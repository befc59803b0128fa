import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test, vi } from 'vitest'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { getTileSizing } from '../railSizing'
import { Long } from './Long'

const onAir = { n: 'Morning Tide', s: 1_700_000_000, e: 1_700_003_600 }
vi.mock('../../../base/app/routes/currentScreen', () => ({ useCurrentScreenName: () => 'Home' }))
vi.mock('../../../services/profiles/progress/useContentProgress', () => ({
  useContentProgress: () => ({ progress: 20, programData: onAir }),
}))

test('the tile of a radio station shows the current programme and its times', () => {
  const styling = { texts: { show_title: true, show_subtext: true, show_subsubtext: true } } as RailDescriptor
  const sizing = getTileSizing({ tileType: 'Long', elementType: 'Rails', styling })
  const station = { _id: 'r1', _contentType: 'Radios', name: 'Harbour FM' } as unknown as ContentItem
  const html = renderToStaticMarkup(<Long item={station} styling={styling} sizing={sizing} elementType="Rails" />)
  expect(html).toMatch(/Harbour FM.*Morning Tide.*\w{3} \d\d:\d\d/)
})
