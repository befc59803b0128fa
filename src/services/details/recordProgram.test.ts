import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { profileStore } from '../../base/app/stores/profileStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import { recordProgram } from './recordProgram'

const stored = vi.hoisted(() => vi.fn())
vi.mock('../profiles/documentSync', () => ({ submitProfileChange: stored }))

const channel = { _id: 'one', streams: { urls: { standard_url: 'live' } } } as ContentItem
const TOMORROW = Math.floor(Date.now() / 1000) + 86_400
const lasting = (seconds: number, i = 'new', s = TOMORROW) => ({ i, s, e: s + seconds })
const request = vi.fn<typeof fetch>()

beforeEach(() => {
  stored.mockClear()
  vi.stubGlobal('fetch', request.mockReset())
  appStore.setState({ product: { services: { recordings: { hours: 2 } } } as never })
  const recordings = [{ program: lasting(3600, 'a') }, { program: lasting(1800, 'b') }]
  profileStore.setState({ currentProfile: { recordings } as never })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a programme within the quota is ordered from the service and added to the profile', async () => {
  request.mockResolvedValue(Response.json({ success: true }))
  expect(await recordProgram(lasting(1799), channel)).toEqual({ success: true, reason: 'recording_added' })
  expect(JSON.parse(request.mock.calls[0]?.[1]?.body as string)).toEqual({
    channel: { _id: 'one', streams: { channels: { urls: { standard_url: 'live' } } } },
    program: lasting(1799),
  })
  expect(stored).toHaveBeenCalledOnce()
})

test.each([
  [lasting(1800), 'no_space_left'],
  [lasting(3600, 'a'), 'recording_already_set'],
  [lasting(60, 'over', 1000), 'no_recording_added'],
])('recording %o is refused without a request: %s', async (program, reason) => {
  expect(await recordProgram(program, channel)).toEqual({ success: false, reason })
  expect(request).not.toHaveBeenCalled()
})

test.each<[string, typeof fetch]>([
  ['returns "true" as a string', async () => Response.json({ success: 'true' })],
  ['sends no JSON', async () => new Response('<html>')],
  ['never responds', (_, init) => new Promise((_, reject) => init?.signal?.addEventListener('abort', reject))],
])('nothing is recorded when the service %s', async (_, respond) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  request.mockImplementation(respond)
  const result = recordProgram(lasting(60), channel)
  await vi.advanceTimersByTimeAsync(15_000)
  expect(await result).toEqual({ success: false, reason: 'no_recording_added' })
  expect(stored).not.toHaveBeenCalled()
})
