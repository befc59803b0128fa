import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { Event } from '../../app/event'
import { Navigation } from '../../app/routes/navigation'
import { appStore } from '../../app/stores/appStore'
import { contentStore } from '../../app/stores/contentStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { epgStore } from '../../app/stores/epgStore'
import { performanceStore } from '../../app/stores/performanceStore'
import { toastStore } from '../../app/stores/toastStore'
import { uiStore } from '../../app/stores/uiStore'
import { albumAdapter } from '../../content/adapters/audio/albumAdapter'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { buildPlaylistQueue } from '../../content/playback/queueBuilders'
import { files, requests, stubStorage } from '../../content/storage.fixture'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import { type DownloadTask, registryStore, taskKey } from '../../downloads/service/registry'
import { abandonAudioFocus, requestAudioFocus } from '../../player/service/media/audioFocus'
import { getOwner } from '../../profiles/service/owner'
import type { ContentItem } from '../../schemas/contentItem'
import { audioPlayer } from './audioPlayerContext'
import { destroyPlayer, openInMiniPlayer, requestFromNavigation, startPlayer } from './audioService'
import { audioStore } from './audioStore'
import type { AudioContentState, AudioPlayerType } from './audioTypes'
import { audioCore, engine } from './engine.fixture'
import { getNextAudio } from './neighbours'
import { openFullAudioPlayer } from './openFullAudioPlayer'
import { repeat, setShuffleSetting } from './queue'
import { onNextAudio, onPreviousAudio, onSelectedItem, onSwipeCommit } from './steps'
import { onForward, onPause, onPlay, onPlayPause, onRewind, setPlaybackRate } from './transport'

const world = vi.hoisted(() => ({
  written: [] as Record<string, unknown>[],
  stored: [] as object[],
  counted: [] as string[],
  key: (_press: { name: string; phase: string }) => {},
  command: undefined as ((name: string) => void) | undefined,
  pageHide: new Set<() => void>(),
  isLocked: false,
  network: () => {},
}))
vi.mock('./audioCore', () => import('./engine.fixture'))
vi.mock('../../profiles/service/lists/watchings', () => ({
  manageWatching: ({ data, isWatching: _, ...rest }: { data: ContentItem; isWatching: boolean }) =>
    world.written.push({ of: `${data._contentType} ${data._id}`, ...rest }),
  watchingStatus: () => ({ kind: 'children', children: world.stored }),
}))
vi.mock('../../profiles/service/taste/tally', () => ({
  writeRecommendation: ({ contentType }: { contentType: string }) => world.counted.push(contentType),
}))
vi.mock('../../host/input/keys', () => ({ onKey: (key: never) => Object.assign(world, { key }) && (() => {}) }))
vi.mock('../../host/appState', async original => ({
  ...(await original<object>()),
  appState: () => (world.isLocked ? 'background' : 'active'),
  onPageHide: (hear: () => void) => world.pageHide.add(hear) && (() => world.pageHide.delete(hear)),
}))
vi.mock('../../host/reachability', () => ({
  onReachable: (network: never) => Object.assign(world, { network }) && (() => {}),
}))
vi.mock('../../host/mediaSession', () => ({
  showNowPlaying() {},
  showPlaybackState() {},
  onMediaCommand: (command: never) => Object.assign(world, { command }) && (() => (world.command = undefined)),
}))

const units = (id: string, count: number) =>
  Array.from({ length: count }, (_, at) => ({
    _id: `${id}${at + 1}`,
    number: at + 1,
    streams: { url: `http://cdn/${id}${at + 1}.mp3` },
  }))
const item = (_id: string, _contentType: string, more: object) => ({ _id, _contentType, ...more }) as ContentItem
const album = (id: string, count: number, more = {}) => item(id, 'Albums', { songs: units(id, count), ...more })
const urls = (url: string) => ({ standard_url: url, ios_tvos: url, tizen_webos: url })
const station = (id: string) => item(id, 'Radios', { streams: { urls: urls(`http://cdn/${id}.mp3`) } })
const book = item('k', 'Audiobooks', { chapters: units('k', 3) })
const PRICE = { enable: true, currencies: [{ iso3: 'EUR', credits_rented: 2, credits_purchased: 5 }] }

const state = audioStore.getState
const wait = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
async function start(type: AudioPlayerType, contentState: AudioContentState) {
  const isTaken = startPlayer({ type, contentState })
  await wait()
  return isTaken
}
const startAlbum = (first: ContentItem, ...others: ContentItem[]) =>
  start('Albums', { item: first, itemList: [first, ...others], subItems: first.songs })
