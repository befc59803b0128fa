import { afterEach, expect, test, vi } from 'vitest'
import { openTabChannel } from './tabChannel'

afterEach(() => vi.unstubAllGlobals())

test("a browser that forbids storage, and with it messages between tabs, doesn't keep the page from starting", () => {
  class BroadcastChannel {
    constructor() {
      throw new DOMException('The operation is insecure.', 'SecurityError')
    }
  }
  vi.stubGlobal('BroadcastChannel', BroadcastChannel)
  vi.stubGlobal('window', { BroadcastChannel })
  const send = openTabChannel('something', () => {})
  expect(send).not.toThrow()
})
