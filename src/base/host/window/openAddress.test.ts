import { afterEach, expect, test, vi } from 'vitest'
import { openExternally, redirectTo } from './openAddress'

afterEach(() => void vi.unstubAllGlobals())

test.each([
  ['https://example.com/film', true],
  ['otherapp://film/7', true],
  ['film/7', false],
  ['javascript:alert(1)', false],
  [' java\nscript:alert(1)', false],
  ['data:text/html,<script>alert(1)</script>', false],
])('%j opens: %s', (address, opens) => {
  const [open, assign] = [vi.fn(), vi.fn()]
  vi.stubGlobal('window', { open, location: { assign } })
  openExternally(address)
  redirectTo(address)
  expect([open.mock.calls.length, assign.mock.calls.length]).toEqual(opens ? [1, 1] : [0, 0])
})