/** What sounds after each of these steps. */
const heardAfter = (...steps: (() => unknown)[]) => heardEvery(1, ...steps)
async function heardEvery(ms: number, ...steps: (() => unknown)[]) {
  const heard = []
  for (const step of steps) {
    step()
    await wait(ms)
    heard.push(engine.sounds)
  }
  return heard
}
let route = 'Home'
function goTo(name: string) {
  route = name
  Event.emit('routeChange', { route })
}
const showTrailer = (hideNavbar: boolean) => uiStore.setState({ hideNavbar })
const reports = vi.spyOn(Reporting, 'sendReport').mockImplementation(() => {})
vi.spyOn(Navigation, 'getCurrentRoute').mockImplementation(() => ({ name: route, key: '' }))
registerAdapters()

beforeEach(() => {
  vi.useFakeTimers({ now: 1_800_000_000_000 })
  stubStorage()
  appStore.setState(({ application }) => ({ application: { ...application, settings: { allow_watchlist: true } } }))
  contentStore.getState().reset()
  epgStore.getState().reset()
  toastStore.getState().hideToast()
  Object.assign(world, { written: [], stored: [], counted: [] })
  Object.assign(engine, { loads: [], seeks: [] })
  reports.mockClear()
  route = 'Home'
  showTrailer(false)
})
afterEach(() => {
  destroyPlayer()
  vi.useRealTimers()
})

