import { expect, test } from 'vitest'
import { isWaitingForNetwork, setActiveSource } from './activeSources'

const STREAM = 'https://cdn.test/a.m3u8'
const buffered = (end: number) => ({ length: 1, start: () => 0, end: () => end })
const playing = { currentTime: 20, duration: 600, paused: false, buffered: buffered(22) }

test.each<[what: string, element: object, url: string, needsNetwork: boolean]>([
  ['a film that has little left', playing, STREAM, true],
  ['one that is about to begin', { currentTime: 0, duration: Number.NaN, paused: true, autoplay: true }, STREAM, true],
  ['one with some seconds in hand', { ...playing, buffered: buffered(30) }, STREAM, false],
  ['one that has come whole', { ...playing, duration: 22 }, STREAM, false],
  ['one that is paused', { ...playing, paused: true }, STREAM, false],
  ['one that is on the device', playing, 'offline:film', false],
])('whether %s needs the network more than a download', (_, element, url, isNeeded) => {
  const core = { active: element as typeof playing }
  setActiveSource(core, { url })
  expect(isWaitingForNetwork()).toBe(isNeeded)
  setActiveSource(core, undefined)
})
