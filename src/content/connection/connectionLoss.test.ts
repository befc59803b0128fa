import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Navigation, startNavigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { uiStore } from '../../app/stores/uiStore'
import { audioStore } from '../../audio/service/audioStore'
import { setActiveSource } from '../../player/service/media/activeSources'
import { type ConnectionLossImpact, trackConnectionLoss } from './connectionLoss'

const core = { active: { currentTime: 0 } }
const play = (url?: string) => setActiveSource(core, url === undefined ? undefined : { url })
let loss: ConnectionLossImpact
let ends: (() => void)[]

beforeEach(() => {
  vi.useFakeTimers()
  ends = [startNavigation(ScreenNames.Home)]
})
afterEach(() => {
  for (const end of ends) end()
  play()
  audioStore.setState({ type: undefined })
  vi.useRealTimers()
})

const lose = () => {
  ends.push(trackConnectionLoss(now => (loss = now)))
  return loss
}
const pass = (seconds: number, isMoving = false) => {
  for (; seconds > 0; seconds--) {
    if (isMoving) core.active.currentTime += 1
    vi.advanceTimersByTime(1000)
  }
  return loss
}

test('a film plays on from its buffer, waits a minute, and ends with its page', () => {
  Navigation.push(ScreenNames.Movie_Player)
  play('https://cdn.example/film.m3u8')
  expect(lose()).toBe('unnoticed')
  expect(pass(90, true)).toBe('unnoticed')
  expect(pass(59)).toBe('unnoticed')
  expect(pass(2)).toBe('standstill')
  expect(pass(1, true), 'the viewer has gone back to what is buffered').toBe('unnoticed')
  Navigation.goBack()
  expect(pass(1)).toBe('idle')
})

test('what plays from the device needs no network, also between two episodes and while it is paused', () => {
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

test('sound goes on while other pages are open, and a new try is no sound', () => {
  audioStore.setState({ type: 'Podcasts' })
  play('https://cdn.example/podcast.mp3')
  expect(lose()).toBe('unnoticed')
  expect(pass(300, true)).toBe('unnoticed')
  const place = core.active.currentTime
  for (const _ of Array(12)) {
    core.active.currentTime = core.active.currentTime ? 0 : place
    pass(5)
  }
  expect(loss).toBe('standstill')
  audioStore.setState({ type: undefined })
  expect(pass(1)).toBe('idle')
})

test('who goes on with what is on the device is only told where that ends', () => {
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

test('a trailer that is paused on the page of its title waits like a film', () => {
  uiStore.setState({ hideNavbar: true })
  expect([lose(), pass(59), pass(2)]).toEqual(['unnoticed', 'unnoticed', 'standstill'])
  uiStore.setState({ hideNavbar: false })
  expect(pass(1)).toBe('idle')
})

test('who only browses is told at once', () => expect(lose()).toBe('idle'))
