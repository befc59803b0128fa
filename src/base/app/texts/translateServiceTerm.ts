import { findTextByKey } from './texts'

/**
 * Translates a term from the service's records, such as an account's status. Without a text for it, the term itself is
 * shown.
 */
export const translateServiceTerm = (term: string): string => findTextByKey(term) ?? term
