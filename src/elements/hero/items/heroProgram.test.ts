import { act, createElement } from 'react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { epgStore } from '../../../base/app/stores/epgStore'
import { programTag } from '../../tiles/tags/programTag'
import { heroProgram, useHeroTime } from './heroProgram'

// The clock's random delay, which is chosen when its module loads, is 15 seconds.
vi.hoisted(() => void vi.spyOn(Math, 'random').mockReturnValue(0.5))

const channel = { _id: 'c', _contentType: 'Channels' }
let shown: unknown

function Hero() {
  const time = useHeroTime([channel])
  const program = heroProgram(channel, time)
  shown = [program?.n, program && programTag(program, undefined, time)?.label]
  return null
}

test('a programme has its "live" tag until the next one appears, which has it too', async () => {
  vi.useFakeTimers({ now: 3590_000 })
  onTestFinished(() => void vi.useRealTimers())
  const epg = [
    { n: 'News', s: 0, e: 3600 },
    { n: 'Weather', s: 3600, e: 7200 },
  ]
  epgStore.setState({ epgTv: [{ i: 'c', epg }] })
  await act(async () => void mount(createElement(Hero)))
  const shownAfter = async (seconds: number) => {
    await act(async () => vi.advanceTimersByTimeAsync(seconds * 1000))
    return shown
  }
  expect(await shownAfter(20)).toEqual(['News', expect.stringMatching(/>1min$/)])
  expect(await shownAfter(10)).toEqual(['Weather', expect.stringMatching(/ 1h$/)])
})
