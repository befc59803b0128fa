import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { epgStore, getLiveProgramByChannelId } from './epgStore'

beforeEach(() => vi.useFakeTimers({ now: 1000_000 }))
afterEach(() => vi.useRealTimers())

const channel = (i: string, ...epg: { s: number; e: number; n: string }[]) => ({ i, epg })

test('the guide stores only the fields that lists and overlays need', () => {
  const received = {
    i: 'ch1',
    n: 'One',
    re: true,
    epg: [{ i: 'p1', n: 'News', s: 1, e: 2, mt: { ye: '2026', x: 1 }, x: 1 }],
  }
  epgStore.getState().setEpgTv([received, { i: 'ch2' }])
  const [first, second] = epgStore.getState().epgTv
  expect(first).not.toHaveProperty('re')
  expect(first?.epg?.[0]).toMatchObject({ i: 'p1', n: 'News', mt: { ye: '2026' } })
  expect(first?.epg?.[0]).not.toHaveProperty('x')
  expect(first?.epg?.[0]?.mt).not.toHaveProperty('x')
  expect(second?.epg).toEqual([])
})

test('the titles of the current programmes are found by channel, and cached for a minute', () => {
  const { setEpgTv, setEpgTvExtra } = epgStore.getState()
  setEpgTv([
    channel('ends', { s: 900, e: 1000, n: 'Over' }, { s: 1000, e: 1100, n: 'Evening NEWS' }),
    channel('untitled', { s: 900, e: 1100, n: '' }),
    channel('gap', { s: 1001, e: 1100, n: 'Later' }),
  ])
  const onAir = getLiveProgramByChannelId()
  expect([...onAir]).toEqual([['ends', 'evening news']])

  // The result is cached for a minute, and changes of other guides don't matter.
  vi.setSystemTime(1059_000)
  setEpgTvExtra([])
  expect(getLiveProgramByChannelId()).toBe(onAir)
  vi.setSystemTime(1060_000)
  expect(getLiveProgramByChannelId().get('gap')).toBe('later')

  setEpgTv([channel('new', { s: 0, e: 2000, n: 'Film' })])
  expect([...getLiveProgramByChannelId()]).toEqual([['new', 'film']])
  epgStore.getState().reset()
  expect(getLiveProgramByChannelId().size).toBe(0)
})
