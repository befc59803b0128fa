// A tablet deletes or renames something while it is offline. It is online again two weeks later.
import { expect, test, vi } from 'vitest'
import { installFakeTimers, openHousehold } from '../profiles/household.fixture'

type Device = Awaited<ReturnType<Awaited<ReturnType<typeof openHousehold>>['annasDevice']>>

const WEEKEND = 'pl_weekend'
const TWO_WEEKS_MS = 14 * 86_400_000

test.each<[string, (tablet: Device) => unknown, (television: Device) => unknown]>([
  [
    'a playlist stays if another device has added a title to it since',
    tablet => tablet.deletePlaylist(WEEKEND),
    television => television.addToPlaylists({ type: 'Movies', id: 'new' }, [WEEKEND]),
  ],
  [
    'a category stays if another device has added a title to it since',
    tablet => tablet.deleteCategory('Movies', 'Rainy days'),
    television => television.updateCategoryTitles('Movies', 'Rainy days', ['new'], true),
  ],
  [
    'a playlist keeps the name that another device has given it since',
    tablet => tablet.renamePlaylist(WEEKEND, 'old'),
    television => television.renamePlaylist(WEEKEND, 'new'),
  ],
])('%s', async (_, change, changeSince) => {
  installFakeTimers()
  const home = await openHousehold()
  const stored = async () => {
    const { playlists, customCategories = [] } = await home.profile()
    const listed = playlists?.custom?.flatMap(({ name, items = [] }) => [name, ...items.map(({ id }) => id)]) ?? []
    return [...listed, ...customCategories.flatMap(({ content }) => content)]
  }
  const tablet = await home.annasDevice({ name: 'tablet' })
  tablet.connect(false)
  change(tablet)
  vi.setSystemTime(Date.now() + TWO_WEEKS_MS)
  const television = await home.annasDevice()
  await changeSince(television)
  await television.drainPendingProfileIntents()
  expect(await stored()).toContain('new')

  tablet.connect(true)
  await tablet.drainPendingProfileIntents()
  expect(await stored()).toContain('new')
})
