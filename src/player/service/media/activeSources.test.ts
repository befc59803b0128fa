import { expect, test } from 'vitest'
import { isWaitingForNetwork, setActiveSource } from './activeSources'

const STREAM = 'https://cdn.test/a.m3u8'
const buffered = (end: number) => ({ length: 1, start: () => 0, end: () => end })
const playing = { currentTime: 20, duration: 600, paused: false, buffered: buffered(22) }

test.each<[what: string, element: object, url: string, needsNetwork: boolean]>([
  ['a film with little left in the buffer', playing, STREAM, true],
  [
    'a film that is about to start',
    { currentTime: 0, duration: Number.NaN, paused: true, autoplay: true },
    STREAM,
    true,
  ],
  ['a film with some seconds in the buffer', { ...playing, buffered: buffered(30) }, STREAM, false],
  ['a film that is buffered to its end', { ...playing, duration: 22 }, STREAM, false],
  ['a paused film', { ...playing, paused: true }, STREAM, false],
  ['a downloaded film', playing, 'offline:film', false],
])('whether downloads have to wait for %s', (_, element, url, isNeeded) => {
  const core = { active: element as typeof playing }
  setActiveSource(core, { url })
  expect(isWaitingForNetwork()).toBe(isNeeded)
  setActiveSource(core, undefined)
})