describe('a start', () => {
  test('of the unit that plays changes nothing, and of two in a row only the second is loaded', async () => {
    startPlayer({ type: 'Audiobook', contentState: { item: book } })
    await startAlbum(album('a', 3))
    repeat()
    await startAlbum(album('a', 3))
    expect(engine.loads.map(({ url, type }) => [url, type])).toEqual([['http://cdn/a1.mp3', 'audio/mpeg']])
    expect(state().onRepeat).toBe('on')
  })

  test.each([
    [240, 240],
    [576, undefined],
  ])('of a chapter stored at %i of 600 seconds is loaded at %s', async (position, startAt) => {
    world.stored = [{ _id: 'k1', position, duration: 600 }]
    await start('Audiobook', { item: book })
    expect(engine.source?.startAt).toBe(startAt)
  })

  test.each([
    ['upsell', { upsell: true }],
    ['purchase', { payperview: PRICE }],
  ])('that needs an %s opens it and leaves what plays alone', async (kind, more) => {
    await startAlbum(album('a', 1))
    expect(await startAlbum(album('b', 1, more))).toBe(false)
    expect([state().gate?.kind, engine.sounds, state().contentState?.item?._id]).toEqual([kind, 'a1', 'a'])
  })

  test('of a locked album is silent, asks once, and one right code holds until the service stops', async () => {
    const locked = (id: string) => album(id, 2, { parental: { enabled: true } })
    await startAlbum(album('a', 1))
    await startAlbum(locked('b'))
    expect([engine.sounds, state().paused, state().gate?.kind]).toEqual([undefined, true, 'code'])
    audioStore.setState({ gate: undefined })
    await onNextAudio()
    expect(state().gate).toBeUndefined()
    onPlayPause()
    const { gate } = state()
    expect(await heardAfter(() => gate?.kind === 'code' && gate.goOn())).toEqual(['b2'])
    await startAlbum(locked('c'))
    expect(engine.sounds).toBe('c1')
    audioPlayer.destroyPlayer()
    await startAlbum(locked('c'))
    expect(engine.sounds).toBeUndefined()
  })

  test('after an hour of silence asks for the code again, also for what only stood paused', async () => {
    const locked = (id: string) => album(id, 1, { parental: { enabled: true } })
    await startAlbum(locked('a'))
    const enter = () => {
      const { gate } = state()
      if (gate?.kind === 'code') gate.goOn()
    }
    const passHour = () => vi.setSystemTime(Date.now() + 3_600_000)
    expect(await heardAfter(enter, onPause, passHour, onPlay, enter)).toEqual([
      'a1',
      undefined,
      undefined,
      undefined,
      'a1',
    ])
    onPause()
    passHour()
    await startAlbum(locked('b'))
    expect([engine.sounds, state().gate?.kind]).toEqual([undefined, 'code'])
  })

  test('asks again for what is rated above the album whose code was entered', async () => {
    const ratings = ['12', '18'].map((name, at) => ({ name, type: ['Teens 13+', 'Adults 18+'][at] }))
    appStore.setState(({ application }) => ({ application: { ...application, settings: { agerating: { ratings } } } }))
    const rated = (id: string, rating: string) =>
      album(id, 1, { parental: { enabled: true, ratings: [{ iso3: 'NLD', rating }] } })
    await startAlbum(rated('a', '12'))
    const { gate } = state()
    expect(await heardAfter(() => gate?.kind === 'code' && gate.goOn())).toEqual(['a1'])
    await startAlbum(rated('b', '12'))
    expect(engine.sounds).toBe('b1')
    await startAlbum(rated('c', '18'))
    expect([engine.sounds, state().gate?.kind]).toEqual([undefined, 'code'])
  })

  test('without an address silences the unit before, says so, and can be tried again', async () => {
    await startAlbum(album('a', 1))
    const song = { _id: 'b1', streams: { url: '' } }
    await start('Albums', { item: album('b', 0), subItems: [song] })
    expect([engine.sounds, state().paused, toastStore.getState().current?.variant]).toEqual([undefined, true, 'error'])
    song.streams.url = 'http://cdn/b1.mp3'
    expect(await heardAfter(onPlay)).toEqual(['b1'])
  })

  test('that was shuffled names its own song, and a player that is opened again doesn’t restart it', async () => {
    albumAdapter.playShuffled(album('a', 30))
    startPlayer(requestFromNavigation('Albums'))
    const songs = () =>
      state()
        .contentState?.queue?.entries()
        .map(({ id }) => id) ?? []
    const order = songs()
    expect(await heardAfter(() => {}, onNextAudio)).toEqual(order.slice(0, 2))
    startPlayer(requestFromNavigation('Albums'))
    await wait()
    expect([engine.loads.length, state().isShuffled]).toEqual([2, true])
    setShuffleSetting()
    expect(songs()).toEqual(units('a', 30).map(({ _id }) => _id))
    expect(state().contentState?.subItem?._id).toBe(order[1])
  })

  test('takes away the dialog for the code of the album before', async () => {
    await startAlbum(album('a', 1, { parental: { enabled: true } }), album('b', 1))
    expect([await heardAfter(onNextAudio), state().gate]).toEqual([['b1'], undefined])
  })

  test('by a press goes on with what only stood paused', async () => {
    albumAdapter.setDirectPlayNav(album('a', 1))
    const press = () => openInMiniPlayer('Albums')
    expect(await heardAfter(press, () => goTo('Trailer_Player'), onPause, press)).toEqual(['a1', 'a1', undefined, 'a1'])
    expect(engine.loads).toHaveLength(1)
  })

  test('that still waits for its details is dropped when the profile changes', async () => {
    files.set('albums/details/z_details.json', { _id: 'z', songs: units('z', 1) })
    const stop = Event.subscribe('openAudioMiniPlayer', ({ type }) => openInMiniPlayer(type))
    const press = () => albumAdapter.openMiniPlayer(item('z', 'Albums', {}))
    expect(await heardEvery(1000, () => [press(), audioPlayer.destroyPlayer()], press)).toEqual([undefined, 'z1'])
    stop()
  })

  test.each(['Movie_Player', 'Profiles'])('in the mini player is ignored under %s', async page => {
    albumAdapter.setDirectPlayNav(album('a', 1))
    const open = () => openInMiniPlayer('Albums')
    route = page
    expect(await heardAfter(open, () => goTo('Home'), open)).toEqual([undefined, undefined, 'a1'])
  })

  test('opens the player on a television too weak for sound in the background, and a demotion ends what plays', async () => {
    const setFlag = (backgroundAudio: boolean) =>
      performanceStore.setState(({ flags }) => ({ flags: { ...flags, backgroundAudio } }))
    const opened = vi.spyOn(Navigation, 'navigate').mockImplementation(goTo)
    albumAdapter.setDirectPlayNav(album('a', 1))
    const open = () => openInMiniPlayer('Albums')
    expect(await heardAfter(open, () => setFlag(false), open)).toEqual(['a1', undefined, 'a1'])
    expect(opened.mock.calls).toEqual([['Album_Player', { keepsPause: true }]])
    opened.mockRestore()
    setFlag(true)
  })
})

