// How texts are compared with what a viewer has typed: a television's keyboard has no accents, and many leave them out.

/** Letters that don't come apart into a plain one and its accent. */
const plainLetters = new Map(Object.entries({ æ: 'ae', œ: 'oe', ß: 'ss', đ: 'd', ł: 'l', ø: 'o', ı: 'i' }))

const BEYOND_ASCII = /[\u0080-\uffff]/
/** Accents by themselves, and Latin, Greek and Russian letters with one. What other scripts add makes other words. */
const ACCENTED = /[\u0300-\u036f]|[\u00df-\u024f\u0390\u03ac-\u03b0\u03ca-\u03ce\u0451\u1e01-\u1eff]/g

function plainLetter(letter: string): string {
  let plain = plainLetters.get(letter)
  if (plain === undefined) {
    plain = letter.normalize('NFD').replace(/[\u0300-\u036f]/g, '')
    plainLetters.set(letter, plain)
  }
  return plain
}

/** In lower case, without accents. It goes letter by letter, as a letter typed searches thousands of titles. */
export function foldText(text: string): string {
  const lower = text.toLowerCase()
  return BEYOND_ASCII.test(lower) ? lower.replace(ACCENTED, plainLetter) : lower
}

/** As `foldText`, but written as what was typed, which is folded too: many Germans write "ue" for "ü". */
export function foldTextLike(typed: string, text: string): string {
  const plain = foldText(text)
  if (!/[aou]e/.test(typed) || !/[äöü]|\u0308/i.test(text) || plain.includes(typed)) return plain
  return foldText(text.normalize('NFD').replace(/([aou])\u0308/gi, '$1e'))
}

/** Whether a text contains what was typed, which is folded. */
export const isFoundIn = (typed: string, text: string): boolean => foldTextLike(typed, text).includes(typed)

const BETWEEN_WORDS = /[^\p{L}\p{M}\p{N}]+/gu

/**
 * Whether a name begins with what was typed, at any of its words, wherever either has its spaces: "sat 1" is SAT.1, and
 * "tv2" is TV 2. Both are folded.
 */
export function matchesIgnoringSpaces(typed: string, name: string): boolean {
  const letters = typed.replace(BETWEEN_WORDS, '')
  // Most names are done with here, which is much quicker.
  if (letters === '' || !name.replace(BETWEEN_WORDS, '').includes(letters)) return false
  const words = name.split(BETWEEN_WORDS)
  return words.some((_, at) => words.slice(at).join('').startsWith(letters))
}

/** Whether a name contains what was typed, which is folded, or is only spaced otherwise. */
export const matchesName = (typed: string, name: string): boolean =>
  isFoundIn(typed, name) || matchesIgnoringSpaces(typed, foldText(name))
