import { afterEach, expect, test, vi } from 'vitest'
import { epgStore } from '../../app/stores/epgStore'
import { dayOf } from './useProgramDetails'

afterEach(() => vi.useRealTimers())

test("a programme of today is looked up in today's file, while the guide below shows yesterday", () => {
  vi.useFakeTimers({ now: new Date(2026, 2, 1, 20) })
  epgStore.setState({ epgOffSetDay: -1, epgTv: [{ i: 'ch1', epg: [{ i: 'tonight' }] }] })
  expect(dayOf('ch1', { i: 'tonight' })).toEqual(new Date(2026, 2, 1, 20))
  expect(dayOf('ch1', { i: 'last night' })).toEqual(new Date(2026, 1, 28, 20))
  // After midnight the guide has no other day, but a list of last night may still be open.
  epgStore.setState({ epgOffSetDay: 0 })
  const start = new Date(2026, 1, 28, 22)
  expect(dayOf('ch1', { i: 'last night', s: start.getTime() / 1000 })).toEqual(start)
})
