// Finds the entry for the viewer's language in a list that has one for each. An entry names its language as `l`,
// `language` or `name`, by where it comes from.

type Entry = { l?: string; language?: string; name?: string }
type Entries<E> = readonly E[] | null | undefined

/** The entry in this language, or none. */
export const findByLanguage = <E extends Entry>(entries: Entries<E>, wanted: string | undefined): E | undefined =>
  entries?.find(({ l, language, name }) => (l ?? language ?? name) === wanted)

/** The entry in the first of these languages that has one, else the first entry. */
export function findByLanguageOrFirst<E extends Entry>(entries: Entries<E>, ...wanted: string[]): E | undefined {
  for (const language of wanted) {
    const entry = findByLanguage(entries, language)
    if (entry) return entry
  }
  return entries?.[0]
}
