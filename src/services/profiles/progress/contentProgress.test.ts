import { expect, test } from 'vitest'
import { epgStore } from '../../../base/app/stores/epgStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { contentProgress, type ProgressItem } from './contentProgress'
import { progressCalc } from './useProgressCalc'

const NOW = 1250
const onAir = { i: 'p1', s: 1000, e: 2000 }
const later = { i: 'p2', s: 2000, e: 3000 }
const over = { i: 'p0', s: 0, e: 1000 }
const watched = (_id: string, position: number, duration = 1000) =>
  ({ _id, kind: 'scalar', progress: { position, duration } }) as const

registerAdapters()
epgStore.setState({
  epgTv: [
    { i: 'ch1', epg: [over, onAir, later] },
    { i: 'ch2', epg: [later] },
  ],
})
profileStore.getState().setProfile({
  id: 'a1',
  watchings: {
    movies: [watched('nearly', 949), watched('done', 950), watched('listed', 0, 0), watched('credits', 24, 30)],
    channels: [{ _id: 'ch9', kind: 'programs', programs: [{ _id: 'p0', position: 400, duration: 1000 }] }],
    series: [{ _id: 's1', kind: 'children', children: [{ _id: 'e1', position: 25, duration: 200 }] }],
  },
})

const channel = (_id: string, more = {}) => ({
  _id,
  _contentType: 'Channels',
  interactivetv: { pausetv_enabled: true },
  ...more,
})
const film = (_id: string) => ({ _id, _contentType: 'Movies' })
const episode = (_id: string) => ({ _id, _contentType: 'SeriesEpisode', grandparent_id: 's1' })

test.each<[string, ProgressItem | undefined, string, object]>([
  ['nothing', undefined, 'Home', { progress: -1, isLive: false }],
  [
    'a channel of the guide',
    channel('ch1'),
    'Home',
    { progress: 25, programData: onAir, isLive: true, catchuptv: true },
  ],
  [
    'a channel between programmes',
    channel('ch2'),
    'Home',
    { progress: 0, programData: undefined, catchuptv: undefined },
  ],
  [
    'a channel with a later programme',
    channel('ch1', { program: later }),
    'Home',
    { progress: 0, isLive: false, isFinished: false },
  ],
  ['a channel with a past programme', channel('ch1', { program: over }), 'Home', { progress: 0, isFinished: true }],
  [
    'a channel with a past programme in the player',
    channel('ch1', { program: over }),
    'Channel_Player',
    { programData: onAir, isFinished: false },
  ],
  ['a station without a guide', { _id: 'r1', _contentType: 'Radios' }, 'Home', { progress: -1 }],
  ['a film before its credits', film('nearly'), 'Home', { progress: 95, isLive: true }],
  ['a film at its credits', film('done'), 'Home', { progress: 100 }],
  ['a film that is only on the watchlist', film('listed'), 'Home', { progress: -1 }],
  ['a film among the cams', film('done'), 'Cams', { progress: 0 }],
  ['an episode', episode('e1'), 'Home', { progress: 12.5, isLive: true }],
  ['an episode that was not started', episode('e2'), 'Home', { progress: 0, isLive: false }],
  [
    'a recording that was started',
    { _id: 'ch9', _contentType: 'Recordings', program: over },
    'Home',
    { progress: 40, recordingStatus: 'recorded' },
  ],
  ['a recording', { _id: 'ch1', _contentType: 'Recordings', program: onAir }, 'Home', { recordingStatus: 'recording' }],
  [
    'a recording without an end',
    { _id: 'ch1', _contentType: 'Recordings', program: { s: 1 } },
    'Home',
    { recordingStatus: null },
  ],
])('the progress and the state are right for %s', (_, item, route, expected) => {
  expect(contentProgress(item, route, NOW)).toMatchObject(expected)
})

test.each([
  [{ itemId: 'ch1', type: 'Program', program: onAir }, 25, 750],
  [{ itemId: 'ch1', type: 'Channels', program: later }, 0, 1750],
  [{ itemId: 'nearly', type: 'Movie' }, 95, 51],
  [{ itemId: 'done', type: 'Movies' }, 100, 0],
  [{ itemId: 'credits', type: 'Movies' }, 80, 0],
  [{ itemId: 'done', type: 'Course' }, 0, 0],
  [{ itemId: 'ch9', type: 'Recording', program: over }, 40, 600],
  [{ itemId: 'ch9', type: 'Recording', program: onAir }, 0, 0],
])('the progress bar of %o is at %i with %i seconds left', (subject, progressPercentage, remainingTime) => {
  expect(progressCalc(subject, NOW)).toEqual({ progressPercentage, remainingTime, hasProgress: progressPercentage > 0 })
})
