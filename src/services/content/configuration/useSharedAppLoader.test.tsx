import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { OFFLINE_FALLBACK_MS, REQUEST_TIMEOUT_MS } from '../../../base/app/constants'
import { mount } from '../../../base/app/mount.fixture'
import { NoResponseError } from './appLoader'
import { useSharedAppLoader } from './useSharedAppLoader'

const network = vi.hoisted(() => ({
  ...{ connected: true, isRunning: false, hasCopy: true },
  ...{ reportNoInternet: vi.fn(), probe: vi.fn(async () => false) },
}))
vi.mock('../connection/network', () => ({
  useNetworkContext: () => network,
  defaultReachabilityProbe: network.probe,
}))
vi.mock('./appLoader', async original => ({
  ...(await original<object>()),
  getApp: () => (network.hasCopy ? new Promise(() => {}) : Promise.reject(new NoResponseError())),
  hasCachedDescriptor: async () => network.hasCopy,
  startFromCachedDescriptor: async () => network.hasCopy,
  isDescriptorInstalled: () => network.isRunning,
}))

beforeEach(() => {
  vi.clearAllMocks()
  Object.assign(network, { isRunning: false, hasCopy: true })
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

test('without a response, one failed probe is enough to start from the stored copy', async () => {
  let progress: ReturnType<typeof useSharedAppLoader> | undefined
  mount(<Root onProgress={now => (progress = now)} />)
  await act(() => vi.advanceTimersByTimeAsync(OFFLINE_FALLBACK_MS))
  expect(progress?.appInfoLoaded).toBe('loaded')
  expect(network.reportNoInternet).toHaveBeenCalledOnce()
  expect(network.probe).toHaveBeenCalledOnce()
})

test('once the application runs, a slow network does not count as offline', async () => {
  network.isRunning = true
  mount(<Root onProgress={() => {}} />)
  await act(() => vi.advanceTimersByTimeAsync(REQUEST_TIMEOUT_MS - 1))
  expect(network.reportNoInternet).not.toHaveBeenCalled()
  await act(() => vi.advanceTimersByTimeAsync(1))
  expect(network.reportNoInternet).toHaveBeenCalledOnce()
})

test.each([
  ['The service isn’t responding', false, async () => new Response()],
  ['The service isn’t responding', true, async () => new Response()],
  ['No Internet', false, () => Promise.reject(new TypeError('Failed to fetch'))],
])(
  'the fault "%s" (probe result: %s) depends on whether the server of the page responds',
  async (fault, isReachable, respond) => {
    network.hasCopy = false
    network.probe.mockResolvedValueOnce(isReachable)
    vi.spyOn(globalThis, 'fetch').mockImplementation(respond)
    let progress: ReturnType<typeof useSharedAppLoader> | undefined
    mount(<Root onProgress={now => (progress = now)} />)
    await act(() => vi.advanceTimersByTimeAsync(0))
    expect(progress?.fault).toBe(fault)
  },
)

function Root({ onProgress }: { onProgress: (progress: ReturnType<typeof useSharedAppLoader>) => void }) {
  onProgress(useSharedAppLoader())
  return null
}