describe('the queue', () => {
  test('leads through the albums, past the empty, the missing and the unpaid, and fetches each once', async () => {
    const light = (id: string) => item(id, 'Albums', {})
    files.set('albums/details/empty_details.json', { _id: 'empty' })
    files.set('albums/details/z_details.json', { _id: 'z', songs: units('z', 2) })
    files.set('albums/details/dear_details.json', { _id: 'dear', songs: units('dear', 1), payperview: PRICE })
    const passedOver = [light('empty'), light('gone'), album('paid', 1, { payperview: PRICE }), light('dear')]
    await startAlbum(album('a', 2), ...passedOver, light('z'))
    await onNextAudio()
    const looking = getNextAudio()
    await wait(1000)
    expect((await looking)?.subItem?._id).toBe('z1')
    const heard = await heardEvery(1000, engine.end, onNextAudio, onNextAudio, onPreviousAudio, onPreviousAudio)
    expect(heard).toEqual(['z1', 'z2', 'z2', 'z1', 'a2'])
    expect(requests.filter(path => path.includes('/z_'))).toHaveLength(1)
  })

  test('goes on without touching the category that the viewer browses', async () => {
    await startAlbum(album('a', 1), album('b', 1))
    const browsed = { categoryIndex: 2, itemIndex: 4, itemList: [album('z', 1)] }
    albumAdapter.setNavState(browsed)
    expect(await heardAfter(onNextAudio, openFullAudioPlayer)).toEqual(['b1', 'b1'])
    expect(albumAdapter.getNavState()).toMatchObject({ ...browsed, item: { _id: 'b' }, subItem: { _id: 'b1' } })
  })

  test('of two steps that wait for their albums, the later press decides', async () => {
    for (const id of 'ac') files.set(`albums/details/${id}_details.json`, { _id: id, songs: units(id, 1) })
    const itemList = [item('a', 'Albums', {}), album('b', 1), item('c', 'Albums', {})]
    await start('Albums', { item: itemList[1], itemList })
    expect(await heardEvery(1000, () => [engine.end(), onNextAudio(), onPreviousAudio()])).toEqual(['a1'])
    expect(engine.loads).toHaveLength(2)
  })

  test.each([
    ['song', 'a2', 2, 0],
    ['album', 'b1', 1, 0],
    ['turn of the same song', 'a1', 1, 2],
  ])('an end that a seek reaches during a pause leaves the next %s paused', async (_, next, songs, repeats) => {
    await startAlbum(album('a', songs), album('b', 1))
    const heard = await heardAfter(...Array<() => void>(repeats).fill(repeat), onPause, engine.end, onPlay)
    expect(heard.slice(-2)).toEqual([undefined, next])
  })

  test.each([
    ['goes on with the network', () => {}, 'a2'],
    ['stays paused under a film', () => goTo('Movie_Player'), undefined],
  ])('that ran dry without a connection %s', async (_, meanwhile, sounds) => {
    const connected = (isConnectedToNetwork: boolean) => () => deviceStore.setState({ isConnectedToNetwork })
    await startAlbum(album('a', 2))
    const heard = await heardAfter(connected(false), engine.end, meanwhile, connected(true))
    expect([heard, state().paused]).toEqual([['a1', undefined, undefined, sounds], !sounds])
  })

  test('begins without a connection at the first song on the device, past albums that have none there', async () => {
    const kept = { owner: getOwner(), profiles: ['anna'], status: 'done' }
    const tasks = ['c2', 'e1'].map(id => ({ id, ...kept }) as unknown as DownloadTask)
    registryStore.setState({ byKey: new Map(tasks.map(task => [taskKey(task), task])) })
    await startAlbum(album('a', 1), album('b', 1), album('c', 3))
    deviceStore.setState({ isConnectedToNetwork: false })
    await onNextAudio()
    expect(state().contentState?.subItem?._id).toBe('c2')
    for (const begin of [albumAdapter.setDirectPlayNav, albumAdapter.playShuffled]) {
      await startAlbum(album('a', 1))
      begin.call(albumAdapter, album('c', 9))
      startPlayer(requestFromNavigation('Albums'))
      expect(state().contentState?.subItem?._id).toBe('c2')
    }
    // Otherwise it would begin with the newest, the third.
    await start('Podcasts', { item: item('p', 'Podcasts', {}), subItems: units('e', 3).reverse() })
    expect(state().contentState?.subItem?._id).toBe('e1')
    registryStore.setState({ byKey: new Map() })
    deviceStore.setState({ isConnectedToNetwork: true })
  })

  test('repeats an album, or one song without loading it again, which a press on next switches off', async () => {
    await startAlbum(album('a', 2), album('b', 1))
    expect(await heardAfter(repeat, onPreviousAudio, engine.end)).toEqual(['a1', 'a2', 'a1'])
    const { length } = engine.loads
    expect(await heardAfter(repeat, engine.end)).toEqual(['a1', 'a1'])
    expect([engine.loads.length, engine.seeks]).toEqual([length, [0]])
    expect([await heardAfter(onNextAudio), state().onRepeat]).toEqual([['a2'], 'off'])
  })

  test('announces what a press on next plays, also while one song repeats', async () => {
    await startAlbum(album('a', 2), album('b', 1))
    await heardAfter(onNextAudio, repeat, repeat)
    const next = await getNextAudio()
    expect([next?.subItem?._id, await heardAfter(onNextAudio)]).toEqual(['b1', ['b1']])
  })

  test.each(['Albums', 'Playlist'] as const)('with a single song goes round in %s with repeat', async type => {
    const single = album('a', 1)
    const queue = buildPlaylistQueue([{ id: 'a1', type: 'Albums', parent: single, item: single.songs?.[0] }])
    await start(type, { item: single, itemList: [single, album('b', 1)], queue })
    expect(await heardAfter(repeat, engine.end, engine.end)).toEqual(['a1', 'a1', 'a1'])
  })

  test('of a podcast runs towards the newest episode and stands paused after it', async () => {
    const subItems = units('e', 3).reverse()
    await start('Podcasts', { item: item('p', 'Podcasts', {}), subItems, subItemIndex: 1 })
    expect(await heardAfter(() => {}, engine.end, engine.end)).toEqual(['e2', 'e3', undefined])
    expect(state().paused).toBe(true)
  })

  test('of a viewer’s playlist treats each entry as its own kind, and goes round only with repeat', async () => {
    const songs = album('a', 1)
    world.stored = [{ _id: 'k2', position: 100, duration: 600 }]
    const queue = buildPlaylistQueue([
      { id: 'k2', type: 'Audiobooks', parent: book, item: book.chapters?.[1] },
      { id: 'a1', type: 'Albums', parent: songs, item: songs.songs?.[0] },
    ])
    await start('Playlist', { queue })
    setPlaybackRate(1.5)
    expect(engine.source?.startAt).toBe(100)
    engine.reach(120)
    expect(await heardAfter(onNextAudio, onNextAudio, repeat, onNextAudio)).toEqual(['a1', 'a1', 'a1', 'k2'])
    expect(world.written).toEqual([
      { of: 'Audiobooks k', duration: 600, position: 120, chapter: { _id: 'k2', childIndex: 1 } },
    ])
    expect(audioCore().handle.playbackRate).toBe(1)
  })

  test('of a viewer’s playlist opens the offer for a pressed song that isn’t paid for', async () => {
    const parents = [album('a', 1), album('dear', 1, { payperview: PRICE }), album('b', 1)]
    const entries = parents.map(parent => ({ id: `${parent._id}1`, type: 'Albums', parent, item: parent.songs?.[0] }))
    expect(await start('Playlist', { queue: buildPlaylistQueue(entries, 'dear1') })).toBe(false)
    expect([state().gate?.kind, engine.loads]).toEqual(['purchase', []])
  })

  test('a swipe that settles on what plays restarts nothing', async () => {
    await startAlbum(album('a', 3))
    expect([onSwipeCommit('a1'), onSwipeCommit('none')]).toEqual([true, false])
    expect(await heardAfter(() => onSelectedItem('a3'))).toEqual(['a3'])
    expect(engine.loads).toHaveLength(2)
  })

  test('a step to a station without programmes loads the guide, also when there was none', async () => {
    stubStorage(['Radio'])
    const itemList = [station('q'), station('r')]
    await start('Radio', { item: itemList[0], itemList })
    expect(requests).toEqual([])
    await heardAfter(onNextAudio)
    expect(requests).not.toEqual([])
  })

  test('a station that plays past midnight gets the programmes of the new day', async () => {
    const midnight = new Date(2027, 0, 1).getTime()
    vi.setSystemTime(midnight - 60_000)
    stubStorage(['Radio'])
    appStore.setState({ product: { bundles: { radio: ['r1'] } } })
    const guide = (n: string, from: number) => [{ i: 'r', epg: [{ n, s: from / 1000, e: from / 1000 + 3600 }] }]
    files.set('radios/epg/r1_01-1-2027_minified_bundle.json', guide('Early', midnight))
    epgStore.getState().setEpgRadio(guide('Late', midnight - 3_600_000))
    epgStore.setState({ epgLoadedDate: '31-12-2026' })
    await start('Radio', { item: station('r') })
    const program = () => state().contentState?.program?.n
    expect(program()).toBe('Late')
    await wait(101_000)
    expect(program()).toBe('Early')
  })

  test('stations go round, and the programme follows the clock without a new start, on a locked phone too', async () => {
    world.isLocked = true
    onTestFinished(() => void Object.assign(world, { isLocked: false }))
    const now = Date.now() / 1000
    const epg = [
      { n: 'Early', s: now - 100, e: now + 60 },
      { n: 'Late', s: now + 60, e: now + 999 },
    ]
    epgStore.getState().setEpgRadio([{ i: 'r', epg }])
    const itemList = [station('q'), station('r')]
    await start('Radio', { item: itemList[1], itemList })
    const times: number[] = []
    const stop = Event.subscribe('onAudioPlayerTimeUpdate', time => times.push(time))
    engine.reach(3)
    await wait(65_000)
    engine.reach(68)
    stop()
    await start('Radio', { item: itemList[1], itemList, programIndex: 0 })
    expect([times, state().contentState?.program?.n, engine.loads.length]).toEqual([[100, 5], 'Late', 1])
    const drawAnew = () => startPlayer(requestFromNavigation('Radio'))
    expect(await heardAfter(onNextAudio, drawAnew, onPreviousAudio)).toEqual(['q', 'q', 'r'])
    expect(world.written).toEqual([{ of: 'Radios r', duration: 0, position: 68 }])
  })
})

