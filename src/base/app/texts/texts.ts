// The interface texts in the loaded languages.
import { BUILD_GLOBALS } from '../deployment/globals'
import { appStore } from '../stores/appStore'
import { createStore } from '../stores/createStore'
import { FALLBACK_TEXTS } from './fallbackTexts'

/** `language` is the name in the descriptor's list. */
export type TranslationTable = { language: string; translations?: Record<string, string> }

let tables: readonly TranslationTable[] = []

// The texts that were requested in `cachedLanguage`.
const cache = new Map<string, string>()
let cachedLanguage: string | undefined

/** `version` increases when other texts are loaded for the selected language, and when dates change their language. */
export const textsVersionStore = createStore(() => ({ version: 0 }))

export function setTranslations(list: readonly TranslationTable[]): void {
  const { selectedLanguage } = appStore.getState()
  const before = JSON.stringify(tableFor(selectedLanguage))
  tables = list
  cache.clear()
  if (JSON.stringify(tableFor(selectedLanguage)) !== before)
    textsVersionStore.setState(({ version }) => ({ version: version + 1 }))
}

export const getTranslations = () => tables

export function getTranslation(key: string | null | undefined): string {
  if (key == null) return ''
  const { selectedLanguage } = appStore.getState()
  if (selectedLanguage !== cachedLanguage) {
    cache.clear()
    cachedLanguage = selectedLanguage
  }
  let text = cache.get(key)
  if (text === undefined) {
    text = translate(key, selectedLanguage)
    cache.set(key, text)
  }
  return text
}

// A text that `FALLBACK_TEXTS` lacks too is shown as its key with "!".
function translate(key: string, language: string): string {
  const selected = tableOf(language)
  const table = tableFor(language)
  if (!table) return `Missing language: ${language}`

  const textKey = textKeyOf(key)
  const text = textOf(table.translations, textKey)
  const missing = selected ? !text : text === undefined
  return missing ? (textOf(FALLBACK_TEXTS, textKey) ?? `${textKey}!`) : text!
}

const textKeyOf = (key: string) => key.toLowerCase().replaceAll(' ', '_')

/** Returns undefined if `key` isn't a text key. */
export function findTextByKey(key: string): string | undefined {
  const text = getTranslation(key)
  return text === `${textKeyOf(key)}!` || tables.length === 0 ? undefined : text
}

/** Whether `FALLBACK_TEXTS` or any loaded language, not just the viewer's, has a text with exactly this key. */
export const isTextKey = (key: string): boolean =>
  [FALLBACK_TEXTS, ...tables.map(({ translations }) => translations)].some(texts => textOf(texts, key))

/** The language's name for itself, such as "Deutsch". */
export function getLanguage(name: string): string | undefined {
  const table = tableOf(name)
  return textOf(table?.translations, '_language')
}

/** Whether the texts of the language are loaded. */
export const hasTexts = (language: string): boolean => tableOf(language) !== undefined

const tableOf = (language: string) => tables.find(table => table.language === language)

const tableFor = (language: string) => tableOf(language) ?? tableOf(BUILD_GLOBALS.DefaultLanguage) ?? tables[0]

// Ignores values that aren't texts, which a key from data, such as "constructor", may find.
function textOf(texts: Record<string, string> | undefined, key: string): string | undefined {
  const text: unknown = texts?.[key]
  return typeof text === 'string' ? text : undefined
}
