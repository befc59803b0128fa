import { act, useLayoutEffect, useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { memo } from '../../../base/app/layout/layoutMemo'
import { mount } from '../../../base/app/mount.fixture'
import { CoveredContext } from '../../../base/app/routes/page'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { GenreGrid } from './GenreGrid'

registerAdapters()

const rendered = vi.hoisted((): string[] => [])
vi.mock('./GridList', () => ({
  GridList: memo(({ data }: { data: readonly { _id?: string; category_id?: string }[] }) => {
    rendered.push(data.map(({ _id, category_id }) => _id ?? category_id).join(' '))
    return null
  }),
}))

let cover: (isCovered: boolean) => void = () => {}

/** `claim` writes the page's own data to the navigation state when the page comes to the front. */
function Page({ type, claim }: { type: string; claim?: () => void }) {
  const [isCovered, setCovered] = useState(false)
  const [styling] = useState({ content: { list: { type } } })
  cover = setCovered
  useLayoutEffect(() => {
    if (!isCovered) claim?.()
  }, [isCovered, claim])
  return (
    <CoveredContext value={isCovered}>
      <GenreGrid styling={styling} />
    </CoveredContext>
  )
}

beforeEach(() => void rendered.splice(0))

test('the tiles are rendered once, even if the page is covered and comes back', () => {
  const book = { _id: 'b1', _contentType: 'Audiobooks' } as ContentItem
  contentStore.setState({ audiobooksListFlat: new Map([[book._id, book]]) })
  const categories = ['crime', 'travel'].map(category_id => ({ category_id, items: [book] }))
  setCategories('Audiobooks', categories)
  mount(<Page type="Audiobooks" />)
  act(() => cover(true))
  act(() => cover(false))
  expect(rendered).toEqual(['crime travel'])
})

test("a series' page that was covered by another series shows its own seasons again", () => {
  const open = (series: string) => getContentAdapter('Series').setNavState({ seasons: [{ _id: `${series}-1` }] })
  const claim = () => open('own')
  claim()
  mount(<Page type="Seasons" claim={claim} />)
  act(() => cover(true))
  open('other')
  act(() => cover(false))
  expect(rendered.at(-1)).toBe('own-1')
})
