import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { mount } from '../app/mount.fixture'
import { noteSource } from '../player/service/media/playingFromDevice'
import { NetworkModalComponent } from './NetworkModalComponent'

const drawn = vi.hoisted(() => vi.fn(() => null))
vi.mock('../modals/Modal', () => ({ Modal: drawn }))
vi.mock('../content/connection/network', () => ({ useNetworkContext: () => ({ setShowModal() {} }) }))

const core = {}
const play = (url?: string) => act(() => noteSource(core, url === undefined ? undefined : { url }))
const pass = (ms: number) => act(() => vi.advanceTimersByTime(ms))

beforeEach(() => {
  vi.useFakeTimers()
  drawn.mockClear()
})

test('the dialog stays away while a film goes on from the device, also between two episodes', () => {
  play('https://cdn.example/film.m3u8')
  mount(<NetworkModalComponent />)
  pass(300)
  play('blob:film')
  pass(60_000)
  play()
  pass(300)
  play('blob:next')
  pass(60_000)
  expect(drawn).not.toHaveBeenCalled()
  play()
  pass(1000)
  expect(drawn).toHaveBeenCalled()
})
