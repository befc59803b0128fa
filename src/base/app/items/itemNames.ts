// Names of categories, and texts of items, in the viewer's language.

import { appStore } from '../stores/appStore'
import { findByLanguage } from '../texts/findByLanguage'
import { getTranslation } from '../texts/texts'

type Translation = { l?: string; t?: string }

// `categoryType` is a text key.
type NameSource = {
  translations?: readonly Translation[]
  categoryType?: string
  customName?: string
}

/** The text in the viewer's language, or else the first one. */
export function findTranslation(entries: readonly Translation[] | null | undefined): string | undefined {
  const { selectedLanguage } = appStore.getState()
  return findByLanguage(entries, selectedLanguage)?.t ?? entries?.[0]?.t
}

/** The name of a category, from the first source in `NameSource` that has one. */
export function resolveTranslation({ translations, categoryType, customName }: NameSource): string {
  return findTranslation(translations) || (categoryType ? getTranslation(categoryType) : (customName ?? ''))
}

export const getCorrectName = resolveTranslation

export const getCorrectCategories = <Item>(bundle: {
  categories?: readonly (NameSource & { items?: Item[] })[]
}): { name: string; items?: Item[] }[] =>
  (bundle.categories ?? []).map(category => ({ name: resolveTranslation(category), items: category.items }))
