// The categories of a screen that the viewer has made, and those of the favourites and the watchlist.
import { hasContentAdapter } from '../../app/items/contentAdapters'
import { profileStore } from '../../app/stores/profileStore'
import { uiStore } from '../../app/stores/uiStore'
import { changeCurrentProfileDebounced } from '../../profiles/service/documentSync'
import {
  CATEGORY_SCREEN_TYPES,
  refreshScreenCategories,
  selectedCategory,
} from '../../profiles/service/selection/profileCategories'
import type { ProfileData } from '../../schemas/profiles'
import { type CategoryChange, categoryNameError } from './categoryModel'

type Categories = ProfileData['customCategories']

/** Whether a viewer can give this screen categories. */
export const supportsCustomCategories = (screen: string): boolean =>
  screen in CATEGORY_SCREEN_TYPES && hasContentAdapter(screen)

/** Newest first, as the screen shows them. */
export const customCategoryNames = (screen: string, categories: Categories): string[] =>
  (categories ?? []).flatMap(({ contentType, name }) => (contentType === screen && name ? name : [])).reverse()

/** The current category of the screen, if the viewer made it. */
export function currentCustomCategory(screen: string): string | undefined {
  const type = CATEGORY_SCREEN_TYPES[screen]
  const category = type && selectedCategory(type)
  return category?.categoryType ? undefined : category?.customName
}

function change(screen: string, made: CategoryChange, name?: string): void {
  changeCurrentProfileDebounced(made)
  showCategories(screen, name)
}

/** The screen goes on with the category that it shows, or with the one of that name. */
export function showCategories(screen: string, name?: string): void {
  const { profileStripped } = profileStore.getState()
  if (!profileStripped || !hasContentAdapter(screen)) return
  refreshScreenCategories(screen, profileStripped, name)
  uiStore.setState({ categoryEditTimestamp: Date.now() })
}

const namesOf = (screen: string) =>
  customCategoryNames(screen, profileStore.getState().profileStripped?.customCategories)

/** These two give the key of the text that says what is wrong with the name. */
export function createCategory(screen: string, given: string): string | undefined {
  const name = given.trim()
  const error = categoryNameError(namesOf(screen), name)
  if (!error) change(screen, { kind: 'categoryCreated', screen, name }, name)
  return error
}

export function renameCategory(screen: string, name: string, given: string): string | undefined {
  const to = given.trim()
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

export const setListCategory = (screen: string, list: 'haveFavorites' | 'haveWatchlist', desired: boolean): void =>
  change(screen, { kind: 'ownList', list, screen, desired })

const NONE: string[] = []

export const categoryTitleIds = (screen: string, name: string): string[] =>
  profileStore
    .getState()
    .profileStripped?.customCategories?.find(one => one.contentType === screen && one.name === name)?.content ?? NONE

/** Kept at once. The screen follows with `showCategories`. */
export const updateCategoryTitles = (screen: string, name: string, ids: string[], desired = true): boolean =>
  changeCurrentProfileDebounced({ kind: 'categoryTitles', screen, name, ids, desired })