describe('progress', () => {
  const positions = () => world.written.map(({ of, position, song, chapter }) => [of, song ?? chapter, position])

  test('of a song needs ten seconds, or its end', async () => {
    await startAlbum(album('a', 4))
    for (const [ms, leave] of [
      [5000, onNextAudio],
      [12_000, onNextAudio],
      [1000, engine.end],
    ] as const) {
      engine.reach(0)
      await wait(ms)
      engine.reach(ms / 1000)
      await heardAfter(leave)
    }
    // An end that still waits to be written isn't lost.
    destroyPlayer()
    expect(positions()).toEqual([
      ['Albums a', { _id: 'a2', childIndex: 1 }, 12],
      ['Albums a', { _id: 'a3', childIndex: 2 }, 600],
    ])
  })

  test('of a chapter is written every ten seconds and when it is cut short, never for one that wasn’t heard', async () => {
    await start('Audiobook', { item: book })
    engine.reach(1)
    await wait(10_000)
    engine.reach(11)
    engine.reach(12)
    await heardAfter(onNextAudio, onNextAudio)
    engine.reach(7)
    await startAlbum(album('a', 1))
    expect(positions()).toEqual([
      ['Audiobooks k', { _id: 'k1', childIndex: 0 }, 11],
      ['Audiobooks k', { _id: 'k1', childIndex: 0 }, 12],
      ['Audiobooks k', { _id: 'k3', childIndex: 2 }, 7],
    ])
  })

  test('of a chapter is written every ten seconds also once the clock was set back', async () => {
    await start('Audiobook', { item: book })
    engine.reach(1)
    vi.setSystemTime(Date.now() - 3_600_000)
    await wait(10_000)
    engine.reach(11)
    expect(positions().map(([, , position]) => position)).toEqual([11])
  })

  test('counts for the taste of the profile once for each episode, and not for chapters', async () => {
    await start('Podcasts', { item: item('p', 'Podcasts', {}), subItems: units('e', 2), subItemIndex: 1 })
    engine.reach(1)
    await wait(30_000)
    engine.reach(30)
    expect(world.counted).toEqual(['Podcasts'])
    await heardAfter(onNextAudio)
    engine.reach(1)
    await start('Audiobook', { item: book })
    engine.reach(1)
    destroyPlayer()
    expect(world.counted).toEqual(['Podcasts', 'Podcasts'])
  })

  test('of a page that goes is written at once, but not again what has stood still since', async () => {
    const hidePage = () => [...world.pageHide].map(hear => hear())
    await start('Audiobook', { item: book })
    engine.reach(5)
    await heardAfter(engine.end)
    engine.reach(3)
    hidePage()
    expect(world.written.map(({ position }) => position)).toEqual([600, 3])
    // Another device may have gone on meanwhile.
    onPause()
    hidePage()
    await startAlbum(album('a', 1))
    expect(world.written).toHaveLength(2)
  })

  test('of a paused chapter is written at once, and then follows the device that goes on with it', async () => {
    await start('Audiobook', { item: book })
    engine.reach(60)
    onPause()
    // What the engine still tells of the pause itself is no new place.
    engine.events.emit('timeupdate', { currentTime: 60.2 })
    world.stored = [{ _id: 'k1', position: 400, duration: 600 }]
    for (const hear of world.pageHide) hear()
    expect(positions().map(([, , position]) => position)).toEqual([60])
    onPlay()
    expect(engine.seeks).toEqual([400])
    engine.reach(410)
    onPause()
    destroyPlayer()
    expect(positions().map(([, , position]) => position)).toEqual([60, 410])
  })

  test('is written when the choice of a profile stops the service', async () => {
    await start('Audiobook', { item: book })
    engine.reach(42)
    goTo('Profiles')
    expect([positions()[0]?.[2], engine.source, state().type]).toEqual([42, undefined, undefined])
  })
})

