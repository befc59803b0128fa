import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../app/stores/appStore'
import { createSession, type Session } from './session'
import { continueSleepTimer, restartSleepTimer } from './sleepTimer'

beforeEach(() => {
  vi.useFakeTimers()
  appStore.getState().setApplication({ settings: { sleep_mode_setting: 90 } })
})
afterEach(() => void vi.useRealTimers())

const minutes = (count: number) => vi.advanceTimersByTime(count * 60_000)

test('the wait goes on from one title of a playlist to the next, until a key is pressed', () => {
  const [first, second, third] = [0, 1, 2].map(() => createSession('Movies', true)) as [Session, Session, Session]
  const asks = (session: Session) => session.store.getState().showsSleepPrompt === true
  restartSleepTimer(first)
  minutes(40)
  first.endTimers()
  continueSleepTimer(second)
  minutes(40)
  second.endTimers()
  continueSleepTimer(third)
  minutes(9)
  expect(asks(third)).toBe(false)
  minutes(1)
  expect(asks(third)).toBe(true)

  restartSleepTimer(third)
  expect(asks(third)).toBe(false)
  minutes(89)
  expect(asks(third)).toBe(false)
  minutes(1)
  expect([first, second, third].map(asks)).toEqual([false, false, true])
})
