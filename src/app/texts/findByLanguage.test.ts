import { expect, test } from 'vitest'
import { findByLanguage, findByLanguageOrFirst } from './findByLanguage'

const texts = [
  { l: 'Deutsch', t: 'Krimi' },
  { l: 'English', t: 'Crime' },
]

test.each([
  ['English', 'Crime', 'Crime'],
  ['Nederlands', undefined, 'Krimi'],
])('in %s only: %s, or at least %s', (language, own, atLeast) => {
  expect(findByLanguage(texts, language)?.t).toBe(own)
  expect(findByLanguageOrFirst(texts, language)?.t).toBe(atLeast)
})

test('a second choice goes before the first entry', () => {
  expect(findByLanguageOrFirst(texts, 'Nederlands', 'English')?.t).toBe('Crime')
  expect(findByLanguageOrFirst(undefined, 'Nederlands')).toBeUndefined()
})
