import { act } from 'react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { appStore } from '../../../base/app/stores/appStore'
import { epgStore } from '../../../base/app/stores/epgStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { manageFavorite } from '../lists/favorites'
import { useFavoriteWatchlist } from '../lists/useFavoriteWatchlist'
import { manageWatching } from '../lists/watchings'
import { setOwner } from '../owner'
import { profileDocument } from '../sync/syncedDocuments'
import { useContentProgress } from './useContentProgress'

vi.mock('../../../base/app/clocks/jitter', async original => ({ ...(await original<object>()), jitter: () => 15_000 }))

const rendered: string[] = []

function Tile({ item }: { item: { _id: string; _contentType: string } }) {
  const { progress, programData } = useContentProgress({ data: item })
  const { isFavorite } = useFavoriteWatchlist(item)
  rendered.push(
    [item._id, Math.floor(progress), programData?.i, isFavorite && 'heart']
      .filter(fact => fact || fact === 0)
      .join(' '),
  )
  return null
}

test('a tile only re-renders when something that it shows has changed', async () => {
  vi.useFakeTimers({ now: 45_000 })
  onTestFinished(() => void vi.useRealTimers())
  registerAdapters()
  appStore.getState().setApplication({ settings: { allow_favorites: true } })
  setOwner('demo')
  profileStore.getState().setProfile({ id: 'a1' })
  epgStore.getState().setEpgTv([
    {
      i: 'short',
      epg: [
        { i: 'p1', s: 0, e: 180 },
        { i: 'p2', s: 180, e: 99_999 },
      ],
    },
    { i: 'long', epg: [{ i: 'p3', s: 0, e: 99_999 }] },
  ])
  const film = (_id: string) => ({ _id, _contentType: 'Movies' })
  const items = [film('m1'), film('m2'), ...['short', 'long'].map(_id => ({ _id, _contentType: 'Channels' }))]
  mount(items.map(item => <Tile key={item._id} item={item} />))
  const renderedBy = async (change: () => unknown) => {
    rendered.length = 0
    await act(async () => change())
    return rendered
  }

  expect(await renderedBy(() => manageFavorite({ item: film('m1') }))).toEqual(['m1 -1 heart'])
  for (const [_id, position] of [
    ['m2', 30],
    ['m1', 50],
  ] as const) {
    const watch = () => manageWatching({ data: film(_id), isWatching: false, duration: 100, position })
    expect(await renderedBy(watch)).toEqual([expect.stringContaining(`${_id} ${position}`)])
  }
  const document = profileDocument('demo', 'a1')
  expect(await renderedBy(() => document.show(JSON.parse(JSON.stringify(document.shown()))))).toEqual([])
  expect(await renderedBy(() => vi.advanceTimersByTime(60_000))).toEqual(['short 50 p1'])
  expect(await renderedBy(() => vi.advanceTimersByTime(75_000))).toEqual(['short 91 p1'])
  // The next programme has started, but an open tile shows it after a random delay.
  expect(await renderedBy(() => epgStore.setState({ epgTv: [...epgStore.getState().epgTv] }))).toEqual([])
  // A page that opens now shows the current programme.
  expect(await renderedBy(() => mount(<Tile item={items[2]!} />))).toContain('short 0 p2')
  expect(await renderedBy(() => vi.advanceTimersByTime(15_000))).toEqual(['short 0 p2'])
})
