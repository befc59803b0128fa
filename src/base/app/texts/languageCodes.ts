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
 * The code for a language's English or native name, or for a name in the operator's list, such as "Português (Brasil)".
 */
export const getLanguageCodeSafe = (name: string | null | undefined): string =>
  codeByName.get((name ?? '').toLowerCase()) ??
  appStore.getState().application.settings?.languages?.find(language => language.name === name)?.code ??
  ''
