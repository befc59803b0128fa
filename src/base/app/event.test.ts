import { expect, test, vi } from 'vitest'
import { Event } from './event'

// Each test uses event names of its own, because subscriptions outlast a test.

test('handlers run in the order of their subscription, before `emit` returns', () => {
  const calls: unknown[] = []
  Event.subscribe('order', payload => calls.push(['first', payload]))
  Event.subscribe('order', payload => calls.push(['second', payload]))
  expect(Event.emit('order', 7)).toBe(true)
  Event.emit('order')
  expect(calls).toEqual([
    ['first', 7],
    ['second', 7],
    ['first', {}],
    ['second', {}],
  ])
  expect(Event.emit('nobody listens')).toBe(true)
})

test('a handler that throws ends this emission only, and the emitter gets no error', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const last = vi.fn()
  let fails = true
  Event.subscribe('failing', () => {
    if (fails) throw new Error('broken')
  })
  Event.subscribe('failing', last)
  expect(Event.emit('failing')).toBe(true)
  expect(last).not.toHaveBeenCalled()
  fails = false
  Event.emit('failing')
  expect(last).toHaveBeenCalledOnce()
})

test("a handler added during an emission isn't called, and a removed one ends the emission", () => {
  const late = vi.fn()
  const after = vi.fn()
  const stopAdding = Event.subscribe('changing', () => Event.subscribe('changing', late))
  Event.emit('changing')
  expect(late).not.toHaveBeenCalled()
  stopAdding()
  Event.emit('changing')
  expect(late).toHaveBeenCalledOnce()

  Event.subscribe('removing', () => removeSecond())
  const removeSecond = Event.subscribe('removing', late)
  Event.subscribe('removing', after)
  Event.emit('removing')
  expect(after).not.toHaveBeenCalled()
  Event.emit('removing')
  expect(after).toHaveBeenCalledOnce()
})

test('a handler that subscribed twice is called twice, and unsubscribes once for each', () => {
  const handler = vi.fn()
  const stop = Event.subscribe('twice', handler)
  Event.subscribe('twice', handler)
  stop()
  stop()
  Event.emit('twice')
  expect(handler).toHaveBeenCalledOnce()
})

test('a missing name or handler throws', () => {
  expect(() => Event.subscribe('', () => {})).toThrow('Event name cannot be empty or null')
  expect(() => Event.subscribe('name', undefined as never)).toThrow('A callback must be registered for subscription')
  expect(() => Event.emit('')).toThrow('An event name is required for emission.')
})
