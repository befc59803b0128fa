// What keys and typing do to a lock code.

export const CODE_LENGTH = 4

export type CodeKey = `${number}` | 'back' | 'clear'

export const digitsOf = (text: string) => text.replace(/\D/g, '').slice(0, CODE_LENGTH)

/** What one more key has put into the text, wherever the cursor stood. */
export const addedTo = (before: string, after: string) => [...after].find((digit, at) => digit !== before[at]) ?? ''

export function withKey(code: string, key: CodeKey): string {
  if (key === 'clear') return ''
  return key === 'back' ? code.slice(0, -1) : digitsOf(code + key)
}
