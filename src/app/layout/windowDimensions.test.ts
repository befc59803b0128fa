import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

test('a browser window counts as resized once it rests, and never for a film that goes to full screen', async () => {
  vi.useFakeTimers()
  const document = Object.assign(new EventTarget(), { fullscreenElement: null as object | null })
  const page = Object.assign(new EventTarget(), { document, innerWidth: 1280, innerHeight: 720 })
  vi.stubGlobal('window', page)
  const { onSettledResize } = await import('./windowDimensions')
  const settled = vi.fn()
  const stop = onSettledResize(settled)
  const onAnyResize = vi.fn()
  const stopAll = onSettledResize(onAnyResize, { alsoFullScreen: true })
  const resize = (fullscreenElement: object | null = null) => {
    document.fullscreenElement = fullscreenElement
    page.dispatchEvent(new Event('resize'))
  }

  for (let i = 0; i < 3; i++) {
    resize()
    vi.advanceTimersByTime(100)
  }
  expect(settled).not.toHaveBeenCalled()
  vi.advanceTimersByTime(200)
  expect(settled).toHaveBeenCalledTimes(1)

  resize({})
  vi.runAllTimers()
  resize()
  vi.runAllTimers()
  expect(settled).toHaveBeenCalledTimes(1)
  expect(onAnyResize).toHaveBeenCalledTimes(3)

  resize()
  stop()
  stopAll()
  vi.runAllTimers()
  expect(settled).toHaveBeenCalledTimes(1)
})
