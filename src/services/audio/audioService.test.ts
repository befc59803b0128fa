import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { Event } from '../../base/app/event'
import { Navigation } from '../../base/app/routes/navigation'
import { appStore } from '../../base/app/stores/appStore'
import { contentStore } from '../../base/app/stores/contentStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { epgStore } from '../../base/app/stores/epgStore'
import { performanceStore } from '../../base/app/stores/performanceStore'
import { toastStore } from '../../base/app/stores/toastStore'
import { uiStore } from '../../base/app/stores/uiStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import { albumAdapter } from '../content/adapters/audio/albumAdapter'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { buildPlaylistQueue } from '../content/playback/queueBuilders'
import { files, requests, stubStorage } from '../content/storage.fixture'
import { Reporting } from '../diagnostics/reports/Reporting'
import { type DownloadTask, registryStore, taskKey } from '../downloads/registry'
import { requestAudioFocus } from '../player/media/audioFocus'
import { mediaCores } from '../player/media/mediaCores'
import { getOwner } from '../profiles/owner'
import { getNextAudio } from './adjacentAudio'
import { audioPlayer } from './audioPlayer'
import { destroyPlayer, openInMiniPlayer, startPlayer, takeStartRequest } from './audioService'
import { audioStore } from './audioStore'
import { audioCore, engine } from './engine.fixture'
import { openFullAudioPlayer } from './openFullAudioPlayer'
import { repeat, setShuffleSetting } from './queue'
import { onNextAudio, onPreviousAudio, onSelectedItem, onSwipeCommit } from './skip'
import { onForward, onPause, onPlay, onPlayPause, onRewind, setPlaybackRate } from './transport'
import type { AudioContentState, AudioPlayerType } from './types'

