/** The large keyboard also shows this name as the label. */
export const SPACE_KEY = '________'

/** `key` is the name of a key of an on-screen keyboard, or a character of a physical one. */
export function applyTypedKey(text: string, key: string, rules: { isUpperCase: boolean; maxLength?: number }): string {
  if (key === 'clear') return ''
  if (key === 'del') return [...text].slice(0, -1).join('')
  if (rules.maxLength !== undefined && text.length >= rules.maxLength) return text
  if (key === SPACE_KEY) return `${text} `
  return text + (rules.isUpperCase ? key.toUpperCase() : key)
}
