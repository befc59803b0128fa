// Finds the entry for a language in a list with one entry per language.

type Entry = { l?: string; language?: string; name?: string }
type Entries<E> = readonly E[] | null | undefined

export const findByLanguage = <E extends Entry>(
  entries: Entries<E>,
  wantedLanguage: string | undefined,
): E | undefined => entries?.find(({ l, language, name }) => (l ?? language ?? name) === wantedLanguage)

/** The entry for the first of these languages that has one, or else the first entry of the list. */
export function findByLanguageOrFirst<E extends Entry>(entries: Entries<E>, ...languages: string[]): E | undefined {
  for (const language of languages) {
    const entry = findByLanguage(entries, language)
    if (entry) return entry
  }
  return entries?.[0]
}
