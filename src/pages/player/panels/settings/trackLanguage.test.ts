import { expect, test } from 'vitest'
import { getTrackLanguageLabel } from './trackLanguage'

test.each([
  ['en-US', [], undefined, 'English'],
  [' EN ', [], undefined, 'English'],
  ['pt_BR', [], undefined, 'Português'],
  ['ger', [], 'Surround', 'Deutsch (Surround)'],
  ['und', ['', ' Commentary '], 'Stereo', 'Commentary'],
  ['qaa', [' '], undefined, 'qaa'],
  [undefined, undefined, undefined, ''],
])('a track in %s is named by its language, or else by its label', (code, fallbacks, qualifier, label) => {
  expect(getTrackLanguageLabel(code, fallbacks, qualifier)).toBe(label)
})
