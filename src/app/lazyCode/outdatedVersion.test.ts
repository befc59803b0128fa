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

const still = { paused: true, currentTime: 5 }

test.each([
  ['music that plays is not cut off, not even by a press', 'Home', { paused: false, currentTime: 5 }, 0],
  ['nor between two songs', 'Home', { paused: true, currentTime: 0 }, 0, 'playing'],
  ['nor a film that is paused', 'Movie_Player', still, 0],
  ['a silent picture behind a page is', 'Home', { paused: false, currentTime: 5, muted: true }, 1],
  ['so is what stands still there', 'Home', still, 1, 'paused'],
])('%s', async (_, page, media, reloads, playbackState = 'none') => {
  vi.mocked(reloadToVersion).mockClear()
  onTestFinished(startNavigation(page))
  vi.stubGlobal('document', { querySelectorAll: () => [media] })
  vi.stubGlobal('navigator', { mediaSession: { playbackState } })
  const left = reloadIfOutdated()
  await vi.runAllTimersAsync()
  await left
  expect(reloadToVersion).toHaveBeenCalledTimes(reloads)
})