const mocks = vi.hoisted(() => ({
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
vi.mock('../profiles/lists/watchings', () => ({
  manageWatching: ({ data, isWatching: _, ...rest }: { data: ContentItem; isWatching: boolean }) =>
    mocks.written.push({ of: `${data._contentType} ${data._id}`, ...rest }),
  watchingStatus: () => ({ kind: 'children', children: mocks.stored }),
}))
vi.mock('../profiles/taste/tally', () => ({
  writeRecommendation: ({ contentType }: { contentType: string }) => mocks.counted.push(contentType),
}))
vi.mock('../../base/host/input/keys', () => ({ onKey: (key: never) => Object.assign(mocks, { key }) && (() => {}) }))
vi.mock('../../base/host/appState', async original => ({
  ...(await original<object>()),
  appState: () => (mocks.isLocked ? 'background' : 'active'),
  onPageHide: (listener: () => void) => mocks.pageHide.add(listener) && (() => mocks.pageHide.delete(listener)),
}))
vi.mock('../../base/host/reachability', () => ({
  onReachable: (network: never) => Object.assign(mocks, { network }) && (() => {}),
}))
vi.mock('../../base/host/mediaSession', () => ({
  showNowPlaying() {},
  showPlaybackState() {},
  onMediaCommand: (command: never) => Object.assign(mocks, { command }) && (() => (mocks.command = undefined)),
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
  const hasStarted = startPlayer({ type, contentState })
  await wait()
  return hasStarted
}
const startAlbum = (first: ContentItem, ...others: ContentItem[]) =>
  start('Albums', { item: first, itemList: [first, ...others], subItems: first.songs })
/** The name of the file that is playing after each step. */
const playingAfter = (...steps: (() => unknown)[]) => playingAfterEach(1, ...steps)
async function playingAfterEach(ms: number, ...steps: (() => unknown)[]) {
  const playing = []
  for (const step of steps) {
    step()
    await wait(ms)
    playing.push(engine.playingFile)
  }
  return playing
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
  Object.assign(mocks, { written: [], stored: [], counted: [] })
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
  test('of the playing unit changes nothing, and of two starts in a row only the second one loads', async () => {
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
  ])('of a chapter with a saved position of %i in 600 seconds begins at %s', async (position, startAt) => {
    mocks.stored = [{ _id: 'k1', position, duration: 600 }]
    await start('Audiobook', { item: book })
    expect(engine.source?.startAt).toBe(startAt)
  })

  test.each([
    ['upsell', { upsell: true }],
    ['purchase', { payperview: PRICE }],
  ])('of a title that needs an %s opens that dialog, and leaves the playing unit alone', async (kind, more) => {
    await startAlbum(album('a', 1))
    expect(await startAlbum(album('b', 1, more))).toBe(false)
    expect([state().gate?.kind, engine.playingFile, state().contentState?.item?._id]).toEqual([kind, 'a1', 'a'])
  })

  test('of a locked album is silent and asks for the code once; a correct code is valid until the service stops', async () => {
    const locked = (id: string) => album(id, 2, { parental: { enabled: true } })
    await startAlbum(album('a', 1))
    await startAlbum(locked('b'))
    expect([engine.playingFile, state().paused, state().gate?.kind]).toEqual([undefined, true, 'code'])
    audioStore.setState({ gate: undefined })
    await onNextAudio()
    expect(state().gate).toBeUndefined()
    onPlayPause()
    const { gate } = state()
    expect(await playingAfter(() => gate?.kind === 'code' && gate.goOn())).toEqual(['b2'])
    await startAlbum(locked('c'))
    expect(engine.playingFile).toBe('c1')
    audioPlayer.destroyPlayer()
    await startAlbum(locked('c'))
    expect(engine.playingFile).toBeUndefined()
  })

  test('after an hour of silence asks for the code again, also for a unit that was only paused', async () => {
    const locked = (id: string) => album(id, 1, { parental: { enabled: true } })
    await startAlbum(locked('a'))
    const enter = () => {
      const { gate } = state()
      if (gate?.kind === 'code') gate.goOn()
    }
    const passHour = () => vi.setSystemTime(Date.now() + 3_600_000)
    expect(await playingAfter(enter, onPause, passHour, onPlay, enter)).toEqual([
      'a1',
      undefined,
      undefined,
      undefined,
      'a1',
    ])
    onPause()
    passHour()
    await startAlbum(locked('b'))
    expect([engine.playingFile, state().gate?.kind]).toEqual([undefined, 'code'])
  })

  test('of an album with a higher rating than the unlocked one asks for the code again', async () => {
    const ratings = ['12', '18'].map((name, at) => ({ name, type: ['Teens 13+', 'Adults 18+'][at] }))
    appStore.setState(({ application }) => ({ application: { ...application, settings: { agerating: { ratings } } } }))
    const rated = (id: string, rating: string) =>
      album(id, 1, { parental: { enabled: true, ratings: [{ iso3: 'NLD', rating }] } })
    await startAlbum(rated('a', '12'))
    const { gate } = state()
    expect(await playingAfter(() => gate?.kind === 'code' && gate.goOn())).toEqual(['a1'])
    await startAlbum(rated('b', '12'))
    expect(engine.playingFile).toBe('b1')
    await startAlbum(rated('c', '18'))
    expect([engine.playingFile, state().gate?.kind]).toEqual([undefined, 'code'])
  })

  test('of a unit without an address stops the previous unit, shows an error, and can be retried', async () => {
    await startAlbum(album('a', 1))
    const song = { _id: 'b1', streams: { url: '' } }
    await start('Albums', { item: album('b', 0), subItems: [song] })
    expect([engine.playingFile, state().paused, toastStore.getState().current?.variant]).toEqual([
      undefined,
      true,
      'error',
    ])
    song.streams.url = 'http://cdn/b1.mp3'
    expect(await playingAfter(onPlay)).toEqual(['b1'])
  })

  test('with shuffle begins with the first song of the queue, and opening the player again doesn’t restart it', async () => {
    albumAdapter.playShuffled(album('a', 30))
    startPlayer(takeStartRequest('Albums'))
    const songs = () =>
      state()
        .contentState?.queue?.entries()
        .map(({ id }) => id) ?? []
    const shuffledSongs = songs()
    expect(await playingAfter(() => {}, onNextAudio)).toEqual(shuffledSongs.slice(0, 2))
    startPlayer(takeStartRequest('Albums'))
    await wait()
    expect([engine.loads.length, state().isShuffled]).toEqual([2, true])
    setShuffleSetting()
    expect(songs()).toEqual(units('a', 30).map(({ _id }) => _id))
    expect(state().contentState?.subItem?._id).toBe(shuffledSongs[1])
  })

  test('of an unlocked album closes the dialog for the code of the previous one', async () => {
    await startAlbum(album('a', 1, { parental: { enabled: true } }), album('b', 1))
    expect([await playingAfter(onNextAudio), state().gate]).toEqual([['b1'], undefined])
  })

  test('of a unit that is only paused resumes it without loading it again', async () => {
    albumAdapter.setDirectPlayNav(album('a', 1))
    const press = () => openInMiniPlayer('Albums')
    expect(await playingAfter(press, () => goTo('Trailer_Player'), onPause, press)).toEqual([
      'a1',
      'a1',
      undefined,
      'a1',
    ])
    expect(engine.loads).toHaveLength(1)
  })

  test('that waits for details is dropped when the profile changes', async () => {
    files.set('albums/details/z_details.json', { _id: 'z', songs: units('z', 1) })
    const stop = Event.subscribe('openAudioMiniPlayer', ({ type }) => openInMiniPlayer(type))
    const press = () => albumAdapter.openMiniPlayer(item('z', 'Albums', {}))
    expect(await playingAfterEach(1000, () => [press(), audioPlayer.destroyPlayer()], press)).toEqual([undefined, 'z1'])
    stop()
  })

  test.each(['Movie_Player', 'Profiles'])('in the mini player is ignored while %s is in front', async page => {
    albumAdapter.setDirectPlayNav(album('a', 1))
    const open = () => openInMiniPlayer('Albums')
    route = page
    expect(await playingAfter(open, () => goTo('Home'), open)).toEqual([undefined, undefined, 'a1'])
  })

  test('in the mini player opens the page if background audio is disabled; disabling it stops playback', async () => {
    const setFlag = (backgroundAudio: boolean) =>
      performanceStore.setState(({ flags }) => ({ flags: { ...flags, backgroundAudio } }))
    const opened = vi.spyOn(Navigation, 'navigate').mockImplementation(goTo)
    albumAdapter.setDirectPlayNav(album('a', 1))
    const open = () => openInMiniPlayer('Albums')
    expect(await playingAfter(open, () => setFlag(false), open)).toEqual(['a1', undefined, 'a1'])
    expect(opened.mock.calls).toEqual([['Album_Player', { keepsPause: true }]])
    opened.mockRestore()
    setFlag(true)
  })
})

describe('the queue', () => {
  test('continues with the next album, skips empty, missing and unpaid ones, and fetches each album once', async () => {
    const withoutSongs = (id: string) => item(id, 'Albums', {})
    files.set('albums/details/empty_details.json', { _id: 'empty' })
    files.set('albums/details/z_details.json', { _id: 'z', songs: units('z', 2) })
    files.set('albums/details/dear_details.json', { _id: 'dear', songs: units('dear', 1), payperview: PRICE })
    const skippedAlbums = [
      withoutSongs('empty'),
      withoutSongs('gone'),
      album('paid', 1, { payperview: PRICE }),
      withoutSongs('dear'),
    ]
    await startAlbum(album('a', 2), ...skippedAlbums, withoutSongs('z'))
    await onNextAudio()
    const nextAudio = getNextAudio()
    await wait(1000)
    expect((await nextAudio)?.subItem?._id).toBe('z1')
    const playingFiles = await playingAfterEach(
      1000,
      engine.end,
      onNextAudio,
      onNextAudio,
      onPreviousAudio,
      onPreviousAudio,
    )
    expect(playingFiles).toEqual(['z1', 'z2', 'z2', 'z1', 'a2'])
    expect(requests.filter(path => path.includes('/z_'))).toHaveLength(1)
  })

  test('continues without changing the category that the viewer is browsing', async () => {
    await startAlbum(album('a', 1), album('b', 1))
    const browsed = { categoryIndex: 2, itemIndex: 4, itemList: [album('z', 1)] }
    albumAdapter.setNavState(browsed)
    expect(await playingAfter(onNextAudio, openFullAudioPlayer)).toEqual(['b1', 'b1'])
    expect(albumAdapter.getNavState()).toMatchObject({ ...browsed, item: { _id: 'b' }, subItem: { _id: 'b1' } })
  })

  test('carries out only the later one of two skips that wait for album details', async () => {
    for (const id of 'ac') files.set(`albums/details/${id}_details.json`, { _id: id, songs: units(id, 1) })
    const itemList = [item('a', 'Albums', {}), album('b', 1), item('c', 'Albums', {})]
    await start('Albums', { item: itemList[1], itemList })
    expect(await playingAfterEach(1000, () => [engine.end(), onNextAudio(), onPreviousAudio()])).toEqual(['a1'])
    expect(engine.loads).toHaveLength(2)
  })

  test.each([
    ['song', 'a2', 2, 0],
    ['album', 'b1', 1, 0],
    ['repetition of the same song', 'a1', 1, 2],
  ])('leaves the next %s paused when a seek reaches the end during a pause', async (_, next, songs, repeats) => {
    await startAlbum(album('a', songs), album('b', 1))
    const playingFiles = await playingAfter(...Array<() => void>(repeats).fill(repeat), onPause, engine.end, onPlay)
    expect(playingFiles.slice(-2)).toEqual([undefined, next])
  })

  test.each([
    ['continues when the connection is back', () => {}, 'a2'],
    ['stays paused if a film has been opened', () => goTo('Movie_Player'), undefined],
  ])('that has ended for lack of a connection %s', async (_, meanwhile, playingFile) => {
    const connected = (isConnectedToNetwork: boolean) => () => deviceStore.setState({ isConnectedToNetwork })
    await startAlbum(album('a', 2))
    const playingFiles = await playingAfter(connected(false), engine.end, meanwhile, connected(true))
    expect([playingFiles, state().paused]).toEqual([['a1', undefined, undefined, playingFile], !playingFile])
  })

  test('only plays downloaded units without a connection, and skips albums that have none', async () => {
    const downloaded = { owner: getOwner(), profiles: ['anna'], status: 'done' }
    const tasks = ['c2', 'e1'].map(id => ({ id, ...downloaded }) as unknown as DownloadTask)
    registryStore.setState({ byKey: new Map(tasks.map(task => [taskKey(task), task])) })
    await startAlbum(album('a', 1), album('b', 1), album('c', 3))
    deviceStore.setState({ isConnectedToNetwork: false })
    await onNextAudio()
    expect(state().contentState?.subItem?._id).toBe('c2')
    for (const start of [albumAdapter.setDirectPlayNav, albumAdapter.playShuffled]) {
      await startAlbum(album('a', 1))
      start.call(albumAdapter, album('c', 9))
      startPlayer(takeStartRequest('Albums'))
      expect(state().contentState?.subItem?._id).toBe('c2')
    }
    // Online, the podcast would start with its newest episode, the third.
    await start('Podcasts', { item: item('p', 'Podcasts', {}), subItems: units('e', 3).reverse() })
    expect(state().contentState?.subItem?._id).toBe('e1')
    registryStore.setState({ byKey: new Map() })
    deviceStore.setState({ isConnectedToNetwork: true })
  })

  test('repeats an album, or a single song without loading it again, until the listener presses next', async () => {
    await startAlbum(album('a', 2), album('b', 1))
    expect(await playingAfter(repeat, onPreviousAudio, engine.end)).toEqual(['a1', 'a2', 'a1'])
    const { length } = engine.loads
    expect(await playingAfter(repeat, engine.end)).toEqual(['a1', 'a1'])
    expect([engine.loads.length, engine.seeks]).toEqual([length, [0]])
    expect([await playingAfter(onNextAudio), state().onRepeat]).toEqual([['a2'], 'off'])
  })

  test('announces the unit that a press on next will play, also while a single song repeats', async () => {
    await startAlbum(album('a', 2), album('b', 1))
    await playingAfter(onNextAudio, repeat, repeat)
    const next = await getNextAudio()
    expect([next?.subItem?._id, await playingAfter(onNextAudio)]).toEqual(['b1', ['b1']])
  })

  test.each(['Albums', 'Playlist'] as const)('with a single song repeats it in %s when repeat is on', async type => {
    const single = album('a', 1)
    const queue = buildPlaylistQueue([{ id: 'a1', type: 'Albums', parent: single, item: single.songs?.[0] }])
    await start(type, { item: single, itemList: [single, album('b', 1)], queue })
    expect(await playingAfter(repeat, engine.end, engine.end)).toEqual(['a1', 'a1', 'a1'])
  })

  test('of a podcast plays towards the newest episode and stays paused after it', async () => {
    const subItems = units('e', 3).reverse()
    await start('Podcasts', { item: item('p', 'Podcasts', {}), subItems, subItemIndex: 1 })
    expect(await playingAfter(() => {}, engine.end, engine.end)).toEqual(['e2', 'e3', undefined])
    expect(state().paused).toBe(true)
  })

  test('of a viewer’s playlist treats each entry by its own type, and starts over only when repeat is on', async () => {
    const songs = album('a', 1)
    mocks.stored = [{ _id: 'k2', position: 100, duration: 600 }]
    const queue = buildPlaylistQueue([
      { id: 'k2', type: 'Audiobooks', parent: book, item: book.chapters?.[1] },
      { id: 'a1', type: 'Albums', parent: songs, item: songs.songs?.[0] },
    ])
    await start('Playlist', { queue })
    setPlaybackRate(1.5)
    expect(engine.source?.startAt).toBe(100)
    engine.reach(120)
    expect(await playingAfter(onNextAudio, onNextAudio, repeat, onNextAudio)).toEqual(['a1', 'a1', 'a1', 'k2'])
    expect(mocks.written).toEqual([
      { of: 'Audiobooks k', duration: 600, position: 120, chapter: { _id: 'k2', childIndex: 1 } },
    ])
    expect(audioCore().handle.playbackRate).toBe(1)
  })

  test('of a viewer’s playlist opens the offer when an unpaid song is pressed', async () => {
    const parents = [album('a', 1), album('dear', 1, { payperview: PRICE }), album('b', 1)]
    const entries = parents.map(parent => ({ id: `${parent._id}1`, type: 'Albums', parent, item: parent.songs?.[0] }))
    expect(await start('Playlist', { queue: buildPlaylistQueue(entries, 'dear1') })).toBe(false)
    expect([state().gate?.kind, engine.loads]).toEqual(['purchase', []])
  })

  test('doesn’t restart the playing song when a swipe settles on it', async () => {
    await startAlbum(album('a', 3))
    expect([onSwipeCommit('a1'), onSwipeCommit('none')]).toEqual([true, false])
    expect(await playingAfter(() => onSelectedItem('a3'))).toEqual(['a3'])
    expect(engine.loads).toHaveLength(2)
  })

  test('loads the guide when a skip leads to a station without programmes, even if no guide was loaded before', async () => {
    stubStorage(['Radio'])
    const itemList = [station('q'), station('r')]
    await start('Radio', { item: itemList[0], itemList })
    expect(requests).toEqual([])
    await playingAfter(onNextAudio)
    expect(requests).not.toEqual([])
  })

  test('shows the programmes of the new day when a station plays past midnight', async () => {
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

  test('of stations starts over at its end, and updates the programme on air without a restart, also on a locked phone', async () => {
    mocks.isLocked = true
    onTestFinished(() => void Object.assign(mocks, { isLocked: false }))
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
    const reopen = () => startPlayer(takeStartRequest('Radio'))
    expect(await playingAfter(onNextAudio, reopen, onPreviousAudio)).toEqual(['q', 'q', 'r'])
    expect(mocks.written).toEqual([{ of: 'Radios r', duration: 0, position: 68 }])
  })
})

describe('progress', () => {
  const positions = () => mocks.written.map(({ of, position, song, chapter }) => [of, song ?? chapter, position])

  test('of a song is saved after ten seconds, or at its end', async () => {
    await startAlbum(album('a', 4))
    for (const [ms, leave] of [
      [5000, onNextAudio],
      [12_000, onNextAudio],
      [1000, engine.end],
    ] as const) {
      engine.reach(0)
      await wait(ms)
      engine.reach(ms / 1000)
      await playingAfter(leave)
    }
    // The delayed save of a song that has ended isn't lost.
    destroyPlayer()
    expect(positions()).toEqual([
      ['Albums a', { _id: 'a2', childIndex: 1 }, 12],
      ['Albums a', { _id: 'a3', childIndex: 2 }, 600],
    ])
  })

  test('of a chapter is saved every ten seconds and when it is interrupted, but never for a chapter that didn’t play', async () => {
    await start('Audiobook', { item: book })
    engine.reach(1)
    await wait(10_000)
    engine.reach(11)
    engine.reach(12)
    await playingAfter(onNextAudio, onNextAudio)
    engine.reach(7)
    await startAlbum(album('a', 1))
    expect(positions()).toEqual([
      ['Audiobooks k', { _id: 'k1', childIndex: 0 }, 11],
      ['Audiobooks k', { _id: 'k1', childIndex: 0 }, 12],
      ['Audiobooks k', { _id: 'k3', childIndex: 2 }, 7],
    ])
  })

  test('of a chapter is still saved every ten seconds after the clock was set back', async () => {
    await start('Audiobook', { item: book })
    engine.reach(1)
    vi.setSystemTime(Date.now() - 3_600_000)
    await wait(10_000)
    engine.reach(11)
    expect(positions().map(([, , position]) => position)).toEqual([11])
  })

  test('counts for recommendations once per episode, and not for chapters', async () => {
    await start('Podcasts', { item: item('p', 'Podcasts', {}), subItems: units('e', 2), subItemIndex: 1 })
    engine.reach(1)
    await wait(30_000)
    engine.reach(30)
    expect(mocks.counted).toEqual(['Podcasts'])
    await playingAfter(onNextAudio)
    engine.reach(1)
    await start('Audiobook', { item: book })
    engine.reach(1)
    destroyPlayer()
    expect(mocks.counted).toEqual(['Podcasts', 'Podcasts'])
  })

  test('is saved at once when the page closes, unless that position was saved already', async () => {
    const hidePage = () => [...mocks.pageHide].map(listener => listener())
    await start('Audiobook', { item: book })
    engine.reach(5)
    await playingAfter(engine.end)
    engine.reach(3)
    hidePage()
    expect(mocks.written.map(({ position }) => position)).toEqual([600, 3])
    // A position that is saved already isn't saved again.
    onPause()
    hidePage()
    await startAlbum(album('a', 1))
    expect(mocks.written).toHaveLength(2)
  })

  test('of a paused chapter is saved at once, and playback then continues from the position of another device', async () => {
    await start('Audiobook', { item: book })
    engine.reach(60)
    onPause()
    // A last time update of the engine after the pause isn't a new position.
    engine.events.emit('timeupdate', { currentTime: 60.2 })
    mocks.stored = [{ _id: 'k1', position: 400, duration: 600 }]
    for (const listener of mocks.pageHide) listener()
    expect(positions().map(([, , position]) => position)).toEqual([60])
    onPlay()
    expect(engine.seeks).toEqual([400])
    engine.reach(410)
    onPause()
    destroyPlayer()
    expect(positions().map(([, , position]) => position)).toEqual([60, 410])
  })

  test('is saved when opening the profile selection stops the service', async () => {
    await start('Audiobook', { item: book })
    engine.reach(42)
    goTo('Profiles')
    expect([positions()[0]?.[2], engine.source, state().type]).toEqual([42, undefined, undefined])
  })
})

describe('during playback', () => {
  beforeEach(async () => {
    files.set('albums/details/b_details.json', { _id: 'b', songs: units('b', 1) })
    await startAlbum(album('a', 1), item('b', 'Albums', {}))
    engine.reach(40, 100)
  })

  test('repeated seeks add up, move the engine once and send one report; playback resumes a second later', async () => {
    for (let press = 0; press < 3; press++) {
      onForward(10)
      await wait(200)
      engine.events.emit('timeupdate', { currentTime: 40 })
    }
    await wait(700)
    expect([engine.seeks, engine.playingFile]).toEqual([[70], undefined])
    await wait(100)
    expect(engine.playingFile).toBe('a1')
    expect(reports.mock.calls).toEqual([['action', { actionType: 'Player Forward' }]])
    for (const step of [onForward, onRewind]) await playingAfter(() => step(500)).then(() => wait(500))
    expect(engine.seeks).toEqual([70, 99.9, 0])
  })

  test.each([
    ['the viewer', onPlayPause],
    ['a film’s page', () => goTo('Movie_Player')],
    ['a trailer', () => [showTrailer(false), showTrailer(true)]],
    ['a video with sound', () => requestAudioFocus({ isAudible: true })],
  ])('a pause by %s outlasts a pending seek and an album that is still loading', async (_, pause) => {
    onForward(10)
    pause()
    await wait(2000)
    expect([engine.playingFile, engine.seeks]).toEqual([undefined, [50]])
    onPlay()
    void onNextAudio()
    pause()
    await wait(10)
    expect([engine.source?.url, engine.playingFile, state().paused]).toEqual(['http://cdn/b1.mp3', undefined, true])
  })

  test('a muted video doesn’t pause the audio, and a press on play pauses only audible videos', () => {
    const videos = [false, true].map(isAudible => ({ isAudible, pause: vi.fn() }))
    for (const video of videos) mediaCores.add(video as never)
    requestAudioFocus(videos[0]!)
    expect(engine.playingFile).toBe('a1')
    requestAudioFocus(videos[1]!)
    onPlay()
    expect(videos.map(({ pause }) => pause.mock.calls.length)).toEqual([0, 1])
    mediaCores.clear()
  })

  test.each([
    ['resumes when the network is back', () => {}, 'a1'],
    ['stays paused if the viewer paused it', onPause, undefined],
  ])(
    'a failed stream is retried at its position, pauses with an error after three failures, and %s',
    async (_, meanwhile, playingFile) => {
      for (let tries = 0; tries < 3; tries++) {
        expect(state().paused).toBe(false)
        engine.fail()
        await wait(2000)
      }
      expect([state().paused, toastStore.getState().current?.variant]).toEqual([true, 'error'])
      expect(engine.loads.map(({ startAt }) => startAt)).toEqual([undefined, 40, 40])
      meanwhile()
      expect(await playingAfter(() => mocks.network())).toEqual([playingFile])
    },
  )

  test('a failed song, and the next one, play from the new addresses in the album’s details', async () => {
    await startAlbum(album('c', 2))
    engine.reach(40)
    const songs = ['c1', 'c2'].map(_id => ({ _id, streams: { url: `http://new/moved_${_id}.mp3` } }))
    files.set('albums/details/c_details.json', { _id: 'c', songs })
    engine.fail()
    await wait(2000)
    expect([engine.playingFile, engine.source?.startAt]).toEqual(['moved_c1', 40])
    expect(await playingAfter(onNextAudio)).toEqual(['moved_c2'])
  })

  test('a song whose server is down fails without a request for the album’s details', async () => {
    await startAlbum(album('c', 1))
    const { fetch } = globalThis
    vi.stubGlobal('fetch', async (address: string) =>
      address.endsWith('.mp3') ? new Response('', { status: 503 }) : fetch(address),
    )
    requests.length = 0
    engine.fail()
    await wait(2000)
    expect(requests.filter(path => path.includes('details'))).toEqual([])
  })

  test('a seek back while a failed stream is loading again isn’t lost', async () => {
    engine.fail()
    await wait(600)
    onRewind(10)
    await wait(1100)
    engine.reach(40, 100)
    expect([engine.loads.at(-1)?.startAt, engine.seeks]).toEqual([40, [30]])
  })

  test('a stream that stops delivering data counts as failed', async () => {
    engine.events.emit('waiting', {})
    await wait(16_000)
    expect(engine.loads.map(({ startAt }) => startAt)).toEqual([undefined, 40])
  })

  test('a press that arrives as a key and as a system command acts once, and two presses act twice', async () => {
    const key = () => mocks.key({ name: 'playPause', phase: 'down' })
    const system = (name: string) => () => mocks.command?.(name)
    expect(await playingAfter(system('pause'), key, key, system('pause'))).toEqual([undefined, undefined, 'a1', 'a1'])
    expect(await playingAfter(key, key)).toEqual([undefined, 'a1'])
  })

  test('the media keys send reports on the player’s own page, but not on other pages', async () => {
    const key = (name: string) => () => mocks.key({ name, phase: 'down' })
    const presses = [key('pause'), key('play'), key('playPause'), key('playPause')]
    expect(await playingAfter(...presses)).toEqual([undefined, 'a1', undefined, 'a1'])
    expect(reports).not.toHaveBeenCalled()
    goTo('Album_Player')
    expect(await playingAfter(...presses)).toEqual([undefined, 'a1', undefined, 'a1'])
    expect(reports.mock.calls).toEqual(presses.map(() => ['action', { actionType: 'Player Paused' }]))
  })

  test('the media keys control a trailer until it has ended', async () => {
    const key = () => mocks.key({ name: 'playPause', phase: 'down' })
    const steps = [() => showTrailer(true), key, () => showTrailer(false), key]
    expect(await playingAfter(...steps)).toEqual([undefined, undefined, undefined, 'a1'])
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
    ['five seconds resumes without loading', 5, 0, 1],
    ['twenty minutes is loaded at the live edge', 1200, 0, 2],
    ['twenty minutes resumes without loading if its stream is a file', 1200, 300, 1],
  ])('after a pause of %s', async (_, seconds, duration, loads) => {
    audioCore().core.duration = duration
    for (const play of [onPlay, bySystem]) {
      engine.loads = []
      engine.reach(31)
      onPause()
      await wait(seconds * 1000)
      expect(await playingAfter(play)).toEqual(['r'])
      expect(engine.loads).toHaveLength(loads - 1)
    }
    audioCore().core.duration = 0
  })

  test('that was paused before it first played is loaded again after a long pause', async () => {
    await start('Radio', { item: station('late') })
    engine.loads = []
    onPause()
    await wait(1_200_000)
    expect([await playingAfter(onPlay), engine.loads.length]).toEqual([['late'], 1])
  })

  test('that fails is loaded from its new address in the catalogue', async () => {
    contentStore.setState({ radioListFlat: new Map([['r', station('moved')]]) })
    engine.fail()
    await wait(2000)
    expect(engine.playingFile).toBe('moved')
  })

  test.each([
    ['resumes automatically', () => {}, 'r'],
    ['stays paused if the viewer paused it', onPause, undefined],
  ])('that has failed for minutes %s', async (_, meanwhile, playingFile) => {
    const toasts: unknown[] = []
    for (let tries = 0; tries < 12; tries++) {
      engine.fail()
      await wait(16_000)
      toasts.push(toastStore.getState().current?.variant)
      toastStore.getState().hideToast()
    }
    engine.fail()
    expect([state().paused, toasts.filter(Boolean)]).toEqual([true, ['error']])
    meanwhile()
    expect(await playingAfterEach(16_000, () => {})).toEqual([playingFile])
  })
})

test('episodes of a feed with the same progress id are distinguished by their entry id', async () => {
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
    await playingAfter(
      () => open(1),
      onNextAudio,
      () => open(1),
      () => onSelectedItem('u-2'),
    ),
  ).toEqual(['f1', 'f2', 'f1', 'f2'])
  engine.reach(30)
  destroyPlayer()
  expect(mocks.written.at(-1)).toMatchObject({ of: 'RSSFeeds f', feedItem: { _id: 'u', childIndex: 0 } })
})
