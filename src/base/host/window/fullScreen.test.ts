import { afterEach, expect, test, vi } from 'vitest'
import { setFullScreen } from './fullScreen'
import { isFullScreen, onFullScreenChange } from './windowSize'

afterEach(() => void vi.unstubAllGlobals())

function stubPage(root: object = {}, more: object = {}) {
  const document = Object.assign(new EventTarget(), { documentElement: root }, more)
  vi.stubGlobal('document', document)
  vi.stubGlobal('window', Object.assign(new EventTarget(), { document }))
  return document
}

test('a page without a full-screen API, as on an iPhone, counts as full screen', () => {
  stubPage()
  const states: boolean[] = []
  const stop = onFullScreenChange(() => states.push(isFullScreen()))
  for (const isWanted of [false, true, true, false]) setFullScreen(isWanted)
  expect(states).toEqual([true, false])
  stop()
})

test('a browser that refuses full screen leaves the page as it is', () => {
  const webkitRequestFullscreen = vi.fn(() => Promise.reject(new Error('no press')))
  stubPage({ webkitRequestFullscreen })
  setFullScreen(true)
  expect(webkitRequestFullscreen).toHaveBeenCalledOnce()
  expect(isFullScreen()).toBe(false)
})
