/*
 * Runs the recordings' adapter together with the real channels' adapter, since watching positions
 * pass from the one to the other. The tests cover which positions survive an update, which page a
 * recording opens before and after its programme's end, and how programme details are fetched.
 * Only the edges are replaced: the storage prefix, the navigation calls and `fetch`.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { Navigation } from '../../app/routes/navigation'
import type { FullProfile } from '../../app/stores/profileStore'
import type { ContentItem } from '../../schemas/contentItem'
import { registerAdapters } from './registerAdapters'

// Leaves a file's path as it is, so that the last test can compare the request literally.
vi.mock('../../app/items/storagePrefix', () => ({
  getCorrectStoragePrefixForFiles: ({ fileUrl }: { fileUrl: string }) => fileUrl,
}))
registerAdapters()
const recordings = getContentAdapter('Recordings')

afterEach(() => void vi.unstubAllGlobals())

test('each recording keeps its position, long after catch-up has forgotten its programme', () => {
  // The clean-up skips channels that the catalogue doesn't know. Without this one, 'not recorded'
  // would stay in the list.
  getContentAdapter('Channels').setHydratedBundles({ categories: [{ items: [{ _id: 'one' }] }] })
  const longAgo = (i: string) => ({ i, s: 1_000_000, e: 1_003_600 })
  const newProfile = { recordings: [{ program: longAgo('a') }, { program: longAgo('b') }] } as FullProfile
  const watch = (i: string, position: number) =>
    recordings.handleWatching({
      newProfile,
      data: { _id: 'one' },
      isWatching: false,
      position,
      props: { program: longAgo(i) },
    })

  watch('a', 100)
  // Cleaning up comes before adding, so this entry goes only with the next update; the call for
  // 'b' has to follow.
  watch('not recorded', 200)
  watch('b', 300)
  expect(recordings.getWatchingStatusIn(newProfile, 'one')?.programs).toMatchObject([
    { _id: 'a', position: 100 },
    { _id: 'b', position: 300 },
  ])
})

test('a recording that is still to come, or under way, shows its page in place of an error', () => {
  const steps: unknown[] = []
  for (const step of ['navigate', 'push'] as const)
    vi.spyOn(Navigation, step).mockImplementation((name: string) => void steps.push(name))
  const now = Date.now() / 1000
  const until = (e: number) => ({ _id: 'one', program: { i: 'a', s: now - 600, e } }) as ContentItem
  recordings.play(until(now + 600))
  recordings.play(until(now - 60))
  expect(steps).toEqual(['Recording', 'Recording_Player'])
})

test("a recording's details are those of the day on which it starts, at the second attempt too", async () => {
  const request = vi
    .fn()
    .mockResolvedValueOnce(new Response('', { status: 500 }))
    .mockResolvedValueOnce(Response.json([{ i: 'a', d: 'All about it' }]))
  vi.stubGlobal('fetch', request)
  // Half past midnight on 1 October, as months count from 0. The local day gives the 01-10-2024 in
  // the file's name.
  recordings.setNavState({ program: { i: 'a', s: new Date(2024, 9, 1, 0, 30).getTime() / 1000 } })
  expect(await recordings.fetchDetails('one')).toMatchObject({ _id: 'one', program: { d: 'All about it' } })
  expect(request.mock.calls[1]?.[0]).toBe('channels/epg/details/one_01-10-2024_details.json')
})
