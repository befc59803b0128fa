// Names and descriptions in the viewer's language.

import { appStore } from '../stores/appStore'
import { findByLanguage } from '../texts/findByLanguage'
import { getTranslation } from '../texts/texts'

type Translation = { l?: string; t?: string }

// What a category or an item is named by: the operator's translations, a text of the interface (library categories)
// or the viewer.
type Named = {
  translations?: readonly Translation[]
  categoryType?: string
  customName?: string
}

/** The text in the viewer's language, else the first one. */
export function findTranslation(entries: readonly Translation[] | null | undefined): string | undefined {
  const { selectedLanguage } = appStore.getState()
  return findByLanguage(entries, selectedLanguage)?.t ?? entries?.[0]?.t
}

export function resolveTranslation({ translations, categoryType, customName }: Named): string {
  return findTranslation(translations) || (categoryType ? getTranslation(categoryType) : (customName ?? ''))
}

export const getCorrectName = resolveTranslation

export const getCorrectCategories = <Item>(bundle: {
  categories?: readonly (Named & { items?: Item[] })[]
}): { name: string; items?: Item[] }[] =>
  (bundle.categories ?? []).map(category => ({ name: resolveTranslation(category), items: category.items }))
