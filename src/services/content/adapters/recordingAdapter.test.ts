import { afterEach, expect, test, vi } from 'vitest'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation } from '../../../base/app/routes/navigation'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import type { FullProfile } from '../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { registerAdapters } from './registerAdapters'

vi.mock('../../../base/app/items/storagePrefix', () => ({
  getCorrectStoragePrefixForFiles: ({ fileUrl }: { fileUrl: string }) => fileUrl,
}))
registerAdapters()
const recordings = getContentAdapter('Recordings')

afterEach(() => void vi.unstubAllGlobals())

test('a recording keeps its position after catch-up has dropped its programme', () => {
  setCategories('Channels', [{ items: [{ _id: 'one' }] }])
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

test('a recording that is scheduled or in progress opens its page instead of the player', () => {
  const steps: unknown[] = []
  for (const step of ['navigate', 'push'] as const)
    vi.spyOn(Navigation, step).mockImplementation((name: string) => void steps.push(name))
  const now = Date.now() / 1000
  const until = (e: number) => ({ _id: 'one', program: { i: 'a', s: now - 600, e } }) as ContentItem
  recordings.play(until(now + 600))
  recordings.play(until(now - 60))
  expect(steps).toEqual(['Recording', 'Recording_Player'])
})

test('the details of a recording come from the file of the day on which it starts, also after a retry', async () => {
  const request = vi
    .fn()
    .mockResolvedValueOnce(new Response('', { status: 500 }))
    .mockResolvedValueOnce(Response.json([{ i: 'a', d: 'All about it' }]))
  vi.stubGlobal('fetch', request)
  recordings.setNavState({ program: { i: 'a', s: new Date(2024, 9, 1, 0, 30).getTime() / 1000 } })
  expect(await recordings.fetchDetails('one')).toMatchObject({ _id: 'one', program: { d: 'All about it' } })
  expect(request.mock.calls[1]?.[0]).toBe('channels/epg/details/one_01-10-2024_details.json')
})
