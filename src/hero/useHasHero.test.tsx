import { act, useReducer } from 'react'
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

let comeBack = () => {}

function Page() {
  const [visit, next] = useReducer((count: number) => count + 1, 0)
  comeBack = next
  page = useHasHero(hero, visit)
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

test('a hero whose list did not come is there when the viewer returns, but not one that throws', async () => {
  heroRegistry.register('singles', () => null)
  const offer = (...ids: string[]) =>
    vi.mocked(fetchContentList).mockResolvedValue(ids.map(_id => ({ _id, _contentType: 'Movies' })) as never)
  mount(<Page />)
  offer()
  act(() => page.onEmptyHero(entry))
  await act(async () => comeBack())
  expect(page.hasHero).toBe(false)
  offer('m1')
  await act(async () => comeBack())
  expect(page.hasHero).toBe(true)

  act(() => page.onEmptyHero(entry, true))
  await act(async () => comeBack())
  expect(page.hasHero).toBe(false)
})
