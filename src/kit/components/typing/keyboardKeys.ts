import { getTranslation } from '../../../base/app/texts/texts'
import { SPACE_KEY } from './applyTypedKey'
import type { KeyboardKey } from './keyboardKey'

export type KeyboardType = 'default' | 'numeric'
type KeyboardState = {
  type: KeyboardType
  hasSpecials: boolean
  isUpperCase: boolean
  hasVoice: boolean
  isRecording: boolean
}

export const FIRST_FOCUS_KEY = 'keyboard-square-item-0'

const LETTERS = [...'1234567890abcdefghijklmnopqrstuvwxyz@.-_']
const SPECIALS = [...'1234567890!@#$%^&*()_+-{}[]:;"|\\<>,.=/?`']
const DIGITS = [...'123456789', 'del', '0', 'clear']

export const keyboardColumns = (type: KeyboardType) => (type === 'numeric' ? 3 : 10)

export function keyboardKeys(state: KeyboardState): KeyboardKey[] {
  const { type, hasSpecials, isUpperCase, hasVoice, isRecording } = state
  const key = (name: string, focusKey: string): KeyboardKey => ({
    name,
    label: isUpperCase ? (name === 'ABC' ? 'abc' : name.toUpperCase()) : name,
    focusKey,
    testID: `${name}_keyboard_button_action`,
    textID: `${name}_keyboard_text_label`,
    accessibilityLabel: keyAccessibilityLabel(name, isRecording),
    isRecording,
  })
  // From either end of a row, the focus moves on to the other end.
  const square = (name: string, index: number): KeyboardKey => {
    const columns = keyboardColumns(type)
    const isFirst = index % columns === 0
    const isLast = index % columns === columns - 1
    return {
      ...key(name, squareKey(index)),
      left: isFirst ? squareKey(index + columns - 1) : undefined,
      right: isLast ? squareKey(index - columns + 1) : undefined,
    }
  }
  if (type === 'numeric') return [...DIGITS.map(square), { ...key('enter', squareKey(DIGITS.length)), columns: 3 }]

  const functions = ['$%^', 'ABC', '.com', SPACE_KEY, ...(hasVoice ? ['mic'] : []), 'clear', 'del', 'enter']
  const last = functions.length - 1
  return [
    ...(hasSpecials ? SPECIALS : LETTERS).map(square),
    ...functions.map((name, index) => ({
      ...key(name, functionKey(index)),
      columns: name === SPACE_KEY ? 10 - last : 1,
      left: index === 0 ? functionKey(last) : undefined,
      right: index === last ? functionKey(0) : undefined,
    })),
  ]
}

const squareKey = (index: number) => `keyboard-square-item-${index}`
const functionKey = (index: number) => `keyboard-item-${index}`

export function keyAccessibilityLabel(name: string, isRecording: boolean): string {
  if (name === 'mic') return getTranslation(isRecording ? 'stop_dictation' : 'start_dictation')
  if (name === SPACE_KEY) return getTranslation('accessibility_space')
  return ['enter', 'del', 'clear'].includes(name) ? getTranslation(`accessibility_${name}`) : name
}
