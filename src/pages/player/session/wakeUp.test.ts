import { expect, onTestFinished, test, vi } from 'vitest'
import { contentStore } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { stubStorage } from '../../../services/content/storage.fixture'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'
import { manageWatching, watchingStatus } from '../../../services/profiles/lists/watchings'
import { createNewProfileStripped } from '../../../services/profiles/newProfile'
import { setOwner } from '../../../services/profiles/owner'
import { onTitlePlaying } from './engineEvents'
import { saveProgress } from './progress'
import { createSession } from './session'
import { startPlayer, stopPlayer } from './start'
import { onAppStateChange } from './usePlayerLifecycle'

vi.mock('../../../kit/focus/focus', () => ({ getCurrentFocus: () => undefined, setFocus() {} }))

test('a television that wakes up during a film continues at the position that a phone has saved', async () => {
  registerAdapters()
  stubStorage(['Movies'])
  vi.useFakeTimers()
  onTestFinished(() => {
    vi.useRealTimers()
    vi.unstubAllGlobals()
  })
  setOwner('demo')
  profileStore.getState().setProfile(createNewProfileStripped('a1', 0))
  const film = { _id: 'm1', _contentType: 'Movies', streams: { url: '/m1.m3u8' } }
  const savePosition = (position: number) =>
    void manageWatching({ data: film, isWatching: false, duration: 6000, position })
  const savedPosition = () => Number(watchingStatus(film)?.progress?.position)
  savePosition(1800)
  contentStore.getState().setNavigationState('Movies', { item: film })
  const session = createSession('Movies')
  await startPlayer(session)
  const handle = {
    currentTime: 1800,
    duration: 6000,
    paused: true,
    play() {},
    pause() {},
    seek: (seconds: number) => Object.assign(handle, { currentTime: seconds }),
  }
  session.playerHandle.current = handle as unknown as PlayerHandle
  session.store.setState({ isPlayerReady: true })
  onTitlePlaying(session)
  saveProgress(session)
  vi.setSystemTime(Date.now() + 20 * 3_600_000)
  // The position from the phone has just been loaded.
  savePosition(4200)
  onAppStateChange(session, 'active')
  await vi.advanceTimersByTimeAsync(2000)
  handle.currentTime += 10
  saveProgress(session)
  expect(savedPosition()).toBeGreaterThanOrEqual(4200)
  stopPlayer(session)
  deviceStore.setState({ isConnectedToNetwork: false })
})
