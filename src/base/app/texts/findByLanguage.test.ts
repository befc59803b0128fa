import { expect, test } from 'vitest'
import { findByLanguage, findByLanguageOrFirst } from './findByLanguage'

const texts = [
  { l: 'Deutsch', t: 'Krimi' },
  { l: 'English', t: 'Crime' },
]

test.each([
  ['English', 'Crime', 'Crime'],
  ['Nederlands', undefined, 'Krimi'],
])('for %s, the exact match is %s, and the match with fallback is %s', (language, exact, withFallback) => {
  expect(findByLanguage(texts, language)?.t).toBe(exact)
  expect(findByLanguageOrFirst(texts, language)?.t).toBe(withFallback)
})

test('a second language has priority over the first entry', () => {
  expect(findByLanguageOrFirst(texts, 'Nederlands', 'English')?.t).toBe('Crime')
  expect(findByLanguageOrFirst(undefined, 'Nederlands')).toBeUndefined()
})
