import { expect, test } from 'vitest'
import { appStore } from '../stores/appStore'
import { toLocalizedUpperCase } from './toLocalizedUpperCase'

test.each([
  ['tr', 'dizi', 'DİZİ'],
  ['el', 'ταινία', 'ΤΑΙΝΙΑ'],
  ['pt-BR', 'série', 'SÉRIE'],
  ['', 'dizi', 'DIZI'],
  ['en_US.UTF-8', 'movie', 'MOVIE'],
])('upper case in the language "%s": %s', (selectedLanguageCode, text, capitals) => {
  appStore.setState({ selectedLanguageCode })
  expect(toLocalizedUpperCase(text)).toBe(capitals)
})
