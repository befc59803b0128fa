import { knownText } from './texts'

/** A word of the service's own records, such as an account's status. The operator's texts may translate it. */
export const serviceWord = (word: string): string => knownText(word) ?? word
