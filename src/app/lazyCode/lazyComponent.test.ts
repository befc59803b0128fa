import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { lazyModule } from './lazyComponent'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})

test.each([0, 0.999])(
  'code is asked for until a hiccup of three seconds is over, but not for ever: %s',
  async chance => {
    vi.spyOn(Math, 'random').mockReturnValue(chance)
    const load = vi.fn().mockRejectedValue(new Error('503'))
    lazyModule(load).preload()
    await vi.advanceTimersByTimeAsync(3000)
    const during = load.mock.calls.length
    await vi.advanceTimersByTimeAsync(10_000)
    const asked = load.mock.calls.length
    expect(asked).toBeGreaterThan(during)
    await vi.advanceTimersByTimeAsync(60_000)
    expect(load).toHaveBeenCalledTimes(asked)
  },
)

test('code that did not come ahead of time is asked for again when it is needed', async () => {
  const load = vi.fn().mockRejectedValue(new Error('503'))
  const { preload } = lazyModule(load)
  preload()
  await vi.advanceTimersByTimeAsync(10_000)
  load.mockReset().mockResolvedValue({})
  preload()
  expect(load).toHaveBeenCalledOnce()
})
