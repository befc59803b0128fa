// The interface texts of every language, and the one for a key in the viewer's language.
import { BUILD_GLOBALS } from '../deployment/globals'
import { appStore } from '../stores/appStore'
import { createStore } from '../stores/createStore'
import { FALLBACK_TEXTS } from './fallbackTexts'

/** `language` is the name as the descriptor lists it. The key "_language" holds the name in the language itself. */
export type TranslationTable = { language: string; translations?: Record<string, string> }

let tables: readonly TranslationTable[] = []

// Views ask for their texts at every draw, so the answers are kept until the language or the tables change.
const answers = new Map<string, string>()
let answeredLanguage: string | undefined

/** Texts may come when something is drawn already. Another edition means that it has to be drawn again. */
export const textsStore = createStore(() => ({ edition: 0 }))

export function setTranslations(list: readonly TranslationTable[]): void {
  const { selectedLanguage } = appStore.getState()
  const before = tableFor(selectedLanguage)
  tables = list
  answers.clear()
  // Nobody has read a language that comes late but isn't spoken.
  if (tableFor(selectedLanguage) !== before) textsStore.setState(({ edition }) => ({ edition: edition + 1 }))
}

export const getTranslations = () => tables

export function getTranslation(key: string | null | undefined): string {
  if (key == null) return ''
  const { selectedLanguage } = appStore.getState()
  if (selectedLanguage !== answeredLanguage) {
    answers.clear()
    answeredLanguage = selectedLanguage
  }
  let answer = answers.get(key)
  if (answer === undefined) {
    answer = translate(key, selectedLanguage)
    answers.set(key, answer)
  }
  return answer
}

// A missing text shows as its key with "!". The default language, or else any that there is, stands in for a missing
// language only, not for a missing text.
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

/** For words from outside, which may be the key of a text. */
export function findTextByKey(key: string): string | undefined {
  const text = getTranslation(key)
  return text === `${textKeyOf(key)}!` || tables.length === 0 ? undefined : text
}

/** As it stands, and in any language: one may lack the text. */
export const isTextKey = (word: string): boolean =>
  [FALLBACK_TEXTS, ...tables.map(({ translations }) => translations)].some(texts => textOf(texts, word))

/** The language's name in itself. */
export function getLanguage(name: string): string | undefined {
  const table = tableOf(name)
  return textOf(table?.translations, '_language')
}

/** False: another language stands in for it. */
export const hasTexts = (language: string): boolean => tableOf(language) !== undefined

const tableOf = (language: string) => tables.find(table => table.language === language)

const tableFor = (language: string) => tableOf(language) ?? tableOf(BUILD_GLOBALS.DefaultLanguage) ?? tables[0]

// Keys may come from data ("constructor"), and the tables come from outside: only a text counts.
function textOf(texts: Record<string, string> | undefined, key: string): string | undefined {
  const text: unknown = texts?.[key]
  return typeof text === 'string' ? text : undefined
}
