import { afterEach, beforeEach, expect, test, vi } from 'vitest'

const page = Object.assign(new EventTarget(), { document: new EventTarget(), navigator: { onLine: true } })
beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('window', page)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** Retries endlessly, and counts the attempts. */
async function startRetrying() {
  const { createBackoff } = await import('./backoff')
  const { pause, end } = createBackoff()
  const attempt = vi.fn()
  async function retry(): Promise<void> {
    for (;;) {
      await pause()
      attempt()
    }
  }
  void retry()
  const attemptsWithin = async (seconds: number) => {
    attempt.mockClear()
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    return attempt.mock.calls.length
  }
  return { attemptsWithin, end }
}

const pressOk = () => page.dispatchEvent(Object.assign(new Event('keydown'), { key: 'Enter', code: 'Enter' }))

test.each([
  ['pressing OK', pressOk],
  ['a click or a touch', () => page.dispatchEvent(new Event('click'))],
  ['a restored connection', () => page.dispatchEvent(new Event('online'))],
  ['a return to the application', () => page.document.dispatchEvent(new Event('visibilitychange'))],
])('%s triggers the next retry immediately, and shortens the following delays', async (_, trigger) => {
  const { attemptsWithin, end } = await startRetrying()
  await attemptsWithin(600)
  expect(await attemptsWithin(100)).toBeLessThanOrEqual(1)
  trigger()
  expect(await attemptsWithin(0)).toBe(1)
  expect(await attemptsWithin(8)).toBe(2)
  end()
})

test('there are no retries after `end`', async () => {
  const { attemptsWithin, end } = await startRetrying()
  end()
  pressOk()
  expect(await attemptsWithin(600)).toBe(0)
})
