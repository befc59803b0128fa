import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { createSession, type Session } from './session'
import { continueSleepTimer, restartSleepTimer } from './sleepTimer'

beforeEach(() => {
  vi.useFakeTimers()
  appStore.getState().setApplication({ settings: { sleep_mode_setting: 90 } })
})
afterEach(() => void vi.useRealTimers())

const advanceMinutes = (count: number) => vi.advanceTimersByTime(count * 60_000)

test('the sleep timer continues from one title of a playlist to the next, until a key is pressed', () => {
  const [first, second, third] = [0, 1, 2].map(() => createSession('Movies', true)) as [Session, Session, Session]
  const isPromptVisible = (session: Session) => session.store.getState().showsSleepPrompt === true
  restartSleepTimer(first)
  advanceMinutes(40)
  first.clearTimers()
  continueSleepTimer(second)
  advanceMinutes(40)
  second.clearTimers()
  continueSleepTimer(third)
  advanceMinutes(9)
  expect(isPromptVisible(third)).toBe(false)
  advanceMinutes(1)
  expect(isPromptVisible(third)).toBe(true)

  restartSleepTimer(third)
  expect(isPromptVisible(third)).toBe(false)
  advanceMinutes(89)
  expect(isPromptVisible(third)).toBe(false)
  advanceMinutes(1)
  expect([first, second, third].map(isPromptVisible)).toEqual([false, false, true])
})
