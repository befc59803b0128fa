import { expect, test, vi } from 'vitest'
import { Event } from './event'

// Each test has an event of its own: subscriptions live as long as the process.

test('handlers run in the order of their subscription, inside the emission', () => {
  const heard: unknown[] = []
  Event.subscribe('order', payload => heard.push(['first', payload]))
  Event.subscribe('order', payload => heard.push(['second', payload]))
  expect(Event.emit('order', 7)).toBe(true)
  Event.emit('order')
  expect(heard).toEqual([
    ['first', 7],
    ['second', 7],
    ['first', {}],
    ['second', {}],
  ])
  expect(Event.emit('nobody listens')).toBe(true)
})

test('a handler that fails ends this emission only, and the emitter is not told', () => {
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

test('subscriptions that change during an emission', () => {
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

test('one handler subscribed twice is called twice, and unsubscribed one by one', () => {
  const handler = vi.fn()
  const stop = Event.subscribe('twice', handler)
  Event.subscribe('twice', handler)
  stop()
  stop()
  Event.emit('twice')
  expect(handler).toHaveBeenCalledOnce()
})

test('a missing name or handler is refused', () => {
  expect(() => Event.subscribe('', () => {})).toThrow('Event name cannot be empty or null')
  expect(() => Event.subscribe('name', undefined as never)).toThrow('A callback must be registered for subscription')
  expect(() => Event.emit('')).toThrow('An event name is required for emission.')
})
