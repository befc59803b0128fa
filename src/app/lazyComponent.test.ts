import { expect, test, vi } from 'vitest'
import { lazyModule } from './lazyComponent'

test('code that does not come is asked for three times', async () => {
  vi.useFakeTimers()
  const load = vi.fn().mockRejectedValue(new Error('503'))
  lazyModule(load).preload()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(load).toHaveBeenCalledTimes(3)
})
