// What a picture shows, told from its name. The catalogue registers its items; any other name speaks for itself.

export type PictureSubject = {
  title: string
  /** One of artwork.json; any other gets one of them by the title. */
  genre?: string
  kind: 'title' | 'person' | 'channel'
}

const registered = new Map<string, PictureSubject>()

/** `name` is the file name without variant and ending: "m1" for "m1-poster.jpg" and "m1-logo.png". */
export function registerPicture(name: string, pictured: PictureSubject) {
  registered.set(name, pictured)
}

const SMALL_WORDS = /^(a|an|and|at|by|for|from|in|of|on|or|the|to|with)$/

const wordsOf = (name: string) =>
  name
    .split(/[-_ ]+/)
    .filter(Boolean)
    .map((word, index) => (index > 0 && SMALL_WORDS.test(word) ? word : word.charAt(0).toUpperCase() + word.slice(1)))
    .join(' ')

export const subjectOfPicture = (name: string, kind: PictureSubject['kind']): PictureSubject =>
  registered.get(name) ?? { title: wordsOf(name), kind }
