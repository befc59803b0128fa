import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation } from '../../../base/app/routes/navigation'
import { contentStore } from '../../../base/app/stores/contentStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { applyTitleToNavState } from '../../../services/details/titleNavState'
import { type DetailsActionHandlers, detailsActions } from './actions'

registerAdapters()

/** The dialogs and players that opened, in this order. */
const shown: string[] = []
/** The item for which the player won't ask for the parental code again. */
let approved: string | undefined
const gates = {
  offerUpsell: () => void shown.push('upsell'),
  offerPurchase: () => void shown.push('offer'),
  askCode(onApproved: () => void, item?: { _id: string }) {
    shown.push('code')
    approved = item?._id
    onApproved()
  },
}

beforeEach(() => {
  shown.length = 0
  contentStore.getState().reset()
  profileStore.setState({ allProfiles: undefined, currentProfile: {} as never })
  vi.spyOn(Navigation, 'navigate').mockImplementation(name => void shown.push(name))
})
afterEach(() => void vi.restoreAllMocks())

const series = (_id: string) => ({
  _id,
  _contentType: 'Series',
  seasons: [1, 2].map(season => ({ episodes: [1, 2].map(episode => ({ _id: `${_id}-${season}-${episode}` })) })),
})

const actionsOf = (screenName: string, data: object) =>
  detailsActions({ screenName, title: { data: data as DetailsItem }, originalItem: undefined, gates, dispatch() {} })

const film = { _id: 'f', _contentType: 'Movies' }
const locked = { parental: { enabled: true } }
const priced = { payperview: { enable: true, currencies: [{ credits_rented: 3 }] } }

test('a trailer needs no subscription or payment, but a locked title asks for the parental code', () => {
  const outcome = (fields: object, press: { address?: string; playInPage?: () => void } = {}) => {
    shown.length = 0
    actionsOf('Movie', { ...film, upsell: true, ...priced, ...fields }).handleTrailer({ styling: {}, ...press })
    return shown.join(' ')
  }
  expect(outcome({})).toBe('Movie_Player')
  expect(outcome(locked)).toBe('code Movie_Player')
  expect(outcome(locked, { address: 'talk.mp4' })).toBe('code Trailer_Player')
  expect(approved).toBe('f')
  expect(outcome(locked, { playInPage: () => void shown.push('in the page') })).toBe('code in the page')
})

test.each<[string, string, (actions: DetailsActionHandlers) => void]>([
  ['play', 'Movie', actions => actions.handlePlay()],
  ['continue', 'Movie', actions => actions.handleContinue()],
  ['replay', 'Movie', actions => actions.handleReplay()],
  ['a season', 'Seasons', actions => actions.handlePlaySeason(0, 0)],
  ['an episode', 'Seasons', actions => actions.handlePlayEpisode(undefined, 0, 1)],
  ['the replay of an episode', 'Seasons', actions => actions.handleReplay()],
])('pressing %s passes the gates for subscription, parental code and payment in this order', (_, screenName, press) => {
  const outcome = (fields: object) => {
    shown.length = 0
    press(actionsOf(screenName, { ...(screenName === 'Movie' ? film : series('f')), ...fields }))
    return shown.join(' ')
  }
  const player = getContentAdapter(screenName).playerRoute
  expect(outcome({})).toBe(player)
  expect(outcome({ upsell: true, ...locked, ...priced })).toBe('upsell')
  expect(outcome({ ...locked, ...priced })).toBe('code offer')

  const rentals = [{ content: { _id: 'f' }, ppv_start: 1, ppv_end: Date.now() / 1000 + 60 }]
  profileStore.setState({ allProfiles: { payperview: { movies: rentals, series: rentals } } as never })
  expect(outcome({ ...locked, ...priced })).toBe(`code ${player}`)
})

test('a title outside the subscription offers an upgrade instead of a purchase', () => {
  actionsOf('Movie', { ...film, ...priced, upsell: true }).handlePurchase()
  actionsOf('Movie', { ...film, ...priced }).handlePurchase()
  expect(shown).toEqual(['upsell', 'offer'])
})

test('a page plays its own title, even if another page was opened after it', () => {
  const children = [{ _id: 'a-2-1', position: 10, duration: 100 }]
  profileStore.setState({ currentProfile: { watchings: { series: [{ _id: 'a', children }] } } as never })
  const first = actionsOf('Seasons', series('a'))
  const openAnother = () => applyTitleToNavState('Seasons', { data: series('b') as DetailsItem })
  const playing = () => contentStore.getState().seriesNav

  openAnother()
  first.handlePlayEpisode(undefined, 0, 1)
  expect(playing()).toMatchObject({ item: { _id: 'a' }, subItem: { _id: 'a-1-2' } })

  openAnother()
  first.handleReplay()
  expect(playing()).toMatchObject({ item: { _id: 'a' }, subItem: { _id: 'a-2-1' }, seasonCategoryIndex: 1 })
  expect(Navigation.navigate).toHaveBeenLastCalledWith('Series_Player', { startType: 'start' })
})

test("a programme's page plays the recording and the catch-up of its own programme", () => {
  const programList = [{ i: 'early' }, { i: 'late' }]
  const channel = { _id: 'one', _contentType: 'Channels' } as DetailsItem
  const title = {
    data: { ...channel, program: { i: 'late' } } as DetailsItem,
    channel,
    guide: { programIndex: 0, programList },
  }
  const page = detailsActions({ screenName: 'Program', title, originalItem: channel, gates, dispatch() {} })
  for (const type of ['Recordings', 'Channels']) getContentAdapter(type).setNavState({ program: { i: 'other' } })

  page.handlePlayRecording()
  page.handlePlayCatchupTV('start')
  expect(shown).toEqual(['Recording_Player', 'CatchupTV_Player'])
  expect(contentStore.getState()).toMatchObject({
    recordingNav: { channel: { _id: 'one' }, program: { i: 'late' } },
    channelNav: { item: { _id: 'one' }, program: { i: 'late' }, programIndex: 1 },
  })
})
