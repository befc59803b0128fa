// What keys and typing do to a lock code.
import { applyPinText } from '../../components/typing/pinCode'

export const CODE_LENGTH = 4

export type CodeKey = `${number}` | 'back' | 'clear'

const digitsOf = (text: string) => text.replace(/\D/g, '').slice(0, CODE_LENGTH)

/** What one more key has put into the text, wherever the cursor stood. */
const addedTo = (before: string, after: string) => [...after].find((digit, at) => digit !== before[at]) ?? ''

/** What the field holds once it reads `text`. A full code takes no further digit, and a spent one gives way to it. */
export function applyCodeText(before: string, text: string, isSpent: boolean): string {
  const digits = text.replace(/\D/g, '')
  const isOneTooMany = before.length === CODE_LENGTH && digits.length === CODE_LENGTH + 1
  if (isOneTooMany) return isSpent ? addedTo(before, digits) : before
  return applyPinText(before, digits, CODE_LENGTH)
}

export function applyCodeKey(code: string, key: CodeKey): string {
  if (key === 'clear') return ''
  return key === 'back' ? code.slice(0, -1) : digitsOf(code + key)
}
