import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { scrollTracker } from './scrollTracker'

const events: unknown[] = []
const removals = [
  scrollTracker.addListener(({ direction, y }) => events.push(`${direction} at ${y}`)),
  scrollTracker.addAtTopListener(isAtTop => events.push(isAtTop ? 'at top' : 'not at top')),
]

beforeEach(() => {
  vi.useFakeTimers()
  scrollTracker.reset()
  events.length = 0
})
afterEach(() => vi.useRealTimers())

const scroll = (...offsets: number[]) => offsets.forEach(scrollTracker.report)
const settle = () => vi.advanceTimersByTime(50)

test('a direction is reported after 50 units and 50 ms', () => {
  scroll(0, 30, 60)
  expect(scrollTracker.getDirection()).toBe('idle')
  settle()
  expect(events).toEqual(['not at top', 'down at 60'])
})

test("a short scroll back doesn't change the direction, and doesn't delay the next change", () => {
  scroll(100, 200)
  settle()
  scroll(220, 180)
  settle()
  expect(scrollTracker.getDirection()).toBe('down')

  scroll(170, 230)
  settle()
  expect(scrollTracker.getDirection()).toBe('down')

  scroll(180)
  settle()
  expect(scrollTracker.getDirection()).toBe('up')
})

test('after a fast scroll, the distance back is measured from where that ended', () => {
  scroll(250, 400)
  settle()
  scroll(250)
  settle()
  expect(scrollTracker.getDirection()).toBe('up')
})

test('the page counts as at its top up to an offset of 10', () => {
  scroll(5, 15, 10)
  expect(events).toEqual(['not at top', 'at top'])
})

test('a page that scrolls along with its content keeps its direction', () => {
  scroll(100, 200, 100)
  settle()
  expect(scrollTracker.getDirection()).toBe('up')
  scrollTracker.reportShift(600)
  scroll(700)
  settle()
  expect(scrollTracker.getDirection()).toBe('up')
})

test('a programmatic scroll has no direction, and the next one is measured from its end', () => {
  scroll(100)
  settle()
  scrollTracker.reportProgrammatic(400)
  expect(events.at(-1)).toBe('idle at 400')
  scroll(405)
  settle()
  expect(scrollTracker.getDirection()).toBe('idle')
  scroll(460)
  settle()
  expect(scrollTracker.getDirection()).toBe('down')
})

test("a reset cancels a direction that isn't confirmed yet, and starts at the top", () => {
  scroll(100)
  settle()
  scroll(20)
  scrollTracker.reset()
  settle()
  expect(events.slice(-2)).toEqual(['idle at 0', 'at top'])
})

test("several requests at once scroll to the top once, and removed listeners aren't called", () => {
  const listener = vi.fn()
  const remove = scrollTracker.addScrollToTopListener(listener)
  scrollTracker.requestScrollToTop()
  scrollTracker.requestScrollToTop()
  expect(listener).not.toHaveBeenCalled()
  vi.runAllTimers()
  expect(listener).toHaveBeenCalledTimes(1)

  for (const end of [remove, ...removals]) end()
  scrollTracker.requestScrollToTop()
  scroll(100)
  vi.runAllTimers()
  expect(listener).toHaveBeenCalledTimes(1)
  expect(events).toEqual([])
})
