import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test, vi } from 'vitest'
import type { ContentItem } from '../../base/schemas/contentItem'
import { getTileSizing } from '../../elements/tiles/railSizing'
import { Widescreen } from '../../elements/tiles/Widescreen'
import { buildLibraryRailStyling } from './sections'

vi.mock('../../services/profiles/progress/useContentProgress', () => ({ useContentProgress: () => ({ progress: -1 }) }))

test('the tile of a recording shows the channel, the programme and its time', () => {
  const styling = buildLibraryRailStyling('recordings', 'Recordings')
  const sizing = getTileSizing({ tileType: 'Widescreen', elementType: 'Rails', styling })
  const program = { i: 'p1', n: 'First Light', s: 1_767_607_200, e: 1_767_610_800 }
  const item = {
    _id: 'ch1',
    _contentType: 'Recordings',
    name: 'Linden',
    genres: ['News'],
    program,
  } as unknown as ContentItem
  const tile = renderToStaticMarkup(<Widescreen item={item} styling={styling} sizing={sizing} elementType="Rails" />)
  expect(tile.replace(/<[^>]+>/g, ' ')).toMatch(/^ *Linden +First Light +\w{3} [^-]+ - \w{3} [\d: APM]+$/)
})
