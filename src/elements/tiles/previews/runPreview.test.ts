import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resolvePlayerTileTrailerBehavior } from './previewTiming'
import { runPreview, type TilePreview } from './runPreview'

const stream = { url: 'trailer.m3u8', type: '', contentType: 'Movies' }
const USUAL = resolvePlayerTileTrailerBehavior(undefined)

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function run(lookUpMs: number, timing = USUAL) {
  const shown: TilePreview[] = []
  const lookUp = vi.fn(() => new Promise<typeof stream>(resolve => setTimeout(resolve, lookUpMs, stream)))
  return { shown, lookUp, stop: runPreview(timing, lookUp, preview => shown.push(preview)) }
}

test('a preview looks its stream up once, preloads it, and then plays it', async () => {
  const { shown, lookUp } = run(100)
  await vi.advanceTimersByTimeAsync(1999)
  expect(shown).toEqual([{ stream, isDue: false }])
  await vi.advanceTimersByTimeAsync(1)
  expect(shown.at(-1)).toEqual({ stream, isDue: true })
  expect(lookUp).toHaveBeenCalledOnce()
})

test('a stream that is found after the delay plays at once', async () => {
  const { shown } = run(3000)
  await vi.advanceTimersByTimeAsync(4000)
  expect(shown[0]).toEqual({ stream, isDue: true })
})

test.each([
  ['before the stream is looked up', 999, 0],
  ['while the stream is looked up', 1200, 1],
])('a focus that leaves %s shows no preview', async (_, focusMs, lookUps) => {
  const { shown, lookUp, stop } = run(500)
  await vi.advanceTimersByTimeAsync(focusMs)
  stop()
  await vi.runAllTimersAsync()
  expect([shown, lookUp.mock.calls.length]).toEqual([[], lookUps])
})

test.each([
  resolvePlayerTileTrailerBehavior({ mode: 'never' }),
  { autoplay: true, delayMs: Number.POSITIVE_INFINITY, preloadDelayMs: Number.POSITIVE_INFINITY },
])('the timing %j sets no timer', timing => {
  run(0, timing)
  expect(vi.getTimerCount()).toBe(0)
})

test("if the stream can't be found, the artwork stays", async () => {
  const show = vi.fn()
  runPreview(USUAL, () => Promise.reject(new Error('No token')), show)
  await vi.runAllTimersAsync()
  expect(show).not.toHaveBeenCalled()
})
