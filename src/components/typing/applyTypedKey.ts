// What keys make of a text.

/** The name of the space key, which it also shows. */
export const SPACE = '________'

/** `key`: the name of a key of an on-screen keyboard, or a character of a connected one. */
export function applyTypedKey(text: string, key: string, rules: { isUpperCase: boolean; maxLength?: number }): string {
  if (key === 'clear') return ''
  if (key === 'del') return [...text].slice(0, -1).join('')
  if (rules.maxLength !== undefined && text.length >= rules.maxLength) return text
  if (key === SPACE) return `${text} `
  return text + (rules.isUpperCase ? key.toUpperCase() : key)
}
