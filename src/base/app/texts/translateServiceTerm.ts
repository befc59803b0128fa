import { findTextByKey } from './texts'

/** Translates a term from the service's records, such as an account's status. */
export const translateServiceTerm = (term: string): string => findTextByKey(term) ?? term
