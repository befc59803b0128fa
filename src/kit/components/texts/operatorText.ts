// Texts that an operator has written for the pages of the application.
import { findTranslation } from '../../../base/app/items/itemNames'

type StoredTranslation = { l?: unknown; t?: unknown }
type Translation = { l: string; t: string }

const isComplete = (entry: StoredTranslation): entry is Translation =>
  typeof entry.l === 'string' && typeof entry.t === 'string'

/** The text of a sign-in page in the viewer's language, else the first one. */
export const getAuthenticationText = (translations: readonly StoredTranslation[] | null | undefined): string =>
  findTranslation(translations?.filter(isComplete)) ?? ''
