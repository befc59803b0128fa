import { appStore } from '../stores/appStore'

/** By the rules of the viewer's language: Turkish has a capital letter for each of its two "i", Greek drops accents. */
export function toLocalizedUpperCase(text: string): string {
  const { selectedLanguageCode: code } = appStore.getState()
  // Anything that is no code of a language would throw.
  return /^[a-z]{2,3}(-[a-z]{2})?$/i.test(code) ? text.toLocaleUpperCase(code) : text.toUpperCase()
}
