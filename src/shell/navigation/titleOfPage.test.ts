import { beforeAll, expect, test } from 'vitest'
import { ScreenNames as S } from '../../base/app/routes/screenNames'
import { contentStore } from '../../base/app/stores/contentStore'
import { setTranslations } from '../../base/app/texts/texts'
import { registerAdapters } from '../../services/content/adapters/registerAdapters'
import { titleOfPage } from './titleOfPage'

beforeAll(() => {
  registerAdapters()
  setTranslations([{ language: 'English', translations: { movies: 'Films', login: 'Sign in', kids: 'For kids' } }])
  contentStore.getState().setMovieNav({ item: { _id: 'm1', _contentType: 'Movies', name: 'Copper Rain' } })
  contentStore.setState({
    moviesListFlat: new Map([['m2', { _id: 'm2', _contentType: 'Movies', name: 'Low Tide' }]]),
  })
  contentStore.getState().setContributorNav({ item: { name: 'Mira Solberg' } })
  contentStore.getState().setRecordingNav({ program: { i: 'p1', n: 'Late Kick-off' } })
  const channels = ['Linden', 'Hearth'].map(
    (name, at) => ({ _id: `ch${at + 1}`, _contentType: 'Channels', name }) as const,
  )
  contentStore.setState({ channelsListFlat: new Map(channels.map(channel => [channel._id, channel])) })
  contentStore.getState().setChannelNav({ item: channels[1] })
})

test.each([
  ['a list, named like its menu', { name: S.Movies }, 'Films'],
  ['a film', { name: S.Movie }, 'Copper Rain'],
  ['a film whose page has just replaced another one', { name: S.Movie, params: { contentId: 'm2' } }, 'Low Tide'],
  ['a film that is still loading', { name: S.Movie, params: { contentId: 'm3' } }, ''],
  ['a person', { name: S.Actor }, 'Mira Solberg'],
  ['a recording, named like its programme', { name: S.Recording_Player }, 'Late Kick-off'],
  ['the player of a film', { name: S.Movie_Player }, 'Copper Rain'],
  ['all titles of a rail', { name: S.Overview, params: { title: 'Made by the sea' } }, 'Made by the sea'],
  ["a channel in a phone's guide, whatever is playing", { name: S.Programs, params: { channel_id: 'ch1' } }, 'Linden'],
  ['a form without a text of its own', { name: S.LoginCode }, 'Sign in'],
  ["an operator's page with a text", { name: S.ExtraScreen, params: { extraType: 'Kids' } }, 'For kids'],
  ["an operator's page without a text", { name: S.ExtraScreen, params: { extraType: 'Our Village' } }, 'Our Village'],
  ['a page without a name', { name: S.Loader }, ''],
])('the window has the title of %s', (_, route, title) => {
  expect(titleOfPage({ key: 'page', ...route }, contentStore.getState())).toBe(title)
})
