import { expect, test } from 'vitest'
import { searchStore } from '../../app/stores/searchStore'
import { replaceQueryOnFirstLetter, setValue } from './useSearchScreen'

const query = () => searchStore.getState().query

test.each([
  ['', ['m', 'ma'], 'ma'],
  ['harbour', ['harbourm', 'ma'], 'ma'],
  ['harbour', ['harbou', 'harbout'], 'harbout'],
  ['harbour', ['harbour ', 'harbour m'], 'harbour m'],
])('on a page that opens with "%s" the texts %o search for "%s"', (old, texts, wanted) => {
  setValue(old)
  const type = replaceQueryOnFirstLetter()
  for (const text of texts) type(text)
  expect(query()).toBe(wanted)
})

test('a suggestion that was chosen meanwhile is gone on with', () => {
  setValue('harbour')
  const type = replaceQueryOnFirstLetter()
  setValue('harbour lights')
  type('harbour lights2')
  expect(query()).toBe('harbour lights2')
})
