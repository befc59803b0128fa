// Applies the changes that a viewer makes to a screen's categories to the profile's document.
import type { ProfileData } from '../../base/schemas/profiles'

type OwnLists = 'haveFavorites' | 'haveWatchlist'
type CategoryRef = { screen: string; name: string }

/** `screen` is the name of the route that shows the category. */
export type CategoryChange =
  | { kind: 'ownList'; list: OwnLists; screen: string; desired: boolean }
  | ({ kind: 'categoryCreated' | 'categoryDeleted' } & CategoryRef)
  | ({ kind: 'categoryRenamed'; to: string } & CategoryRef)
  | ({ kind: 'categoryTitles'; ids: string[]; desired: boolean } & CategoryRef)

const MAX_CATEGORY_NAME_LENGTH = 50

type Categories = NonNullable<ProfileData['customCategories']>

const matches =
  ({ screen, name }: CategoryRef) =>
  (one: Categories[number]) =>
    one.contentType === screen && one.name === name

export function applyCategoryChange(document: ProfileData, change: CategoryChange): ProfileData {
  if (change.kind === 'ownList') {
    const { list, screen, desired } = change
    const screens = document[list] ?? []
    if (screens.includes(screen) === desired) return document
    return { ...document, [list]: desired ? [...screens, screen] : screens.filter(one => one !== screen) }
  }
  const categories = document.customCategories ?? []
  const changed = categoriesAfter(categories, change)
  return changed === categories ? document : { ...document, customCategories: changed }
}

function categoriesAfter(categories: Categories, change: Exclude<CategoryChange, { kind: 'ownList' }>): Categories {
  const existing = categories.find(matches(change))
  const created = { name: change.name, contentType: change.screen, content: [] }
  const replaced = (fields: Categories[number]) =>
    categories.map(one => (one === existing ? { ...one, ...fields } : one))
  switch (change.kind) {
    case 'categoryCreated':
      return existing ? categories : [...categories, created]
    case 'categoryDeleted':
      return existing ? categories.filter(one => one !== existing) : categories
    case 'categoryRenamed': {
      const { to, screen } = change
      const other = categories.find(matches({ screen, name: to }))
      if (!existing || existing === other) return categories
      if (!other) return replaced({ name: to })
      // Another device may have created a category with that name meanwhile, so both lists of titles are merged.
      const content = union(other.content, existing.content)
      return categories.flatMap(one => (one === existing ? [] : one === other ? { ...other, content } : one))
    }
    case 'categoryTitles': {
      const { ids, desired } = change
      // Another device may have renamed the category meanwhile. It is created again, so that the titles selected here
      // aren't lost.
      if (!existing) return desired && ids.length > 0 ? [...categories, { ...created, content: ids }] : categories
      const { content = [] } = existing
      if (ids.every(id => content.includes(id) === desired)) return categories
      return replaced({ content: desired ? union(content, ids) : content.filter(id => !ids.includes(id)) })
    }
  }
}

const union = (one: string[] = [], other: string[] = []) => [...new Set([...one, ...other])]

/** Returns the text key of an error, or undefined if the name is valid. */
export function categoryNameError(names: readonly (string | undefined)[], name: string): string | undefined {
  const normalizedName = name.trim().toLowerCase()
  if (normalizedName.length === 0 || normalizedName.length > MAX_CATEGORY_NAME_LENGTH) return 'category_name_invalid'
  return names.some(one => one?.trim().toLowerCase() === normalizedName) ? 'category_name_exists' : undefined
}
