import { expect, test } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { formatBytes } from './aboutFacts'

test.each([
  ['de', '1,5 GB'],
  ['pt_BR', '1.5 GB'],
  ['', '1.5 GB'],
])('in the language %j, 1.5 GB is written as %s', (selectedLanguageCode, text) => {
  appStore.setState({ selectedLanguageCode })
  expect(formatBytes(1.5 * 2 ** 30)).toBe(text)
})
