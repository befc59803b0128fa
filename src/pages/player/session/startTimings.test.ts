import { expect, test } from 'vitest'
import { Event, type PlayerStartStep } from '../../../base/app/event'
import { measureStart, type StartTimings, startTimingsOf } from './startTimings'

const AT = 1_000_000
const MARKS = {
  player_load_start: AT,
  player_token_acquisition: AT + 40,
  player_drm_acquisition: AT + 50,
  player_loading_start_state: AT + 60,
  player_start_loading: AT + 70,
  loaded_data: AT + 400,
  player_playing: AT + 500,
}

test('each step has a start and a duration, which are 0 for a step that was left out', () => {
  const { lines, bars, span } = startTimingsOf(MARKS)
  const texts = Object.fromEntries(lines)
  expect(span).toBe(500)
  expect(texts).toMatchObject({
    'Duration until first frame': 500,
    'Duration until necessary params': 60,
    'Player load data duration': 330,
    'Ip aquisition duration': 0,
    'Token aquisition duration': 40,
  })
  expect(bars).toContainEqual({ title: 'TheoLoaded', from: 70, duration: 330 })
  expect(bars).toContainEqual({ title: 'IP', from: 0, duration: 0 })
  expect([lines.length, bars.length]).toEqual([13, 9])
})

test("a start is measured until its first frame, and later events don't count", () => {
  const done: StartTimings[] = []
  measureStart(times => done.push(times))
  for (const [name, ts] of Object.entries(MARKS)) Event.emit(name as PlayerStartStep, { ts })
  Event.emit('player_playing', { ts: AT + 9000 })
  expect(done.map(({ span }) => span)).toEqual([500])
})
