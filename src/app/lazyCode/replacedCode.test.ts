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
  ['music that plays is not cut off, not even by a press', { paused: false, currentTime: 5 }, 0],
  ['a silent picture behind a page is', { paused: false, currentTime: 5, muted: true }, 1],
  ['so is what stands still', { paused: true, currentTime: 5 }, 1],
])('%s', async (_, media, reloads) => {
  vi.mocked(reloadInto).mockClear()
  vi.stubGlobal('document', { querySelectorAll: () => [media] })
  const left = leaveReplacedVersion()
  await vi.runAllTimersAsync()
  await left
  expect(reloadInto).toHaveBeenCalledTimes(reloads)
})
