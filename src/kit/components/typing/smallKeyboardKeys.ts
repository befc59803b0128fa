import { testID } from '../../../base/app/testId'
import { SPACE_KEY } from './applyTypedKey'
import type { KeyboardKey } from './keyboardKey'
import { keyAccessibilityLabel } from './keyboardKeys'

export const KEYBOARD_MODES = ['abc', 'ABC', '#+='] as const
export type KeyboardMode = (typeof KEYBOARD_MODES)[number]

export const SMALL_KEYBOARD_COLUMNS = 6

const LETTERS = [...'abcdefghijklmnopqrstuvwxyz1234567890']
const SYMBOLS = [...'!@#$%^&*()-_=+[]{}":;,.<>?/|\\`~']

export function smallKeyboardKeys(mode: KeyboardMode, hasVoice: boolean, isRecording: boolean): KeyboardKey[] {
  const idsOf = (kind: string, name: string, part: string | number = name) => ({
    testID: testID('keyboard', kind, 'button', part),
    accessibilityLabel: keyAccessibilityLabel(name, isRecording),
  })
  const editingKeys = [SPACE_KEY, ...(hasVoice ? ['mic'] : []), 'del']
  return [
    ...KEYBOARD_MODES.map((name, index) => ({
      name,
      label: name,
      focusKey: `top-func-row-${index}`,
      columns: 2,
      ...idsOf('mode', name),
    })),
    ...(mode === '#+=' ? SYMBOLS : LETTERS).map(name => ({
      name,
      label: mode === 'ABC' ? name.toUpperCase() : name,
      focusKey: `keyboard-key-${name}`,
      ...idsOf('key', name),
    })),
    ...editingKeys.map((name, index) => ({
      name,
      label: '_____',
      focusKey: `bottom-func-row-${index}`,
      columns: SMALL_KEYBOARD_COLUMNS / editingKeys.length,
      startsRow: index === 0,
      isRecording,
      ...idsOf('action', name, index),
    })),
  ]
}
