import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { measureDwellTime } from './measureDwellTime'

const page = new EventTarget()
vi.stubGlobal('window', page)
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const reported: [number, boolean][] = []
const begin = () => {
  reported.length = 0
  return measureDwellTime((seconds, isClosing) => reported.push([seconds, isClosing]))
}
const after = (seconds: number, event?: string) => {
  vi.advanceTimersByTime(seconds * 1000)
  if (event) page.dispatchEvent(new Event(event))
}

test('a visit that ends with the closing page is reported once', () => {
  const end = begin()
  after(30, 'pagehide')
  expect(reported).toEqual([[30, true]])
  after(1)
  end()
  after(1, 'pagehide')
  expect(reported).toHaveLength(1)
})

test("the time that a closed page spends in the browser's cache doesn't count", () => {
  const end = begin()
  // The event of the first load.
  after(5, 'pageshow')
  after(5, 'pagehide')
  after(3600, 'pageshow')
  after(20)
  end()
  expect(reported).toEqual([
    [10, true],
    [20, false],
  ])
})
