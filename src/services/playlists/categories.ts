// Manages the categories of a screen: those that the viewer has created, and those of the favourites and the watchlist.
import { serviceTimeMs } from '../../base/app/clocks/serviceClock'
import { hasContentAdapter } from '../../base/app/items/contentAdapters'
import { profileStore } from '../../base/app/stores/profileStore'
import { uiStore } from '../../base/app/stores/uiStore'
import type { ProfileData } from '../../base/schemas/profiles'
import { submitProfileChangeDebounced } from '../profiles/documentSync'
import {
  CATEGORY_SCREEN_TYPES,
  refreshScreenCategories,
  selectedCategory,
} from '../profiles/selection/profileCategories'
import { type CategoryChange, categoryNameError } from './categoryModel'

type Categories = ProfileData['customCategories']

export const supportsCustomCategories = (screen: string): boolean =>
  screen in CATEGORY_SCREEN_TYPES && hasContentAdapter(screen)

/** Returns the names of the viewer's own categories, newest first. */
export const customCategoryNames = (screen: string, categories: Categories): string[] =>
  (categories ?? []).flatMap(({ contentType, name }) => (contentType === screen && name ? name : [])).reverse()

/** The current category of the screen, if the viewer has created it. */
export function currentCustomCategory(screen: string): string | undefined {
  const type = CATEGORY_SCREEN_TYPES[screen]
  const category = type && selectedCategory(type)
  return category?.categoryType ? undefined : category?.customName
}

function change(screen: string, categoryChange: CategoryChange, name?: string): void {
  submitProfileChangeDebounced(categoryChange)
  refreshCategories(screen, name)
}

/** With `name`, the screen switches to the category of that name. */
export function refreshCategories(screen: string, name?: string): void {
  const { profileStripped } = profileStore.getState()
  if (!profileStripped || !hasContentAdapter(screen)) return
  refreshScreenCategories(screen, profileStripped, name)
  uiStore.setState({ categoryEditTimestamp: serviceTimeMs() })
}

const namesOf = (screen: string) =>
  customCategoryNames(screen, profileStore.getState().profileStripped?.customCategories)

/** Returns the text key of an error if the name is invalid or already exists. */
export function createCategory(screen: string, input: string): string | undefined {
  const name = input.trim()
  const error = categoryNameError(namesOf(screen), name)
  if (!error) change(screen, { kind: 'categoryCreated', screen, name }, name)
  return error
}

export function renameCategory(screen: string, name: string, input: string): string | undefined {
  const to = input.trim()
  const others = namesOf(screen).filter(one => one !== name)
  const error = categoryNameError(others, to)
  if (!error && to !== name) {
    change(
      screen,
      { kind: 'categoryRenamed', screen, name, to },
      currentCustomCategory(screen) === name ? to : undefined,
    )
  }
  return error
}

export const deleteCategory = (screen: string, name: string): void =>
  change(screen, { kind: 'categoryDeleted', screen, name })

export const toggleListCategory = (screen: string, list: 'haveFavorites' | 'haveWatchlist', desired: boolean): void =>
  change(screen, { kind: 'ownList', list, screen, desired })

const NO_IDS: string[] = []

export const categoryTitleIds = (screen: string, name: string): string[] =>
  profileStore
    .getState()
    .profileStripped?.customCategories?.find(one => one.contentType === screen && one.name === name)?.content ?? NO_IDS

/** The screen shows the change after `refreshCategories`. */
export const updateCategoryTitles = (screen: string, name: string, ids: string[], desired = true): boolean =>
  submitProfileChangeDebounced({ kind: 'categoryTitles', screen, name, ids, desired })
