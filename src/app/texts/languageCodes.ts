import { iso639Data } from './languageTable'

const codeByName = new Map<string, string>()
for (const { name, local, codes } of iso639Data) {
  for (const spelling of [name, local]) {
    const key = spelling.toLowerCase()
    if (!codeByName.has(key)) codeByName.set(key, codes[0]!)
  }
}

// The two-letter code of a language by its English or its own name; the empty text for anything else.
export const getLanguageCodeSafe = (name: string | null | undefined): string =>
  codeByName.get((name ?? '').toLowerCase()) ?? ''
