import { act, useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { CoveredContext } from '../../../base/app/routes/page'
import { toastStore } from '../../../base/app/stores/toastStore'
import { audioStore } from '../../../services/audio/audioStore'
import { useEASUpdates } from './useEASUpdates'

const world = vi.hoisted(() => ({ loaded: () => {}, failed: () => {}, reloads: [] as string[] }))
vi.mock('../../../base/app/deployment/updates', () => ({
  areUpdatesEnabled: () => true,
  findNewVersion: async () => 'new',
  reloadToVersion: (version: string) => world.reloads.push(version),
}))
vi.mock('../../../base/host/offline/serviceWorker', () => ({
  updateServiceWorker: () =>
    new Promise<void>((resolve, reject) => {
      world.loaded = resolve
      world.failed = () => reject(new DOMException('', 'TimeoutError'))
    }),
}))

let offer: ReturnType<typeof useEASUpdates>
let showFilm = (_: boolean) => {}

function Home() {
  offer = useEASUpdates()
  return null
}

function Pages() {
  const [hasFilm, setFilm] = useState(false)
  showFilm = setFilm
  return (
    <CoveredContext value={hasFilm}>
      <Home />
    </CoveredContext>
  )
}

beforeEach(async () => {
  world.reloads = []
  mount(<Pages />)
  await act(async () => {})
  expect(offer.showUpdateModal).toBe(true)
  await act(async () => void offer.doUpdate())
})

test('while music plays, the offer of a new version waits until Home comes to the front without it', async () => {
  act(() => offer.hide())
  const show = (hasFilm: boolean) => act(async () => showFilm(hasFilm))
  audioStore.setState({ type: 'Albums' })
  await show(true)
  await show(false)
  expect(offer.showUpdateModal).toBe(false)
  audioStore.setState({ paused: true })
  await show(true)
  await show(false)
  expect(offer.showUpdateModal).toBe(true)
})

test('a new version that the viewer waits for starts as soon as it has loaded', async () => {
  await act(async () => world.loaded())
  expect(world.reloads).toEqual(['new'])
})

test.each(['loaded', 'failed'] as const)(
  'a film that was opened after the offer was closed is not disturbed when the new version has %s',
  async end => {
    act(() => offer.hide())
    act(() => showFilm(true))
    await act(async () => world[end]())
    expect(world.reloads).toEqual([])
    expect(toastStore.getState().current).toBeNull()
  },
)

test('a new version starts after the film that a reminder has opened above the offer', async () => {
  act(() => showFilm(true))
  await act(async () => world.loaded())
  expect(world.reloads).toEqual([])
  await act(async () => showFilm(false))
  expect(world.reloads).toEqual(['new'])
})
