import { expect, test, vi } from 'vitest'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import { openHousehold } from '../../profiles/household.fixture'
import { resumePosition } from './titleProgress'
import type { VideoTitle } from './videoTitle'

test.each([
  [{ position: 300, duration: 1000 }, 300],
  [{ position: 949, duration: 1000 }, 949],
  [{ position: 950, duration: 1000 }, 0],
  [{ position: 39, duration: 60 }, 39],
  [{ position: 40, duration: 60 }, 0],
  [{ position: 300 }, 0],
  [undefined, 0],
])('with the stored progress %o a title starts at %d', (stored, position) => {
  expect(resumePosition(stored)).toBe(position)
})

const SLOW = { timeout: 10_000 }

async function openPlayer() {
  const household = await openHousehold()
  const device = await household.annasDevice()
  const { saveTitleProgress, storedProgressOf } = await import('./titleProgress')
  const save = (title: object, position: number, watchedMs = 0) =>
    saveTitleProgress(title as VideoTitle, { position, duration: 999.6, watchedMs })
  const storedPosition = (title: object) => storedProgressOf(title as VideoTitle)?.position
  const storedEntry = async (list: 'series' | 'channels', id: string) =>
    (await household.profile()).watchings?.[list]?.find(({ _id }) => _id === id) as WatchingEntry | undefined
  return { device, save, storedPosition, storedEntry }
}

test('each episode has its own position, and viewing continues with the episode that was played last', async () => {
  const { device, save, storedPosition, storedEntry } = await openPlayer()
  const { continueWatchingEpisode } = await import('../../content/playback/continueWatching')
  const seasons = [{ episodes: [{ _id: 'a' }] }, { episodes: [{ _id: 'b' }, { _id: 'c' }, { _id: 'd' }] }]
  const item = { _id: 'own', _contentType: 'Series', name: 'Series', images: {}, seasons }
  const first = { type: 'Series', item, unit: { _id: 'a' }, child: { childIndex: 0, subChildIndex: 0 } }
  const later = { type: 'Series', item, unit: { _id: 'd' }, child: { childIndex: 2, subChildIndex: 1 } }
  save(first, 100)
  save(later, 250.9)
  save({ type: 'Series', item, unit: item, isTrailer: true }, 30)

  await vi.waitFor(
    async () =>
      expect((await storedEntry('series', 'own'))?.children).toEqual([
        { _id: 'a', childIndex: 0, subChildIndex: 0, position: 100, duration: 1000 },
        { _id: 'd', childIndex: 2, subChildIndex: 1, position: 250, duration: 1000 },
      ]),
    SLOW,
  )
  expect([storedPosition(first), storedPosition(later), device.getChildProgress(item, 'd')]).toEqual([100, 250, 25])
  expect(continueWatchingEpisode(item as never)).toMatchObject({ seasonIndex: 1, episodeIndex: 2 })

  save(first, 1000)
  save({ ...first, unit: { _id: 'b' }, child: { childIndex: 0, subChildIndex: 1 } }, 0.4)
  // An episode that is left in its first second isn't skipped.
  expect(continueWatchingEpisode(item as never)).toMatchObject({ seasonIndex: 1, episodeIndex: 0 })
})

test('progress in programmes is stored with their channel; on live channels only after a while, and only if they offer catch-up', async () => {
  const { save, storedPosition, storedEntry } = await openPlayer()
  const now = Math.floor(Date.now() / 1000)
  const item = { _id: 'own', name: 'Channel', images: {}, interactivetv: { catchuptv_enabled: true } }
  const title = (type: string, i: string, more?: object) => ({
    type,
    item: { ...item, _contentType: type, ...more },
    unit: item,
    program: { i, s: now - 1800, e: now + 1800 },
  })
  save(title('Channels', 'zapped'), 1800, 5000)
  save(title('Channels', 'gone', { interactivetv: {} }), 1800, 90_000)
  save(title('Channels', 'not begun'), -30, 90_000)
  save(title('Channels', 'live'), 1800, 1_500_000)
  save(title('Channels', 'looked into'), 1800, 90_000)
  save(title('CatchupTV', 'past'), 60)
  save(title('Recordings', 'recorded'), 120)
  save(title('Channels', 'recorded'), 1800, 90_000)

  await vi.waitFor(
    async () =>
      expect((await storedEntry('channels', 'own'))?.programs).toMatchObject([
        { _id: 'live', position: 1800, duration: 3600 },
        { _id: 'looked into', position: 1, duration: 3600 },
        { _id: 'past', position: 60, duration: 3600 },
        { _id: 'recorded', position: 120, duration: 3600 },
      ]),
    SLOW,
  )
  expect([storedPosition(title('CatchupTV', 'live')), storedPosition(title('Recordings', 'recorded'))]).toEqual([
    1800, 120,
  ])
})
