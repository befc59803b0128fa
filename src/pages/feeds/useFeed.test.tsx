/*
 * Checks that `useFeed` recovers by itself from a failed load once the window comes online, and
 * then stops loading.
 */
import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../../base/app/mount.fixture'
import { loadFeed } from '../../services/feeds/loadFeed'
import type { CatalogueFeed } from './navigation'
import { useFeed } from './useFeed'

vi.mock('../../services/feeds/loadFeed')

const feed = { title: 'Harbour', description: '', categories: [], newsItems: [] }
const item = { _id: 'fe1', url: 'https://feeds.example/news.xml' } as CatalogueFeed

test('a feed that failed to load offline is loaded when the device is online again', async () => {
  // Only the first call rejects, so two calls in total mean one failure and one retry.
  vi.mocked(loadFeed).mockRejectedValueOnce(new Error('offline')).mockResolvedValue(feed)
  let shown: ReturnType<typeof useFeed> | undefined
  mount(<Page show={now => (shown = now)} />)
  const setOnline = (onLine: boolean) =>
    act(async () => {
      // The flag is set before the event is sent, so a listener that reads `navigator.onLine` sees
      // the new state.
      Object.assign(window, { navigator: { onLine } })
      window.dispatchEvent(new Event(onLine ? 'online' : 'offline'))
    })
  await setOnline(false)
  expect(shown?.loadingState).toBe('error')
  await setOnline(true)
  expect(shown).toMatchObject({ loadingState: 'finished', parsedFeed: feed })
  // The hook listens for retry triggers only after a failure, so this event must not load again.
  await setOnline(true)
  expect(loadFeed).toHaveBeenCalledTimes(2)
})

function Page({ show }: { show: (feed: ReturnType<typeof useFeed>) => void }) {
  show(useFeed(item))
  return null
}
