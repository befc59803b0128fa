/*
 * Checks what GenreGrid hands to its list while its page is covered and uncovered. A stub of
 * GridList writes the ids it gets into `drawn`, one string for each render, and Page passes the
 * setter of its covered state out through `cover`. Each test fills the stores or adapters before
 * mounting a Page, then toggles `cover` and reads `drawn`.
 */
import { act, useLayoutEffect, useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { memo } from '../../app/layout/layoutMemo'
import { mount } from '../../app/mount.fixture'
import { CoveredContext } from '../../app/routes/page'
import { contentStore } from '../../app/stores/contentStore'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import type { ContentItem } from '../../schemas/contentItem'
import { GenreGrid } from './GenreGrid'

registerAdapters()

/**
 * Vitest moves `vi.mock` above the imports, so an ordinary constant might not exist yet when the
 * factory runs.
 */
const drawn = vi.hoisted((): string[] => [])
vi.mock('./GridList', () => ({
  GridList: memo(({ data }: { data: readonly { _id?: string; category_id?: string }[] }) => {
    drawn.push(data.map(({ _id, category_id }) => _id ?? category_id).join(' '))
    return null
  }),
}))

let cover: (isCovered: boolean) => void = () => {}

/** `claim`: what a page does with the navigation state when it comes to the front. */
function Page({ type, claim }: { type: string; claim?: () => void }) {
  const [isCovered, setCovered] = useState(false)
  const [styling] = useState({ content: { list: { type } } })
  cover = setCovered
  // React runs the layout effects of children before those of their parent, so any in GenreGrid
  // come before this claim.
  useLayoutEffect(() => {
    if (!isCovered) claim?.()
  }, [isCovered, claim])
  return (
    <CoveredContext value={isCovered}>
      <GenreGrid styling={styling} />
    </CoveredContext>
  )
}

beforeEach(() => void drawn.splice(0))

test('the tiles are drawn once, however often the page is left', () => {
  const book = { _id: 'b1', _contentType: 'Audiobooks' } as ContentItem
  contentStore.setState({ audiobooksListFlat: new Map([[book._id, book]]) })
  const categories = ['crime', 'travel'].map(category_id => ({ category_id, items: [book] }))
  getContentAdapter('Audiobooks').setHydratedBundles({ categories })
  mount(<Page type="Audiobooks" />)
  act(() => cover(true))
  act(() => cover(false))
  // Comparing the whole array makes a repeated draw fail, even one with the same tiles.
  expect(drawn).toEqual(['crime travel'])
})

test("the way back from another series leads to the page's own seasons", () => {
  const open = (series: string) => getContentAdapter('Series').setNavState({ seasons: [{ _id: `${series}-1` }] })
  const claim = () => open('own')
  claim()
  mount(<Page type="Seasons" claim={claim} />)
  act(() => cover(true))
  // Written while the page is covered, as a page above it would do.
  open('other')
  act(() => cover(false))
  expect(drawn.at(-1)).toBe('own-1')
})
