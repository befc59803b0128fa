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

/** Retries without end, and counts the attempts. */
async function wait() {
  const { createBackoff } = await import('./backoff')
  const { pause, end } = createBackoff()
  const asked = vi.fn()
  async function ask(): Promise<void> {
    for (;;) {
      await pause()
      asked()
    }
  }
  void ask()
  const askedIn = async (seconds: number) => {
    asked.mockClear()
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    return asked.mock.calls.length
  }
  return { askedIn, end }
}

const pressOk = () => page.dispatchEvent(Object.assign(new Event('keydown'), { key: 'Enter', code: 'Enter' }))

test.each([
  ['OK', pressOk],
  ['a click or a finger', () => page.dispatchEvent(new Event('click'))],
  ['a line that is back', () => page.dispatchEvent(new Event('online'))],
  ['a return to the application', () => page.document.dispatchEvent(new Event('visibilitychange'))],
])('%s brings the next try at once, and further ones soon', async (_, happen) => {
  const { askedIn, end } = await wait()
  await askedIn(600)
  expect(await askedIn(100)).toBeLessThanOrEqual(1)
  happen()
  expect(await askedIn(0)).toBe(1)
  expect(await askedIn(8)).toBe(2)
  end()
})

test('nobody is asked once nobody waits', async () => {
  const { askedIn, end } = await wait()
  end()
  pressOk()
  expect(await askedIn(600)).toBe(0)
})
