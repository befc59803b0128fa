import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Event } from '../../../base/app/event'
import { Navigation } from '../../../base/app/routes/navigation'
import { appStore } from '../../../base/app/stores/appStore'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../../base/app/stores/contentStore'
import { epgStore } from '../../../base/app/stores/epgStore'
import type { FullProfile } from '../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'
import { ChannelAdapter } from './channelAdapter'

const reload = vi.hoisted(() => vi.fn())
vi.mock('../guide/epgBundles', () => ({ reloadEpgChannels: reload }))

const NOW = 1_800_000_000
const channels = new ChannelAdapter()
const channel = (_id: string) => channels.getFlatList().get(_id) as ContentItem
const nav = () => {
  const { item, itemList, itemIndex, program, programIndex, programList } = channels.getNavState()
  return {
    item: item?._id,
    list: itemList.map(({ _id }) => _id).join(),
    itemIndex,
    program: program?.i,
    programIndex,
    programs: programList.length,
  }
}

const steps: unknown[] = []
let route = 'Home'

beforeEach(() => {
  vi.useFakeTimers({ now: NOW * 1000 })
  for (const step of ['navigate', 'push', 'replace', 'reset'] as const)
    vi.spyOn(Navigation, step).mockImplementation((...args: unknown[]) => void steps.push([step, ...args]))
  vi.spyOn(Navigation, 'getCurrentRoute').mockImplementation(() => ({ name: route, key: '' }))
  steps.length = 0
  route = 'Home'
  reload.mockClear()
  contentStore.getState().reset()
  setCategories(channels.type, [
    { items: [{ _id: 'one', number: 1 }] },
    { items: [{ _id: 'three', number: 3 }, { _id: 'two', number: 2 }, { _id: 'bare' }] },
  ])
  const program = (i: string, hours: number) => ({ i, s: NOW + hours * 3600, e: NOW + (hours + 1) * 3600 })
  epgStore.getState().setEpgTv([
    { i: 'two', epg: [program('past', -2), program('now', 0), program('next', 1)] },
    { i: 'three', epg: [program('later', 5)] },
  ])
})
afterEach(() => void vi.useRealTimers())

test('a channel plays with the channels of its category, sorted by number, and the programme on air', () => {
  channels.play(channel('two'))
  expect(nav()).toEqual({
    item: 'two',
    list: 'bare,two,three',
    itemIndex: 1,
    program: 'now',
    programIndex: 1,
    programs: 3,
  })
  // Nothing is on air on this channel, so the previous programme stays.
  channels.play(channel('three'))
  expect(nav()).toMatchObject({ item: 'three', program: 'now', programIndex: -1 })
  channels.play({ _id: 'unknown' } as ContentItem)
  expect(nav().item).toBe('three')
})

test.each([
  ['Home', {}, [['navigate', 'Channel_Player']]],
  ['Movie_Player', {}, [['replace', 'Channel_Player']]],
  ['Channel_Player', {}, ['player_reload']],
  ['Movie_Player', { fromRecommendations: true }, [['reset', { routes: [{ name: 'Channel_Player' }] }]]],
])('from the page %s with %j, the player opens by %j', (current, options, expected) => {
  const unsubscribe = Event.subscribe('player_reload', () => steps.push('player_reload'))
  route = current
  channels.play(channel('two'), options)
  unsubscribe()
  expect(steps).toEqual(expected)
})

test('a channel without a guide plays at once and reloads the guide, at most once an hour unless that fails', async () => {
  vi.setSystemTime((NOW + 86_400) * 1000)
  reload.mockResolvedValue(true)
  channels.onGridItemPress(channel('one'))
  expect(nav()).toMatchObject({ item: 'one', program: undefined, programIndex: 0, programs: 0 })
  expect([steps, reload.mock.calls.length]).toEqual([[['navigate', 'Channel_Player']], 1])
  channels.play(channel('one'))
  expect(reload).toHaveBeenCalledTimes(1)
  vi.setSystemTime((NOW + 90_000) * 1000)
  reload.mockResolvedValue(false)
  channels.play(channel('one'))
  await Promise.resolve()
  expect(reload).toHaveBeenCalledTimes(2)
  channels.play(channel('one'))
  expect(reload, 'after a failure').toHaveBeenCalledTimes(3)
})

test('the details of a channel are those of its programme; without a programme it plays, unless it is for sale', () => {
  channels.navigateToDetails(channel('two'))
  expect([nav().program, steps]).toEqual(['now', [['push', 'Program', { contentId: 'two' }]]])
  steps.length = 0
  for (const id of ['three', 'one']) channels.navigateToDetails(channel(id))
  epgStore.getState().reset()
  channels.navigateToDetails(channel('two'))
  expect([nav().item, steps]).toEqual(['two', Array(3).fill(['navigate', 'Channel_Player'])])
  const payperview = { enable: true, currencies: [{ credits_rented: 5 }] }
  channels.navigateToDetails({ ...channel('one'), payperview } as ContentItem)
  expect(steps.pop()).toEqual(['push', 'Program', { contentId: 'one' }])
})

const given = { i: 'given' } as EpgProgram

test.each([
  ['two', {}, 'now', 1],
  ['two', { programIndex: 0 }, 'past', 0],
  ['two', { program: given, programIndex: 7 }, 'given', 7],
  ['three', {}, 'later', 0],
  ['one', {}, undefined, 0],
])('catch-up on %s with %j plays %s', (id, options, program, programIndex) => {
  channels.playCatchup(channel(id), { ...options, startType: 'start' })
  expect(nav()).toMatchObject({ program, programIndex })
  expect(steps).toEqual(program ? [['navigate', 'CatchupTV_Player', { startType: 'start' }]] : [])
})

test('the progress of each watched programme is stored until the programme can no longer be watched', () => {
  appStore.getState().setApplication({})
  const old = { _id: 'old', s: NOW - 9000, e: NOW - 8000 }
  const newProfile: FullProfile = {
    watchings: {
      channels: [
        { _id: 'three', kind: 'programs', programs: [old] },
        { _id: 'gone', kind: 'programs', programs: [old] },
      ],
    },
  }
  const watch = (i: string, position: number) =>
    channels.handleWatching({
      newProfile,
      data: { _id: 'two' },
      isWatching: false,
      position,
      props: { program: { i, s: NOW - 100, e: NOW + 3500 } },
    })
  watch('a', 30)
  watch('b', 40)
  watch('a', NOW)
  expect(newProfile.watchings?.channels).toMatchObject([
    {
      _id: 'two',
      programs: [
        { _id: 'b', position: 40 },
        { _id: 'a', position: 100, duration: 3600 },
      ],
    },
    { _id: 'three', programs: [] },
    // The channel may be in the catalogue again after the next load.
    { _id: 'gone', programs: [old] },
  ])
})
