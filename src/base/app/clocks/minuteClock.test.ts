import { expect, onTestFinished, test, vi } from 'vitest'

test('one timer ticks at full minutes while the page is visible, and once when it becomes visible again', async () => {
  const document = Object.assign(new EventTarget(), { visibilityState: 'visible' })
  const setVisibility = (visibilityState: string) =>
    Object.assign(document, { visibilityState }).dispatchEvent(new Event('visibilitychange'))
  vi.stubGlobal('window', { document })
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
  const { onMinute, onJitteredMinute } = await import('./minuteClock')
  vi.useFakeTimers({ now: 45_000 })
  onTestFinished(() => void vi.useRealTimers())
  const ticks: number[] = []
  const stops = [onMinute(() => ticks.push(Date.now() / 1000)), onMinute(() => {})]
  expect(vi.getTimerCount()).toBe(1)

  vi.advanceTimersByTime(80_000)
  setVisibility('hidden')
  vi.advanceTimersByTime(200_000)
  setVisibility('visible')
  vi.advanceTimersByTime(40_000)
  expect(ticks).toEqual([60, 120, 325, 360])
  for (const stop of stops) stop()
  expect(vi.getTimerCount()).toBe(0)

  // The jittered clock ticks later by a random delay, here half of the longest.
  const stop = onJitteredMinute(() => ticks.push(Date.now() / 1000))
  vi.advanceTimersByTime(80_000)
  expect(ticks.slice(4)).toEqual([375, 435])
  stop()
})
