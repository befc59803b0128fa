import { beforeEach, expect, test, vi } from 'vitest'

const browser = vi.hoisted(() => {
  const document = Object.assign(new EventTarget(), {
    documentElement: { toggleAttribute() {}, requestFullscreen: () => changeFullScreen(true) },
    exitFullscreen: () => changeFullScreen(false),
    fullscreenElement: null as object | null,
  })
  /** Asynchronous, as in a browser. */
  async function changeFullScreen(isFull: boolean): Promise<void> {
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
  ['ends when a page covers the player', false, [settled, () => push('Movie')]],
  ['ends with its player, even if another player is beneath it', false, [settled, goBack]],
  ['ends if its player closes before the browser has entered it', false, [goBack]],
  [
    'stays off after the viewer has left it',
    false,
    [settled, () => browser.exitFullscreen(), () => push('Channel_Player'), goBack],
  ],
  ['stays on when another channel replaces the player', true, [settled, () => replace('Channel_Player')]],
  ['stays on when another player opens above and closes again', true, [settled, () => push('Series_Player'), goBack]],
])('full screen %s', async (_, isOn, steps) => {
  setPlayerFullScreen(true)
  for (const step of steps) await step()
  await settled()
  expect(browser.fullscreenElement !== null).toBe(isOn)
})
