/*
 * Sends made-up pointer events to a stubbed window and counts the calls of one listener.
 */
import { expect, test, vi } from 'vitest'

test('a pointer that moves or presses is a sign of somebody, one that rests while the page moves is none', async () => {
  const page = new EventTarget()
  vi.stubGlobal('window', page)
  const { onPointerActivity } = await import('./pointerActivity')
  const heard = vi.fn()
  const stop = onPointerActivity(heard)
  const tell = (name: string, screenX = 0) =>
    page.dispatchEvent(Object.assign(new Event(name), { screenX, screenY: 0 }))
  // The first 10 and the 20 count, the repeats don't; `pointerdown` makes three, and the wheel
  // comes after `stop`.
  for (const x of [10, 10, 10, 20]) tell('pointermove', x)
  tell('pointerdown')
  stop()
  tell('wheel')
  expect(heard).toHaveBeenCalledTimes(3)
  vi.unstubAllGlobals()
})
