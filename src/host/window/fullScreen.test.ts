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

test('where no page can have the whole screen, as on an iPhone, it is said to have it', () => {
  stubPage()
  const heard: boolean[] = []
  const stop = onFullScreenChange(() => heard.push(isFullScreen()))
  for (const isWanted of [false, true, true, false]) setFullScreen(isWanted)
  expect(heard).toEqual([true, false])
  stop()
})

test('a browser that refuses keeps the page as it is', () => {
  const webkitRequestFullscreen = vi.fn(() => Promise.reject(new Error('no press')))
  stubPage({ webkitRequestFullscreen })
  setFullScreen(true)
  expect(webkitRequestFullscreen).toHaveBeenCalledOnce()
  expect(isFullScreen()).toBe(false)
})
