import { expect, test, vi } from 'vitest'
import { Event } from './event'

// Each test subscribes to events of its own, because subscriptions outlast a test.

test('handlers run in the order of their subscription, before `emit` returns', () => {
  const calls: unknown[] = []
  Event.subscribe('onPlayerTimeUpdate', position => calls.push(['first', position]))
  Event.subscribe('onPlayerTimeUpdate', position => calls.push(['second', position]))
  expect(Event.emit('onPlayerTimeUpdate', 7)).toBe(true)
  expect(calls).toEqual([
    ['first', 7],
    ['second', 7],
  ])
  Event.subscribe('source_change', (...payload) => calls.push(payload))
  Event.emit('source_change')
  expect(calls.at(-1)).toEqual([{}])
  expect(Event.emit('forcedPositionUpdate', 1)).toBe(true)
})

test('a handler that throws ends this emission only, and the emitter gets no error', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const last = vi.fn()
  let fails = true
  Event.subscribe('track_change', () => {
    if (fails) throw new Error('broken')
  })
  Event.subscribe('track_change', last)
  expect(Event.emit('track_change')).toBe(true)
  expect(last).not.toHaveBeenCalled()
  fails = false
  Event.emit('track_change')
  expect(last).toHaveBeenCalledOnce()
})

test("a handler added during an emission isn't called, and a removed one ends the emission", () => {
  const late = vi.fn()
  const after = vi.fn()
  const stopAdding = Event.subscribe('player_reload', () => Event.subscribe('player_reload', late))
  Event.emit('player_reload')
  expect(late).not.toHaveBeenCalled()
  stopAdding()
  Event.emit('player_reload')
  expect(late).toHaveBeenCalledOnce()

  Event.subscribe('onSeekPositionUpdate', () => removeSecond())
  const removeSecond = Event.subscribe('onSeekPositionUpdate', late)
  Event.subscribe('onSeekPositionUpdate', after)
  Event.emit('onSeekPositionUpdate', 1)
  expect(after).not.toHaveBeenCalled()
  Event.emit('onSeekPositionUpdate', 2)
  expect(after).toHaveBeenCalledOnce()
})

test('a handler that subscribed twice is called twice, and unsubscribes once for each', () => {
  const handler = vi.fn()
  const stop = Event.subscribe('onAudioPlayerTimeUpdate', handler)
  Event.subscribe('onAudioPlayerTimeUpdate', handler)
  stop()
  stop()
  Event.emit('onAudioPlayerTimeUpdate', 1)
  expect(handler).toHaveBeenCalledOnce()
})

test('a missing name or handler throws', () => {
  expect(() => Event.subscribe('' as never, () => {})).toThrow('Event name cannot be empty or null')
  expect(() => Event.subscribe('routeChange', undefined as never)).toThrow(
    'A callback must be registered for subscription',
  )
  expect(() => Event.emit('' as 'track_change')).toThrow('An event name is required for emission.')
})
