import { beforeAll, expect, test } from 'vitest'
import { ScreenNames as S } from '../app/routes/screenNames'
import { contentStore } from '../app/stores/contentStore'
import { setTranslations } from '../app/texts/texts'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { titleOfPage } from './titleOfPage'

beforeAll(() => {
  registerAdapters()
  setTranslations([{ language: 'English', translations: { movies: 'Films', login: 'Sign in', kids: 'For kids' } }])
  contentStore.getState().setMovieNav({ item: { _id: 'm1', _contentType: 'Movies', name: 'Copper Rain' } })
})

test.each([
  ['a list, by its menu', { name: S.Movies }, 'Films'],
  ['a film', { name: S.Movie }, 'Copper Rain'],
  ['its player', { name: S.Movie_Player }, 'Copper Rain'],
  ['a form without a text of its own', { name: S.LoginCode }, 'Sign in'],
  ["an operator's page with a text", { name: S.ExtraScreen, params: { extraType: 'Kids' } }, 'For kids'],
  ["an operator's page without one", { name: S.ExtraScreen, params: { extraType: 'Our Village' } }, 'Our Village'],
  ['a page that says nothing', { name: S.Loader }, ''],
])('the window names %s', (_, route, title) => {
  expect(titleOfPage({ key: 'page', ...route }, contentStore.getState())).toBe(title)
})
