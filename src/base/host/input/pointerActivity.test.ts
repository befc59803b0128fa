/*
 * Gives the module a bare event target as its window and counts the listener's calls.
 */
import { expect, test, vi } from 'vitest'

test("a pointer that moves or presses counts as activity, one that rests while the page scrolls doesn't", async () => {
  const page = new EventTarget()
  vi.stubGlobal('window', page)
  const { onPointerActivity } = await import('./pointerActivity')
  const listener = vi.fn()
  const stop = onPointerActivity(listener)
  const dispatch = (name: string, screenX = 0) =>
    page.dispatchEvent(Object.assign(new Event(name), { screenX, screenY: 0 }))
  // Two calls, for the first 10 and for the 20; pointerdown adds the third, and the wheel comes
  // after `stop`.
  for (const x of [10, 10, 10, 20]) dispatch('pointermove', x)
  dispatch('pointerdown')
  stop()
  dispatch('wheel')
  expect(listener).toHaveBeenCalledTimes(3)
  vi.unstubAllGlobals()
})
