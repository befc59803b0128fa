import { afterEach, expect, test, vi } from 'vitest'
import { exitApp } from './exitApp'
import { onKey } from './input/keys'

afterEach(() => void vi.unstubAllGlobals())

test('an installed Tizen application registers all keys that its model has, and can close itself', () => {
  const registered: string[] = []
  const exit = vi.fn()
  const close = vi.fn()
  const registerKey = (name: string) => {
    if (name === 'Guide') throw new Error('InvalidValuesError')
    registered.push(name)
  }
  const tizen = { application: { getCurrentApplication: () => ({ exit }) }, tvinputdevice: { registerKey } }
  vi.stubGlobal('window', Object.assign(new EventTarget(), { PLATFORM: 'tizen', tizen, close }))
  onKey(() => {})
  expect(registered).toEqual(expect.arrayContaining(['MediaPlayPause', 'ChannelUp', 'ColorF3Blue', '0', '9']))
  expect(exitApp()).toBe(true)
  expect([exit.mock.calls.length, close.mock.calls.length]).toEqual([1, 0])
})
