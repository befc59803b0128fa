import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { lazyModule } from './lazyComponent'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('code that does not come is asked for three times', async () => {
  const load = vi.fn().mockRejectedValue(new Error('503'))
  lazyModule(load).preload()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(load).toHaveBeenCalledTimes(3)
})

test('code that did not come ahead of time is asked for again when it is needed', async () => {
  const load = vi.fn().mockRejectedValue(new Error('503'))
  const { preload } = lazyModule(load)
  preload()
  await vi.advanceTimersByTimeAsync(10_000)
  load.mockReset().mockResolvedValue({})
  preload()
  expect(load).toHaveBeenCalledOnce()
})
