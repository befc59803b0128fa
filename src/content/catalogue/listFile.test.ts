import { expect, onTestFinished, test, vi } from 'vitest'
import { files, requests, stubStorage } from '../storage.fixture'
import { fetchListFile, onListsLoadedLate } from './listFile'

test('while the service is ill one list is asked for instead of all; whoever waits hears when it is well', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  stubStorage()
  const ids = Array.from({ length: 20 }, (_, at) => `ill${at}`)
  for (const id of ids) files.set(`movies/lists/${id}`, 503)
  const hear = vi.fn()
  onTestFinished(onListsLoadedLate(hear))
  for (const id of ids) fetchListFile('movies', 'lists', id).catch(() => {})
  await vi.advanceTimersByTimeAsync(300)
  requests.length = 0
  await vi.advanceTimersByTimeAsync(600_000)
  expect(requests.length).toBeGreaterThan(5)
  expect(requests.length).toBeLessThan(25)
  expect(hear).not.toHaveBeenCalled()
  // One stays broken.
  for (const id of ids.slice(1)) files.set(`movies/lists/${id}`, [])
  await vi.advanceTimersByTimeAsync(120_000)
  expect(hear).toHaveBeenCalledOnce()
})
