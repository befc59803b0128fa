import { afterEach, expect, test, vi } from 'vitest'
import { getContentAdapter } from '../../app/items/contentAdapters'
import type { FullProfile } from '../../app/stores/profileStore'
import { registerAdapters } from './registerAdapters'

vi.mock('../../app/items/storagePrefix', () => ({
  getCorrectStoragePrefixForFiles: ({ fileUrl }: { fileUrl: string }) => fileUrl,
}))
registerAdapters()
const recordings = getContentAdapter('Recordings')

afterEach(() => void vi.unstubAllGlobals())

test('each recording keeps its position, long after catch-up has forgotten its programme', () => {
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
  watch('not recorded', 200)
  watch('b', 300)
  expect(recordings.getWatchingStatusIn(newProfile, 'one')?.programs).toMatchObject([
    { _id: 'a', position: 100 },
    { _id: 'b', position: 300 },
  ])
})

test("a recording's details are those of the day on which it starts, at the second attempt too", async () => {
  const request = vi
    .fn()
    .mockResolvedValueOnce(new Response('', { status: 500 }))
    .mockResolvedValueOnce(Response.json([{ i: 'a', d: 'All about it' }]))
  vi.stubGlobal('fetch', request)
  recordings.setNavState({ program: { i: 'a', s: new Date(2024, 9, 1, 0, 30).getTime() / 1000 } })
  expect(await recordings.fetchDetails('one')).toMatchObject({ _id: 'one', program: { d: 'All about it' } })
  expect(request.mock.calls[1]?.[0]).toBe('channels/epg/details/one_01-10-2024_details.json')
})
