import { expect, test, vi } from 'vitest'
import { reloadInto } from '../deployment/updates'
import { leaveReplacedVersion } from './replacedCode'

vi.mock('../deployment/updates', () => ({
  runningVersion: () => '1',
  findNewVersion: async () => '2',
  reloadInto: vi.fn(),
}))
vi.mock('./keptPlace', () => ({ keepPlace() {} }))
vi.useFakeTimers()

test.each([
  ['music that plays on Home is not cut off', { paused: false, currentTime: 5 }, false, 0],
  ['a press brings the new version, whatever plays', { paused: false, currentTime: 5 }, true, 1],
  ['so does a page where nothing plays', { paused: true, currentTime: 5 }, false, 1],
])('%s', async (_, media, isActive, reloads) => {
  vi.mocked(reloadInto).mockClear()
  vi.stubGlobal('document', { querySelectorAll: () => [media] })
  vi.stubGlobal('navigator', { userActivation: { isActive } })
  const left = leaveReplacedVersion()
  await vi.runAllTimersAsync()
  await left
  expect(reloadInto).toHaveBeenCalledTimes(reloads)
})
