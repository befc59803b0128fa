// Compares texts, such as a viewer's search query and a title, without regard to case and most accents.

/** The plain forms of letters, beginning with some that can't be split into a letter and its accent. */
const plainLetters = new Map(Object.entries({ æ: 'ae', œ: 'oe', ß: 'ss', đ: 'd', ł: 'l', ø: 'o', ı: 'i' }))

const BEYOND_ASCII = /[\u0080-\uffff]/
/** Accents, and Latin, Greek and Cyrillic letters that may have a plain form. */
const ACCENTED = /[\u0300-\u036f]|[\u00df-\u024f\u0390\u03ac-\u03b0\u03ca-\u03ce\u0451\u1e01-\u1eff]/g

function plainLetter(letter: string): string {
  let plain = plainLetters.get(letter)
  if (plain === undefined) {
    plain = letter.normalize('NFD').replace(/[\u0300-\u036f]/g, '')
    plainLetters.set(letter, plain)
  }
  return plain
}

/** Converts to lower case, and removes the accents of Latin letters and of some others. */
export function foldText(text: string): string {
  const lower = text.toLowerCase()
  return BEYOND_ASCII.test(lower) ? lower.replace(ACCENTED, plainLetter) : lower
}

/**
 * Like `foldText`, but if the folded query is spelt with "ae", "oe" or "ue" and isn't found otherwise, umlauts are
 * spelt like that too.
 */
export function foldTextForQuery(query: string, text: string): string {
  const plain = foldText(text)
  if (!/[aou]e/.test(query) || !/[äöü]|\u0308/i.test(text) || plain.includes(query)) return plain
  return foldText(text.normalize('NFD').replace(/([aou])\u0308/gi, '$1e'))
}

/** Whether a text contains the query, which has to be folded. */
export const isFoundIn = (query: string, text: string): boolean => foldTextForQuery(query, text).includes(query)

const WORD_SEPARATORS = /[^\p{L}\p{M}\p{N}]+/gu

/**
 * Whether the folded query matches a folded name from the start of a word, without regard to spaces and punctuation:
 * "tv2" matches "tv 2".
 */
export function matchesIgnoringSpaces(query: string, name: string): boolean {
  const letters = query.replace(WORD_SEPARATORS, '')
  // This faster check excludes most names.
  if (letters === '' || !name.replace(WORD_SEPARATORS, '').includes(letters)) return false
  const words = name.split(WORD_SEPARATORS)
  return words.some((_, index) => words.slice(index).join('').startsWith(letters))
}

/** Whether a name contains the folded query, or matches it by the rules of `matchesIgnoringSpaces`. */
export const matchesName = (query: string, name: string): boolean =>
  isFoundIn(query, name) || matchesIgnoringSpaces(query, foldText(name))
