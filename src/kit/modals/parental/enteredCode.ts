import { applyPinText } from '../../components/typing/pinCode'

export const CODE_LENGTH = 4

export type CodeKey = `${number}` | 'back' | 'clear'

const digitsOf = (text: string) => text.replace(/\D/g, '').slice(0, CODE_LENGTH)

/** The character that was added to a text, wherever the cursor was. */
const addedCharacter = (before: string, after: string) =>
  [...after].find((digit, index) => digit !== before[index]) ?? ''

/**
 * Returns the code after its field's text has changed to `text`. A complete code takes no further digit, but a rejected
 * one is replaced by it.
 */
export function applyCodeText(before: string, text: string, isRejected: boolean): string {
  const digits = text.replace(/\D/g, '')
  const isOneTooMany = before.length === CODE_LENGTH && digits.length === CODE_LENGTH + 1
  if (isOneTooMany) return isRejected ? addedCharacter(before, digits) : before
  return applyPinText(before, digits, CODE_LENGTH)
}

export function applyCodeKey(code: string, key: CodeKey): string {
  if (key === 'clear') return ''
  return key === 'back' ? code.slice(0, -1) : digitsOf(code + key)
}
