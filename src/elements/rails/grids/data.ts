import { getContentAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { contentStore } from '../../../base/app/stores/contentStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { foldText, matchesName } from '../../../base/app/texts/foldText'
import type { ContentItem } from '../../../base/schemas/contentItem'

type GridCategoryRequest = { type: string; state: ReturnType<typeof contentStore.getState> }

export function resolveGridCategoryIndex({ type, state }: GridCategoryRequest): number {
  if (!hasContentAdapter(type)) return 0
  // An index of -1 stands for no category. The first one is used then.
  return Math.max(0, state[getContentAdapter(type).config.navKey].categoryIndex ?? 0)
}

const currentCategoryIndex = (type: string) => resolveGridCategoryIndex({ type, state: contentStore.getState() })

/** Keys that identify the categories of a type. */
const categoryKeys = (type: string): string[] =>
  getContentAdapter(type)
    .getBundleCategories()
    .map(
      ({ categoryType, customName, category_id, translations }, index) =>
        categoryType || customName || category_id || translations?.[0]?.t || String(index),
    )

export const getGridCategoryKey = (type: string): string =>
  hasContentAdapter(type) ? (categoryKeys(type)[currentCategoryIndex(type)] ?? '') : ''

/** Makes the category with this key the current one again, if it still exists. */
export function returnToGridCategory(type: string, category: string): void {
  if (getGridCategoryKey(type) === category) return
  const categoryIndex = hasContentAdapter(type) ? categoryKeys(type).indexOf(category) : -1
  if (categoryIndex >= 0) getContentAdapter(type).setNavState({ categoryIndex })
}

/** `query` is the text in the page's filter bar. */
export function getGridData(screenName: string, query = ''): readonly ContentItem[] {
  const { recordings } = profileStore.getState().currentProfile
  if (screenName === ScreenNames.Recordings && recordings) return recordings as ContentItem[]
  if (!hasContentAdapter(screenName)) return []
  const adapter = getContentAdapter(screenName)
  const items = adapter.getHydratedBundles().categories[currentCategoryIndex(screenName)]?.items ?? []
  const wanted = foldText(query.trim())
  const found = items.filter(item => !wanted || matchesName(wanted, adapter.getTitle(item)))
  if (items[0]?.number !== undefined) found.sort((one, other) => Number(one.number ?? 0) - Number(other.number ?? 0))
  return adapter.filterGridItems(found)
}

/** Whether the viewer created the current category. */
export function getIsCategoryCustom(type: string): boolean {
  if (!hasContentAdapter(type)) return false
  const category = getContentAdapter(type).getBundleCategories()[currentCategoryIndex(type)]
  return Boolean(category?.customName && !category.categoryType)
}
