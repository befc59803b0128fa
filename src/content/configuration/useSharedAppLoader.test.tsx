import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { SILENCE_LIMIT_MS } from '../../app/constants'
import { mount } from '../../app/mount.fixture'
import { useSharedAppLoader } from './useSharedAppLoader'

const network = vi.hoisted(() => ({ connected: true, reportNoInternet: vi.fn(), probe: vi.fn(async () => false) }))
vi.mock('../connection/network', () => ({
  useNetworkContext: () => network,
  defaultReachabilityProbe: network.probe,
}))
vi.mock('./appLoader', async original => ({
  ...(await original<object>()),
  getApp: () => new Promise(() => {}),
  hasCopy: async () => true,
  startFromCopy: async () => true,
}))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('in a network that says nothing, one probe is enough to start from the copy', async () => {
  let progress: ReturnType<typeof useSharedAppLoader> | undefined
  mount(<Root onProgress={now => (progress = now)} />)
  await act(() => vi.advanceTimersByTimeAsync(SILENCE_LIMIT_MS))
  expect(progress?.appInfoLoaded).toBe('loaded')
  expect(network.reportNoInternet).toHaveBeenCalledOnce()
  expect(network.probe).toHaveBeenCalledOnce()
})

function Root({ onProgress }: { onProgress: (progress: ReturnType<typeof useSharedAppLoader>) => void }) {
  onProgress(useSharedAppLoader())
  return null
}
