import { appStore } from '../stores/appStore'
import { iso639Data } from './languageTable'

const codeByName = new Map<string, string>()
for (const { name, local, codes } of iso639Data) {
  for (const spelling of [name, local]) {
    const key = spelling.toLowerCase()
    if (!codeByName.has(key)) codeByName.set(key, codes[0]!)
  }
}

/**
 * The two-letter code of a language by its English or its own name. One that the operator names in another way, such as
 * "Português (Brasil)", has the code that stands beside that name; anything else has the empty text.
 */
export const getLanguageCodeSafe = (name: string | null | undefined): string =>
  codeByName.get((name ?? '').toLowerCase()) ??
  appStore.getState().application.settings?.languages?.find(language => language.name === name)?.code ??
  ''
