import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { scrollTracker } from './scrollTracker'

const heard: unknown[] = []
const removals = [
  scrollTracker.addListener(({ direction, y }) => heard.push(`${direction} at ${y}`)),
  scrollTracker.addAtTopListener(isAtTop => heard.push(isAtTop ? 'at top' : 'not at top')),
]

beforeEach(() => {
  vi.useFakeTimers()
  scrollTracker.reset()
  heard.length = 0
})
afterEach(() => vi.useRealTimers())

const scroll = (...offsets: number[]) => offsets.forEach(scrollTracker.report)
const settle = () => vi.advanceTimersByTime(50)

test('a direction counts after 50 units and 50 ms', () => {
  scroll(0, 30, 60)
  expect(scrollTracker.getDirection()).toBe('idle')
  settle()
  expect(heard).toEqual(['not at top', 'down at 60'])
})

test('a short way back is no new direction, and does not stand in the way of the next real one', () => {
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

test('after a quick scroll, the way back is measured from where that came to rest', () => {
  scroll(250, 400)
  settle()
  scroll(250)
  settle()
  expect(scrollTracker.getDirection()).toBe('up')
})

test('the top has a limit of its own', () => {
  scroll(5, 15, 10)
  expect(heard).toEqual(['not at top', 'at top'])
})

test('an offset that the application scrolled to is only where the next one is measured from', () => {
  scroll(100)
  settle()
  scrollTracker.reportProgrammatic(400)
  expect(heard.at(-1)).toBe('idle at 400')
  scroll(405)
  settle()
  expect(scrollTracker.getDirection()).toBe('idle')
  scroll(460)
  settle()
  expect(scrollTracker.getDirection()).toBe('down')
})

test('a new screen starts idle and at its top, whatever was on its way', () => {
  scroll(100)
  settle()
  scroll(20)
  scrollTracker.reset()
  settle()
  expect(heard.slice(-2)).toEqual(['idle at 0', 'at top'])
})

test('requests of one moment scroll to the top once', () => {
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
  expect(heard).toEqual([])
})
