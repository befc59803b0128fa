import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../app/mount.fixture'
import { heroRegistry } from '../app/registries'
import { contentStore } from '../app/stores/contentStore'
import { fetchContentList } from '../content/catalogue/contentLists'
import type { ElementEntry } from '../schemas/descriptor/elements'
import { useHasHero } from './useHasHero'

vi.mock('../content/catalogue/contentLists', () => ({ fetchContentList: vi.fn() }))

const entry = { singles: { content: { type: 'Content List', list: { type: 'Movies', list: 'top' } } } } as ElementEntry
const hero = [entry]
let page: ReturnType<typeof useHasHero>
const hasHeroAfter: boolean[] = []

function Page() {
  page = useHasHero(hero)
  hasHeroAfter.push(page.hasHero)
  return null
}

test('an empty hero comes back with a newly loaded catalogue that has something for it', async () => {
  heroRegistry.register('singles', () => null)
  mount(<Page />)
  expect(page.hasHero).toBe(true)
  act(() => page.onEmptyHero(entry))
  expect(page.hasHero).toBe(false)

  const load = (dataLoadedTimestamp: number, ...ids: string[]) => {
    const films = ids.map(_id => ({ _id, _contentType: 'Movies' }))
    vi.mocked(fetchContentList).mockResolvedValue(films as never)
    hasHeroAfter.length = 0
    return act(async () => contentStore.setState({ dataLoadedTimestamp }))
  }
  await load(1)
  expect(hasHeroAfter).not.toContain(true)
  await load(2, 'm1')
  expect(page.hasHero).toBe(true)
})
