import { expect, test } from 'vitest'
import { searchStore } from '../../base/app/stores/searchStore'
import { replaceQueryOnFirstLetter, setValue } from './useSearchScreen'

const query = () => searchStore.getState().query

test.each([
  ['', ['m', 'ma'], 'ma'],
  ['harbour', ['harbourm', 'ma'], 'ma'],
  ['harbour', ['harbou', 'harbout'], 'harbout'],
  ['harbour', ['harbour ', 'harbour m'], 'harbour m'],
])('on a page that opens with "%s", typing %o searches for "%s"', (previousQuery, texts, expected) => {
  setValue(previousQuery)
  const type = replaceQueryOnFirstLetter()
  for (const text of texts) type(text)
  expect(query()).toBe(expected)
})

test('typing after the selection of a suggestion extends the suggestion', () => {
  setValue('harbour')
  const type = replaceQueryOnFirstLetter()
  setValue('harbour lights')
  type('harbour lights2')
  expect(query()).toBe('harbour lights2')
})
