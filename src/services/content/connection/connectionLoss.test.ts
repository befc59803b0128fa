import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Navigation, startNavigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { uiStore } from '../../../base/app/stores/uiStore'
import { audioStore } from '../../audio/audioStore'
import { mediaCores } from '../../player/media/mediaCores'
import { type ConnectionLossImpact, trackConnectionLoss } from './connectionLoss'

const core = { active: { currentTime: 0 }, source: undefined as { url: string } | undefined }
const play = (url?: string) => {
  core.source = url === undefined ? undefined : { url }
}
let loss: ConnectionLossImpact
let cleanups: (() => void)[]
mediaCores.add(core as never)

beforeEach(() => {
  vi.useFakeTimers()
  cleanups = [startNavigation(ScreenNames.Home)]
})
afterEach(() => {
  for (const end of cleanups) end()
  play()
  audioStore.setState({ type: undefined })
  vi.useRealTimers()
})

const lose = () => {
  cleanups.push(trackConnectionLoss(now => (loss = now)))
  return loss
}
const pass = (seconds: number, isMoving = false) => {
  for (; seconds > 0; seconds--) {
    if (isMoving) core.active.currentTime += 1
    vi.advanceTimersByTime(1000)
  }
  return loss
}

test('a film continues from its buffer, counts as stalled after a minute, and becomes idle with its page', () => {
  Navigation.push(ScreenNames.Movie_Player)
  play('https://cdn.example/film.m3u8')
  expect(lose()).toBe('unnoticed')
  expect(pass(90, true)).toBe('unnoticed')
  expect(pass(59)).toBe('unnoticed')
  expect(pass(2)).toBe('stalled')
  expect(pass(1, true), 'the viewer has gone back to what is buffered').toBe('unnoticed')
  Navigation.goBack()
  expect(pass(1)).toBe('idle')
})

test('playback from the device needs no network, not even between two episodes or while it is paused', () => {
  Navigation.push(ScreenNames.Series_Player)
  play('https://cdn.example/film.m3u8')
  lose()
  play('blob:film')
  expect(pass(300)).toBe('unnoticed')
  play()
  pass(1)
  play('blob:next')
  expect(pass(300)).toBe('unnoticed')
})

test('audio continues while other pages are open, and a retry does not count as playback', () => {
  audioStore.setState({ type: 'Podcasts' })
  play('https://cdn.example/podcast.mp3')
  expect(lose()).toBe('unnoticed')
  expect(pass(300, true)).toBe('unnoticed')
  const position = core.active.currentTime
  for (const _ of Array(12)) {
    core.active.currentTime = core.active.currentTime ? 0 : position
    pass(5)
  }
  expect(loss).toBe('stalled')
  audioStore.setState({ type: undefined })
  expect(pass(1)).toBe('idle')
})

test('a viewer who continues with downloads is notified of the loss only on a page without them', () => {
  Navigation.push(ScreenNames.Movie)
  expect(lose()).toBe('idle')
  Navigation.push(ScreenNames.Movie_Player)
  play('blob:film')
  pass(1)
  play()
  Navigation.goBack()
  expect(pass(1)).toBe('unnoticed')
  Navigation.goBack()
  expect(pass(1)).toBe('idle')
  Navigation.push(ScreenNames.Downloads)
  expect(lose()).toBe('unnoticed')
})

test('a paused trailer on the page of its title counts as stalled after a minute, like a film', () => {
  uiStore.setState({ hideNavbar: true })
  expect([lose(), pass(59), pass(2)]).toEqual(['unnoticed', 'unnoticed', 'stalled'])
  uiStore.setState({ hideNavbar: false })
  expect(pass(1)).toBe('idle')
})

test('a viewer who only browses is notified at once', () => expect(lose()).toBe('idle'))
