import { beforeEach, expect, test, vi } from 'vitest'

const browser = vi.hoisted(() => {
  const document = Object.assign(new EventTarget(), {
    documentElement: { toggleAttribute() {}, requestFullscreen: () => turn(true) },
    exitFullscreen: () => turn(false),
    fullscreenElement: null as object | null,
  })
  /** It takes a moment, in which the viewer may have gone. */
  async function turn(isFull: boolean): Promise<void> {
    await Promise.resolve()
    document.fullscreenElement = isFull ? document.documentElement : null
    document.dispatchEvent(new Event('fullscreenchange'))
  }
  vi.stubGlobal('document', document)
  vi.stubGlobal('window', Object.assign(new EventTarget(), { document, PLATFORM: 'web' }))
  return document
})

import { Navigation, startNavigation } from '../routes/navigation'
import { setPlayerFullScreen } from './fullScreen'

const settled = () => new Promise(done => setTimeout(done))
const { push, replace, goBack } = Navigation

beforeEach(async () => {
  startNavigation('Home')
  await settled()
  push('Podcast_Player')
  push('Movie_Player')
})

test.each<[string, boolean, (() => unknown)[]]>([
  ['a page over it', false, [settled, () => push('Movie')]],
  ['its end, also where the player beneath could have it', false, [settled, goBack]],
  ['its end before the browser has granted it', false, [goBack]],
  ['the viewer, for good', false, [settled, () => browser.exitFullscreen(), () => push('Channel_Player'), goBack]],
  ['no channel in its place', true, [settled, () => replace('Channel_Player')]],
  ['no film over it, nor by the way back from there', true, [settled, () => push('Series_Player'), goBack]],
])('full screen is ended by %s', async (_, isKept, steps) => {
  setPlayerFullScreen(true)
  for (const step of steps) await step()
  await settled()
  expect(browser.fullscreenElement !== null).toBe(isKept)
})
