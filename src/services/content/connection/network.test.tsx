import { act, useEffect } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { NetworkProvider, useNetworkContext } from './network'

afterEach(() => void vi.useRealTimers())

function Television() {
  const { reportNoInternet } = useNetworkContext()
  useEffect(reportNoInternet, [reportNoInternet])
  return null
}

test('a television that waits for an unavailable service sends requests with growing delays', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', { onLine: true })
  let requests = 0
  vi.stubGlobal('fetch', async () => {
    requests++
    throw new TypeError('Failed to fetch')
  })
  mount(
    <NetworkProvider>
      <Television />
    </NetworkProvider>,
  )
  const requestsWithin = async (minutes: number) => {
    const before = requests
    await act(() => vi.advanceTimersByTimeAsync(minutes * 60_000))
    return requests - before
  }
  const first = await requestsWithin(1)
  await requestsWithin(8)
  const tenth = await requestsWithin(1)
  expect(first).toBeGreaterThan(0)
  expect(tenth).toBeLessThanOrEqual(first / 3)
})