describe('while it plays', () => {
  beforeEach(async () => {
    files.set('albums/details/b_details.json', { _id: 'b', songs: units('b', 1) })
    await startAlbum(album('a', 1), item('b', 'Albums', {}))
    engine.reach(40, 100)
  })

  test('steps add up, move the engine once and send one report; the sound comes back a second later', async () => {
    for (let press = 0; press < 3; press++) {
      onForward(10)
      await wait(200)
      engine.events.emit('timeupdate', { currentTime: 40 })
    }
    await wait(700)
    expect([engine.seeks, engine.sounds]).toEqual([[70], undefined])
    await wait(100)
    expect(engine.sounds).toBe('a1')
    expect(reports.mock.calls).toEqual([['action', { actionType: 'Player Forward' }]])
    for (const step of [onForward, onRewind]) await heardAfter(() => step(500)).then(() => wait(500))
    expect(engine.seeks).toEqual([70, 99.9, 0])
  })

  const video = { isAudible: true, pause() {} }
  test.each([
    ['the viewer', onPlayPause],
    ['a film’s page', () => goTo('Movie_Player')],
    ['a trailer', () => [showTrailer(false), showTrailer(true)]],
    ['a video with sound', () => [requestAudioFocus(video), abandonAudioFocus(video)]],
  ])('a pause by %s holds over a seek, and over an album that is still on its way', async (_, pause) => {
    onForward(10)
    pause()
    await wait(2000)
    expect([engine.sounds, engine.seeks]).toEqual([undefined, [50]])
    onPlay()
    void onNextAudio()
    pause()
    await wait(10)
    expect([engine.source?.url, engine.sounds, state().paused]).toEqual(['http://cdn/b1.mp3', undefined, true])
  })

  test('a muted video leaves it alone, and play pauses only a video with sound', () => {
    const videos = [false, true].map(isAudible => ({ isAudible, pause: vi.fn() }))
    requestAudioFocus(videos[0]!)
    expect(engine.sounds).toBe('a1')
    requestAudioFocus(videos[1]!)
    onPlay()
    expect(videos.map(({ pause }) => pause.mock.calls.length)).toEqual([0, 1])
    videos.forEach(abandonAudioFocus)
  })

  test.each([
    ['goes on with the network', () => {}, 'a1'],
    ['stays paused if the viewer said so', onPause, undefined],
  ])('a broken stream is tried again at its position, gives up, and %s', async (_, meanwhile, sounds) => {
    for (let tries = 0; tries < 3; tries++) {
      expect(state().paused).toBe(false)
      engine.fail()
      await wait(2000)
    }
    expect([state().paused, toastStore.getState().current?.variant]).toEqual([true, 'error'])
    expect(engine.loads.map(({ startAt }) => startAt)).toEqual([undefined, 40, 40])
    meanwhile()
    expect(await heardAfter(() => world.network())).toEqual([sounds])
  })

  test('songs that their host has no more go on where the details of their album have them by now', async () => {
    await startAlbum(album('c', 2))
    engine.reach(40)
    const songs = ['c1', 'c2'].map(_id => ({ _id, streams: { url: `http://new/moved_${_id}.mp3` } }))
    files.set('albums/details/c_details.json', { _id: 'c', songs })
    engine.fail()
    await wait(2000)
    expect([engine.sounds, engine.source?.startAt]).toEqual(['moved_c1', 40])
    expect(await heardAfter(onNextAudio)).toEqual(['moved_c2'])
  })

  test('a step back while a broken stream is loading again isn’t lost', async () => {
    engine.fail()
    await wait(600)
    onRewind(10)
    await wait(1100)
    engine.reach(40, 100)
    expect([engine.loads.at(-1)?.startAt, engine.seeks]).toEqual([40, [30]])
  })

  test('a line that only goes quiet counts as broken', async () => {
    engine.events.emit('waiting', {})
    await wait(16_000)
    expect(engine.loads.map(({ startAt }) => startAt)).toEqual([undefined, 40])
  })

  test('a press that arrives as a key and from the system acts once, two presses twice', async () => {
    const key = () => world.key({ name: 'playPause', phase: 'down' })
    const system = (name: string) => () => world.command?.(name)
    expect(await heardAfter(system('pause'), key, key, system('pause'))).toEqual([undefined, undefined, 'a1', 'a1'])
    expect(await heardAfter(key, key)).toEqual([undefined, 'a1'])
  })

  test('the keys report on the player’s own page, not while the viewer browses', async () => {
    const key = (name: string) => () => world.key({ name, phase: 'down' })
    const presses = [key('pause'), key('play'), key('playPause'), key('playPause')]
    expect(await heardAfter(...presses)).toEqual([undefined, 'a1', undefined, 'a1'])
    expect(reports).not.toHaveBeenCalled()
    goTo('Album_Player')
    expect(await heardAfter(...presses)).toEqual([undefined, 'a1', undefined, 'a1'])
    expect(reports.mock.calls).toEqual(presses.map(() => ['action', { actionType: 'Player Paused' }]))
  })

  test('the keys are the trailer’s until it has ended', async () => {
    const key = () => world.key({ name: 'playPause', phase: 'down' })
    const steps = [() => showTrailer(true), key, () => showTrailer(false), key]
    expect(await heardAfter(...steps)).toEqual([undefined, undefined, undefined, 'a1'])
  })
})

