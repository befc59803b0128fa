import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test, vi } from 'vitest'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { RailPlaceholder } from './RailPlaceholder'

test('the placeholder of a rail about one title shows "…" until that title is known', () => {
  const list = {
    type: 'Movies',
    show_title: true,
    title: [{ language: 'English', title: 'Because you watched {title}' }],
  }
  const styling = { content: { type: 'Related Content', list } } as unknown as RailDescriptor
  vi.stubGlobal('innerWidth', 400)
  const html = renderToStaticMarkup(<RailPlaceholder railType="Widescreen" railIndex={0} styling={styling} />)
  expect(html).toContain('Because you watched …')
})
