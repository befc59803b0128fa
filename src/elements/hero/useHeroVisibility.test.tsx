import { act, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../../base/app/mount.fixture'
import { heroRegistry } from '../../base/app/registries'
import { CoveredContext } from '../../base/app/routes/page'
import { contentStore } from '../../base/app/stores/contentStore'
import { epgStore } from '../../base/app/stores/epgStore'
import type { HeroEntry } from '../../base/schemas/descriptor/elements'
import { fetchContentList } from '../../services/content/catalogue/contentLists'
import { useHeroVisibility } from './useHeroVisibility'

vi.mock('../../services/content/catalogue/contentLists', () => ({ fetchContentList: vi.fn() }))
const late = vi.hoisted(() => ({ notify: () => {} }))
vi.mock('../../services/content/catalogue/listFile', () => ({
  onListsLoadedLate(listener: () => void) {
    late.notify = listener
    return () => {}
  },
}))

const entry = { singles: { content: { type: 'Content List', list: { type: 'Movies', list: 'top' } } } } as HeroEntry
const hero = [entry]
let page: ReturnType<typeof useHeroVisibility>
const hasHeroAfter: boolean[] = []

function Page({ heroes = hero }: { heroes?: HeroEntry[] }) {
  page = useHeroVisibility(heroes)
  hasHeroAfter.push(page.hasHero)
  return null
}

let cover = (_: boolean) => {}

function Scene() {
  const [isCovered, set] = useState(false)
  cover = set
  return (
    <CoveredContext value={isCovered}>
      <Page />
    </CoveredContext>
  )
}

async function leaveAndReturn() {
  await act(async () => cover(true))
  await act(async () => cover(false))
}

test('an empty hero returns once a newly loaded catalogue has items for it', async () => {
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

test('a hero whose list loads after the timeout shows once the list has loaded', async () => {
  heroRegistry.register('singles', () => null)
  mount(<Page />)
  act(() => page.onEmptyHero(entry))
  expect(page.hasHero).toBe(false)
  vi.mocked(fetchContentList).mockResolvedValue([{ _id: 'm1', _contentType: 'Movies' }] as never)
  await act(async () => late.notify())
  expect(page.hasHero).toBe(true)
})

test('a hero of channels shows once the guide has loaded', async () => {
  heroRegistry.register('singles', () => null)
  vi.mocked(fetchContentList).mockResolvedValue([{ _id: 'a', _contentType: 'Channels' }] as never)
  mount(<Page />)
  act(() => page.onEmptyHero(entry))
  await act(async () => epgStore.setState({ epgTv: [{ i: 'a', epg: [{ s: 0, e: 9e9 }] }] }))
  expect(page.hasHero).toBe(true)
})

test('of several heroes, only the first that has something to show is shown', () => {
  const shown = () => page.heroIndex
  mount(<Page heroes={[null, entry, { ...entry }]} />)
  expect(shown()).toBe(1)
  act(() => page.onEmptyHero(entry))
  expect([shown(), page.wasWithoutHero]).toEqual([2, false])
})

test('a hero that was empty or has thrown is retried when the viewer returns to the page', async () => {
  heroRegistry.register('singles', () => null)
  const offer = (...ids: string[]) =>
    vi.mocked(fetchContentList).mockResolvedValue(ids.map(_id => ({ _id, _contentType: 'Movies' })) as never)
  mount(<Scene />)
  offer()
  act(() => page.onEmptyHero(entry))
  await leaveAndReturn()
  expect(page.hasHero).toBe(false)
  offer('m1')
  await leaveAndReturn()
  expect(page.hasHero).toBe(true)

  act(() => page.onEmptyHero(entry, true))
  expect(page.hasHero).toBe(false)
  await leaveAndReturn()
  expect(page.hasHero).toBe(true)
})
