import { beforeEach, expect, test } from 'vitest'
import { Navigation, startNavigation } from '../../../../base/app/routes/navigation'
import { contentStore } from '../../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { registerAdapters } from '../../../../services/content/adapters/registerAdapters'
import type { ListedItem } from '../../../../services/content/catalogue/contentLists'
import { stubStorage } from '../../../../services/content/storage.fixture'
import { consumeParentalApproval, markParentalApproved } from '../../../../services/player/parentalApproval'
import { playOrOpenDetails, requiresParentalCode, saveTargetOf } from './itemOptions'

registerAdapters()
beforeEach(() => {
  stubStorage()
  return startNavigation('Home')
})

const film = { _id: 'm1', _contentType: 'Movies' }
const price = { payperview: { enable: true, currencies: [{ iso3: 'EUR', credits_rented: 2 }] } }

test.each([
  [film, 'Movie_Player', true],
  [{ ...film, upsell: true }, 'Movie', false],
  [{ ...film, ...price }, 'Movie', false],
])('after the parental code, %j opens %s, which receives the approval: %s', (item, route, isPassedOn) => {
  markParentalApproved('m1')
  playOrOpenDetails(item as ListedItem, {})
  expect([Navigation.getCurrentRoute()?.name, consumeParentalApproval('m1')]).toEqual([route, isPassedOn])
})

test('a song is locked with its album, and an unknown album locks nothing', () => {
  const album = { _id: 'a1', _contentType: 'Albums', parental: { enabled: true } } as ContentItem
  contentStore.setState({ albumsListFlat: new Map([['a1', album]]) })
  const song = (parent_id?: string) => ({ _id: 's1', _contentType: 'AlbumSong', parent_id }) as ListedItem
  expect([requiresParentalCode(song('a1')), requiresParentalCode(song('gone')), requiresParentalCode(song())]).toEqual([
    true,
    false,
    false,
  ])
})

test('an episode is locked and saved with its series, not with its season', () => {
  const series = { _id: 's1', _contentType: 'Series', parental: { enabled: true } } as ContentItem
  contentStore.setState({ seriesListFlat: new Map([['s1', series]]) })
  const episode = { _id: 'e1', _contentType: 'SeriesEpisode', parent_id: 'season1', grandparent_id: 's1' } as ListedItem
  expect(requiresParentalCode(episode)).toBe(true)
  expect(saveTargetOf(episode)).toEqual({ type: 'Series', id: 's1', subId: 'e1' })
})
