// The categories that a viewer adds to a screen, as plain data: what each change does to a profile's document.
import type { ProfileData } from '../../schemas/profiles'

type OwnLists = 'haveFavorites' | 'haveWatchlist'
type CategoryRef = { screen: string; name: string }

/** `screen` is the name of the screen that shows the category. */
export type CategoryChange =
  | { kind: 'ownList'; list: OwnLists; screen: string; desired: boolean }
  | ({ kind: 'categoryCreated' | 'categoryDeleted' } & CategoryRef)
  | ({ kind: 'categoryRenamed'; to: string } & CategoryRef)
  | ({ kind: 'categoryTitles'; ids: string[]; desired: boolean } & CategoryRef)

const MAX_CATEGORY_NAME_LENGTH = 50

type Categories = NonNullable<ProfileData['customCategories']>

const isAt =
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
  const held = categories.find(isAt(change))
  const created = { name: change.name, contentType: change.screen, content: [] }
  const replaced = (fields: Categories[number]) => categories.map(one => (one === held ? { ...one, ...fields } : one))
  switch (change.kind) {
    case 'categoryCreated':
      return held ? categories : [...categories, created]
    case 'categoryDeleted':
      return held ? categories.filter(one => one !== held) : categories
    case 'categoryRenamed': {
      const { to, screen } = change
      const other = categories.find(isAt({ screen, name: to }))
      if (!held || held === other) return categories
      if (!other) return replaced({ name: to })
      // Another device has made one of that name in the meantime: both have their titles in it.
      const content = union(other.content, held.content)
      return categories.flatMap(one => (one === held ? [] : one === other ? { ...other, content } : one))
    }
    case 'categoryTitles': {
      const { ids, desired } = change
      // Another device may have renamed it in the meantime: what was chosen here isn't lost with the old name.
      if (!held) return desired && ids.length > 0 ? [...categories, { ...created, content: ids }] : categories
      const { content = [] } = held
      if (ids.every(id => content.includes(id) === desired)) return categories
      return replaced({ content: desired ? union(content, ids) : content.filter(id => !ids.includes(id)) })
    }
  }
}

const union = (one: string[] = [], other: string[] = []) => [...new Set([...one, ...other])]

/** The text that says what is wrong with a name; nothing for one that will do. */
export function categoryNameError(names: readonly (string | undefined)[], name: string): string | undefined {
  const plain = name.trim().toLowerCase()
  if (plain.length === 0 || plain.length > MAX_CATEGORY_NAME_LENGTH) return 'category_name_invalid'
  return names.some(one => one?.trim().toLowerCase() === plain) ? 'category_name_exists' : undefined
}
