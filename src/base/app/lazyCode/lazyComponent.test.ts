import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { lazyModule } from './lazyComponent'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})

test.each([0, 0.999])(
  'loading code is retried for longer than three seconds, but not forever (jitter: %s)',
  async random => {
    vi.spyOn(Math, 'random').mockReturnValue(random)
    const load = vi.fn().mockRejectedValue(new Error('503'))
    lazyModule(load).preload()
    await vi.advanceTimersByTimeAsync(3000)
    const earlyAttempts = load.mock.calls.length
    await vi.advanceTimersByTimeAsync(10_000)
    const attempts = load.mock.calls.length
    expect(attempts).toBeGreaterThan(earlyAttempts)
    await vi.advanceTimersByTimeAsync(60_000)
    expect(load).toHaveBeenCalledTimes(attempts)
  },
)

test('code that failed to preload is requested again when it is needed', async () => {
  const load = vi.fn().mockRejectedValue(new Error('503'))
  const { preload } = lazyModule(load)
  preload()
  await vi.advanceTimersByTimeAsync(10_000)
  load.mockReset().mockResolvedValue({})
  preload()
  expect(load).toHaveBeenCalledOnce()
})
