import { expect, onTestFinished, test, vi } from 'vitest'
import { reloadToVersion } from '../deployment/updates'
import { startNavigation } from '../routes/navigation'
import { reloadIfOutdated } from './outdatedVersion'

vi.mock('../deployment/updates', () => ({
  runningVersion: () => '1',
  findNewVersion: async () => '2',
  reloadToVersion: vi.fn(),
}))
vi.mock('./savedRoute', () => ({ saveRoute() {} }))
vi.useFakeTimers()

const pausedMedia = { paused: true, currentTime: 5 }

test.each([
  ['playing music prevents the reload', 'Home', { paused: false, currentTime: 5 }, 0],
  ['music between two songs prevents the reload', 'Home', { paused: true, currentTime: 0 }, 0, 'playing'],
  ['a paused film in its player prevents the reload', 'Movie_Player', pausedMedia, 0],
  [
    'a muted video behind a page does not prevent the reload',
    'Home',
    { paused: false, currentTime: 5, muted: true },
    1,
  ],
  ['a paused video behind a page does not prevent the reload', 'Home', pausedMedia, 1, 'paused'],
])('%s', async (_, page, media, reloads, playbackState = 'none') => {
  vi.mocked(reloadToVersion).mockClear()
  onTestFinished(startNavigation(page))
  vi.stubGlobal('document', { querySelectorAll: () => [media] })
  vi.stubGlobal('navigator', { mediaSession: { playbackState } })
  const reloading = reloadIfOutdated()
  await vi.runAllTimersAsync()
  await reloading
  expect(reloadToVersion).toHaveBeenCalledTimes(reloads)
})
