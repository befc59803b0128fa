import { afterEach, expect, test, vi } from 'vitest'
import { openTabChannel } from './tabChannel'

afterEach(() => vi.unstubAllGlobals())

test('a browser that forbids storage, and news between tabs with it, gets a page that starts all the same', () => {
  class BroadcastChannel {
    constructor() {
      throw new DOMException('The operation is insecure.', 'SecurityError')
    }
  }
  vi.stubGlobal('BroadcastChannel', BroadcastChannel)
  vi.stubGlobal('window', { BroadcastChannel })
  const tell = openTabChannel('something', () => {})
  expect(tell).not.toThrow()
})
