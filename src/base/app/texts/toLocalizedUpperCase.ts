import { appStore } from '../stores/appStore'

/**
 * Converts to upper case by the rules of the viewer's language: Turkish has two capitals for its two kinds of "i", and
 * Greek drops accents.
 */
export function toLocalizedUpperCase(text: string): string {
  const { selectedLanguageCode: code } = appStore.getState()
  // `toLocaleUpperCase` throws if the code is invalid.
  return /^[a-z]{2,3}(-[a-z]{2})?$/i.test(code) ? text.toLocaleUpperCase(code) : text.toUpperCase()
}
