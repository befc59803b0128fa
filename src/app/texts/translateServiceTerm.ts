import { findTextByKey } from './texts'

/** A word of the service's own records, such as an account's status. The operator's texts may translate it. */
export const translateServiceTerm = (word: string): string => findTextByKey(word) ?? word
