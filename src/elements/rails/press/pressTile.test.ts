import { beforeEach, expect, test, vi } from 'vitest'
import { Navigation, startNavigation } from '../../../base/app/routes/navigation'
import { navigationStore } from '../../../base/app/stores/navigationStore'
import { searchStore } from '../../../base/app/stores/searchStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { beginMiniPlayerPress, isCurrentMiniPlayerPress } from '../../../services/content/playback/miniPlayerPress'
import { stubStorage } from '../../../services/content/storage.fixture'
import { Reporting } from '../../../services/diagnostics/reports/Reporting'
import {
  consumeParentalApproval,
  dropParentalApproval,
  markParentalApproved,
} from '../../../services/player/parentalApproval'
import { addSearchToHistory } from '../../../services/profiles/lists/searchHistory'
import { pressGridTile } from '../grids/press'
import { openDetails } from '../special/gridList/itemOptions'
import { pressPerson } from '../special/peopleRails'
import { pressTile } from './pressTile'

vi.mock('../../../services/profiles/lists/searchHistory', () => ({ addSearchToHistory: vi.fn() }))
registerAdapters()
const sendReport = vi.spyOn(Reporting, 'sendReport').mockImplementation(() => {})

const film = { _id: 'm1', _contentType: 'Movies' }
const locked = { ...film, parental: { enabled: true } }
const price = { payperview: { enable: true, currencies: [{ iso3: 'EUR', credits_rented: 2 }] } }
const episode = { _id: 'e1', _contentType: 'SeriesEpisode', parent_id: 'se1', grandparent_id: 's1' }
const rail = (type: string, play_directly?: boolean, source = 'Content List') =>
  ({ content: { type: source, play_directly, list: { type, list: 'top' } } }) as RailDescriptor

/** Returns the gates that the viewer meets, and the page that is open in the end. */
function press(entry: object, styling: RailDescriptor, screenName = 'Home', gridOf?: string) {
  const passedGates: string[] = []
  const gates = {
    askCode(onApproved: () => void) {
      passedGates.push('code')
      onApproved()
    },
    offerUpsell: () => void passedGates.push('upsell'),
    offerPurchase: (_: unknown, type: string) => void passedGates.push(`price of ${type}`),
  }
  if (gridOf) pressGridTile({ item: entry as ContentItem, index: 0, contentType: gridOf, styling }, gates)
  else pressTile(entry, { styling, screenName, componentType: 'Wide Rails', gates })
  return [...passedGates, Navigation.getCurrentRoute()?.name]
}

beforeEach(() => {
  stubStorage()
  vi.clearAllMocks()
  return startNavigation('Home')
})

test.each([
  ['a film', film, rail('Movies'), ['Movie']],
  ['a film that plays at once', film, rail('Movies', true), ['Movie_Player']],
  ['a locked film', locked, rail('Movies'), ['Movie']],
  ['a locked film that plays at once', locked, rail('Movies', true), ['code', 'Movie_Player']],
  ['a locked film with a price', { ...locked, ...price }, rail('Movies', true), ['code', 'price of Movies', 'Home']],
  [
    'a locked film of a larger subscription',
    { ...locked, upsell: true },
    rail('Movies', true),
    ['code', 'upsell', 'Home'],
  ],
  [
    'a locked channel with a price',
    { ...locked, ...price, _contentType: 'Channels' },
    rail('Channels'),
    ['price of Program', 'Home'],
  ],
  ['a film in a mixed list', film, rail('Mixed'), ['Movie']],
  ['a film with a price in a mixed list', { ...film, ...price }, rail('Mixed', true), ['price of Movies', 'Home']],
  ['a locked episode', { ...locked, ...episode }, rail('Mixed', true), ['Seasons']],
  [
    'a series without its latest episode',
    { _id: 's1', _contentType: 'Series' },
    rail('Series', false, 'Latest Episodes'),
    ['Home'],
  ],
])('a press on %s passes the right gates and opens the right page', (_, entry, styling, expected) => {
  const pendingPress = beginMiniPlayerPress()
  expect(press(entry, styling)).toEqual(expected)
  expect(isCurrentMiniPlayerPress(pendingPress)).toBe(false)
  expect(sendReport).toHaveBeenCalledTimes(expected.includes('Movie_Player') ? 1 : 0)
})

