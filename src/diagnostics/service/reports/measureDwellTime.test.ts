import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { measureDwellTime } from './measureDwellTime'

const page = new EventTarget()
vi.stubGlobal('window', page)
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const told: [number, boolean][] = []
const begin = () => {
  told.length = 0
  return measureDwellTime((seconds, isClosing) => told.push([seconds, isClosing]))
}
const after = (seconds: number, event?: string) => {
  vi.advanceTimersByTime(seconds * 1000)
  if (event) page.dispatchEvent(new Event(event))
}

test('a stay that the closing page ends is told once', () => {
  const end = begin()
  after(30, 'pagehide')
  expect(told).toEqual([[30, true]])
  after(1)
  end()
  after(1, 'pagehide')
  expect(told).toHaveLength(1)
})

test('the time for which a closed page was kept counts in no stay', () => {
  const end = begin()
  // That of the page's own start.
  after(5, 'pageshow')
  after(5, 'pagehide')
  after(3600, 'pageshow')
  after(20)
  end()
  expect(told).toEqual([
    [10, true],
    [20, false],
  ])
})