describe('a station', () => {
  const bySystem = () => {
    engine.paused = false
    engine.events.emit('play', {})
  }
  beforeEach(async () => {
    await start('Radio', { item: station('r') })
    engine.reach(30)
  })

  test.each([
    ['five seconds goes on', 5, 0, 1],
    ['twenty minutes is back with what is on air', 1200, 0, 2],
    ['twenty minutes, but of a file with an end, goes on', 1200, 300, 1],
  ])('after a pause of %s', async (_, seconds, duration, loads) => {
    audioCore().core.duration = duration
    for (const play of [onPlay, bySystem]) {
      engine.loads = []
      engine.reach(31)
      onPause()
      await wait(seconds * 1000)
      expect(await heardAfter(play)).toEqual(['r'])
      expect(engine.loads).toHaveLength(loads - 1)
    }
    audioCore().core.duration = 0
  })

  test('that was paused before it sounded is tuned in anew after a long pause', async () => {
    await start('Radio', { item: station('late') })
    engine.loads = []
    onPause()
    await wait(1_200_000)
    expect([await heardAfter(onPlay), engine.loads.length]).toEqual([['late'], 1])
  })

  test('that breaks off is tuned in where the operator has moved it', async () => {
    contentStore.setState({ radioListFlat: new Map([['r', station('moved')]]) })
    engine.fail()
    await wait(2000)
    expect(engine.sounds).toBe('moved')
  })

  test.each([
    ['comes back by itself', () => {}, 'r'],
    ['stays paused if the viewer said so', onPause, undefined],
  ])('that was gone for minutes %s', async (_, meanwhile, sounds) => {
    const said: unknown[] = []
    for (let tries = 0; tries < 12; tries++) {
      engine.fail()
      await wait(16_000)
      said.push(toastStore.getState().current?.variant)
      toastStore.getState().hideToast()
    }
    engine.fail()
    expect([state().paused, said.filter(Boolean)]).toEqual([true, ['error']])
    meanwhile()
    expect(await heardEvery(16_000, () => {})).toEqual([sounds])
  })
})

test('episodes of a feed that share their progress are told apart', async () => {
  const subItems = [
    { uid: 'u', entryId: 'u-2', url: 'http://cdn/f2.mp3' },
    { uid: 'u', entryId: 'u', url: 'http://cdn/f1.mp3' },
  ]
  const open = (at: number) =>
    startPlayer({
      type: 'Feed',
      contentState: { item: item('f', 'RSSFeeds', {}), subItems, subItem: subItems[at], subItemIndex: at },
    })
  expect(
    await heardAfter(
      () => open(1),
      onNextAudio,
      () => open(1),
      () => onSelectedItem('u-2'),
    ),
  ).toEqual(['f1', 'f2', 'f1', 'f2'])
  engine.reach(30)
  destroyPlayer()
  expect(world.written.at(-1)).toMatchObject({ of: 'RSSFeeds f', feedItem: { _id: 'u', childIndex: 0 } })
})