test.each([{ _contentType: 'Slide' }, { _provider: true }])('a press on %j does nothing', entry => {
  navigationStore.getState().setLastRailContext(null)
  const pendingPress = beginMiniPlayerPress()
  expect(press(entry, rail('Movies'))).toEqual(['Home'])
  expect([isCurrentMiniPlayerPress(pendingPress), navigationStore.getState().lastRailContext]).toEqual([true, null])
})

test('a search result is reported once with its suggestion, and the query is added to the history', () => {
  const { setQuery } = searchStore.getState()
  const suggestion = { search: 'Title', type: 'Movies', autocomplete: 'Harbour' } as const
  setQuery('har', suggestion)
  press(film, rail('Movies', false, 'Search'), 'Search')
  press(film, rail('Movies', false, 'Search'), 'Search')
  setQuery('Harbour', suggestion)
  setQuery('har')
  press(film, rail('Movies', false, 'Search'), 'Search')
  const typed = ['search', { searchField: 'Text', searchValue: '', result: film }]
  expect(sendReport.mock.calls).toEqual([
    ['search', { searchField: 'Title', searchValue: 'Harbour', result: film }],
    typed,
    typed,
  ])
  expect(addSearchToHistory).toHaveBeenCalledWith('har')
})

test.each(['Search', 'Content List'])(
  'people and songs in a rail of type "%s" add the query to the history only if they are search results',
  source => {
    searchStore.setState({ query: 'ada' })
    pressPerson({ name: 'Ada Quill' }, 'Actor', rail('Actors', false, source))
    openDetails({ _id: 's1', _contentType: 'AlbumSong', parent_id: 'a1' }, rail('Songs', false, source))
    expect(vi.mocked(addSearchToHistory).mock.calls).toEqual(source === 'Search' ? [['ada'], ['ada']] : [])
  },
)

test.each([
  ['Nonsense', film, rail('Nonsense'), ['Home']],
  ['Movies', film, {}, ['Movie']],
  ['Movies', film, rail('Movies'), ['Movie']],
  ['Movies', film, rail('Movies', true), ['Movie_Player']],
  ['Movies', locked, rail('Movies', true), ['code', 'Movie_Player']],
  ['Movies', { ...locked, ...price }, rail('Movies', true), ['code', 'price of Movies', 'Home']],
  ['Podcasts', { _id: 'p1', _contentType: 'Podcasts' }, { content: { play_directly: false } }, ['Podcast']],
  ['Mixed', film, rail('Mixed'), ['Movie']],
  ['Series', episode, rail('Series'), ['Seasons']],
])('in a grid of %s, %j with the styling %j opens as in a rail', (contentType, item, styling, expected) => {
  expect(press(item, styling as RailDescriptor, '', contentType)).toEqual(expected)
})

test('in a grid, too, a title plays right after its payment', () => {
  const gates = { askCode: vi.fn(), offerUpsell: vi.fn(), offerPurchase: vi.fn() }
  const item = { ...film, ...price } as ContentItem
  pressGridTile({ item, index: 0, contentType: 'Movies', styling: rail('Movies', true) }, gates)
  const [, , onBought] = gates.offerPurchase.mock.lastCall!
  delete (item as Partial<typeof price>).payperview
  onBought()
  expect(Navigation.getCurrentRoute()?.name).toBe('Movie_Player')
})

test('a parental approval unlocks only its own title, once, and for a short time', () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  markParentalApproved('m1')
  vi.setSystemTime(Date.now() + 600_000)
  expect(consumeParentalApproval('m1')).toBe(false)
  vi.useRealTimers()

  markParentalApproved('m1')
  expect([consumeParentalApproval('m1'), consumeParentalApproval('m1')]).toEqual([true, false])
  markParentalApproved('m1')
  expect(consumeParentalApproval('m2')).toBe(false)
  markParentalApproved('m1')
  dropParentalApproval()
  expect(consumeParentalApproval('m1')).toBe(false)
})
