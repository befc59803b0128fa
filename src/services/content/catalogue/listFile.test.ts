import { expect, onTestFinished, test, vi } from 'vitest'
import { files, requests, stubStorage } from '../storage.fixture'
import { fetchListFile, onListsLoadedLate } from './listFile'

test('during an outage one list is requested instead of all, and listeners are called when the lists load again', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  stubStorage()
  const ids = Array.from({ length: 20 }, (_, at) => `list${at}`)
  for (const id of ids) files.set(`movies/lists/${id}`, 503)
  const onLoadedLate = vi.fn()
  onTestFinished(onListsLoadedLate(onLoadedLate))
  for (const id of ids) fetchListFile('movies', 'lists', id).catch(() => {})
  await vi.advanceTimersByTimeAsync(300)
  requests.length = 0
  await vi.advanceTimersByTimeAsync(600_000)
  expect(requests.length).toBeGreaterThan(5)
  expect(requests.length).toBeLessThan(25)
  expect(onLoadedLate).not.toHaveBeenCalled()
  // One file stays broken.
  for (const id of ids.slice(1)) files.set(`movies/lists/${id}`, [])
  await vi.advanceTimersByTimeAsync(120_000)
  expect(onLoadedLate).toHaveBeenCalledOnce()
})
