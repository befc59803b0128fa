import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test, vi } from 'vitest'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import { getTileSizing } from './railSizing'
import { Widescreen } from './Widescreen'

vi.mock('../../base/app/routes/currentScreen', () => ({ useCurrentScreenName: () => 'Seasons' }))
vi.mock('../../services/profiles/progress/useContentProgress', () => ({ useContentProgress: () => ({ progress: -1 }) }))

const series = { _id: 's1', _contentType: 'Series', name: 'Tide Patrol', translations: [{ l: 'English', t: 'Long' }] }
const styling = { texts: { placement_text: 'Below', show_title: true, show_subtext: true } } as RailDescriptor

test('tiles show four lines of synopsis in the episode list of a series, and one in rails', () => {
  const sizing = getTileSizing({ tileType: 'Widescreen', elementType: 'Rails', styling })
  const tile = { item: series as unknown as ContentItem, styling, sizing, elementType: 'Rails' }
  const lines = (screenName?: string) =>
    renderToStaticMarkup(<Widescreen {...tile} screenName={screenName} />).match(/text-one-line|line-clamp:\d/g)
  expect([lines(), lines('Seasons')]).toEqual([
    ['text-one-line', 'text-one-line'],
    ['line-clamp:2', 'line-clamp:4'],
  ])
})
