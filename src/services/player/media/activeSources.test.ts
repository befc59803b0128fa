import { expect, test } from 'vitest'
import { doesPlaybackNeedNetwork } from './activeSources'
import { mediaCores } from './mediaCores'

const STREAM = 'https://cdn.test/a.m3u8'
const buffered = (end: number) => ({ length: 1, start: () => 0, end: () => end })
const states = { HAVE_FUTURE_DATA: 3, readyState: 4 }
const playing = { ...states, currentTime: 20, duration: 600, paused: false, buffered: buffered(22) }
const live = { ...playing, duration: Infinity }

test.each<[what: string, element: object, url: string, needsNetwork: boolean, availableEnd?: number]>([
  ['a film with little left in the buffer', playing, STREAM, true],
  [
    'a film that is about to start',
    { ...states, readyState: 0, duration: Number.NaN, paused: true, autoplay: true, buffered: { length: 0 } },
    STREAM,
    true,
  ],
  ['a film with some seconds in the buffer', { ...playing, buffered: buffered(30) }, STREAM, false],
  ['a film that stalls after a jump back', { ...playing, readyState: 2, buffered: buffered(60) }, STREAM, true],
  ['a film that is buffered to its end', { ...playing, duration: 22 }, STREAM, false],
  [
    'a film that has ended',
    { ...playing, currentTime: 600, buffered: buffered(599.9), ended: true, autoplay: true },
    STREAM,
    false,
  ],
  ['a channel with little left in the buffer', live, STREAM, true, 32],
  ['a channel with little left in the buffer and an unknown end', live, STREAM, true, Infinity],
  ['a channel with low latency, which is never buffered any further', live, STREAM, false, 23],
  ['a channel with low latency that is running out of data', { ...live, buffered: buffered(21) }, STREAM, true, 23],
  ['a radio station, which is never buffered any further', live, 'https://radio.test/live.mp3', false],
  ['a radio station that stalls', { ...live, readyState: 2 }, 'https://radio.test/live.mp3', true],
  ['a paused film', { ...playing, paused: true }, STREAM, false],
  ['a downloaded film', playing, 'offline:film', false],
])('whether downloads have to wait for %s', (_, element, url, isNeeded, availableEnd) => {
  mediaCores.clear()
  mediaCores.add({ source: { url }, active: element, availableEnd } as never)
  expect(doesPlaybackNeedNetwork()).toBe(isNeeded)
})
