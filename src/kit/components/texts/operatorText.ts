import { findTranslation } from '../../../base/app/items/itemNames'

type StoredTranslation = { l?: unknown; t?: unknown }
type Translation = { l: string; t: string }

const isComplete = (entry: StoredTranslation): entry is Translation =>
  typeof entry.l === 'string' && typeof entry.t === 'string'

/** The text in the viewer's language, or else the first one. Empty if there is none. */
export const getAuthenticationText = (translations: readonly StoredTranslation[] | null | undefined): string =>
  findTranslation(translations?.filter(isComplete)) ?? ''
