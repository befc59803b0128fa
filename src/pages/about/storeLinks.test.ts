import { expect, test } from 'vitest'
import { resolveAppStoreLinks } from './storeLinks'

const translations = [
  { language: 'Deutsch', apple_text: 'Für iPhone' },
  { language: 'English', apple_text: 'For iPhone' },
]

test.each([
  ['Deutsch', 'Für iPhone'],
  ['Suomi', 'For iPhone'],
])('links in %s are sorted by store, with texts in that language or in English', (language, text) => {
  const links = { apk_url: 'http://a.example/app.apk', apple_url: 'apple.example/app', google_url: '', translations }
  expect(resolveAppStoreLinks(links, language, { roku_url: 'roku.example' })).toEqual([
    { key: 'apple', url: 'https://apple.example/app', text },
    { key: 'apk', url: 'http://a.example/app.apk', text: '' },
  ])
})

test('an application without links has those of the webshop', () => {
  expect(resolveAppStoreLinks(undefined, 'English', { lg_url: 'lg.example:81/x' })).toEqual([
    { key: 'lg', url: 'https://lg.example:81/x', text: '' },
  ])
  expect(resolveAppStoreLinks(undefined, 'English')).toEqual([])
})
