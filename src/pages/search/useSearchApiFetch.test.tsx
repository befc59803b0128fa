import { expect, test, vi } from 'vitest'
import { mount } from '../../base/app/mount.fixture'
import { authStore } from '../../base/app/stores/authStore'
import { searchStore } from '../../base/app/stores/searchStore'
import { useSearchApiFetch } from './useSearchApiFetch'

function Page() {
  useSearchApiFetch()
  return null
}

test('a failed search is retried with backoff until it succeeds or the page closes', async () => {
  vi.useFakeTimers()
  const statuses = [503, 503, 200, 503]
  const fetch = vi.fn(async () => Response.json({ movie: { hits: [{ id: 'm1' }] } }, { status: statuses.shift() }))
  vi.stubGlobal('fetch', fetch)
  authStore.setState({ sessionJwt: 'secret' })
  const unmount = mount(<Page />)
  const hasFailed = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms)
    return searchStore.getState().searchFault !== ''
  }

  searchStore.getState().setQuery('harbour')
  expect(await hasFailed(300)).toBe(true)
  expect(await hasFailed(4000)).toBe(true)
  expect(await hasFailed(5000)).toBe(false)
  expect(searchStore.getState().searchData.movies).toHaveLength(1)
  expect(fetch).toHaveBeenCalledTimes(3)

  searchStore.getState().setQuery('tide')
  expect(await hasFailed(300)).toBe(true)
  unmount()
  await hasFailed(60_000)
  expect(fetch).toHaveBeenCalledTimes(4)
  vi.useRealTimers()
})
