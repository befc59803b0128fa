import { expect, test } from 'vitest'
import { inLanguage, inLanguageOrFirst } from './inLanguage'

const texts = [
  { l: 'Deutsch', t: 'Krimi' },
  { l: 'English', t: 'Crime' },
]

test.each([
  ['English', 'Crime', 'Crime'],
  ['Nederlands', undefined, 'Krimi'],
])('in %s only: %s, or at least %s', (language, own, atLeast) => {
  expect(inLanguage(texts, language)?.t).toBe(own)
  expect(inLanguageOrFirst(texts, language)?.t).toBe(atLeast)
})

test('a second choice goes before the first entry', () => {
  expect(inLanguageOrFirst(texts, 'Nederlands', 'English')?.t).toBe('Crime')
  expect(inLanguageOrFirst(undefined, 'Nederlands')).toBeUndefined()
})
