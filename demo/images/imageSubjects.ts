// Finds out from its file name what an image shows. Names that the catalogue hasn't registered become the title.

export type ImageSubject = {
  title: string
  /** A genre of artwork.json. Without one, the title decides which genre's style is used. */
  genre?: string
  kind: 'title' | 'person' | 'channel'
}

const registered = new Map<string, ImageSubject>()

/** `name` is the file name without variant and extension: "m1" for "m1-poster.jpg" and "m1-logo.png". */
export function registerImageSubject(name: string, subject: ImageSubject) {
  registered.set(name, subject)
}

const SMALL_WORDS = /^(a|an|and|at|by|for|from|in|of|on|or|the|to|with)$/

const toTitleCase = (name: string) =>
  name
    .split(/[-_ ]+/)
    .filter(Boolean)
    .map((word, index) => (index > 0 && SMALL_WORDS.test(word) ? word : word.charAt(0).toUpperCase() + word.slice(1)))
    .join(' ')

export const findImageSubject = (name: string, kind: ImageSubject['kind']): ImageSubject =>
  registered.get(name) ?? { title: toTitleCase(name), kind }
