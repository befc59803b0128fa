import type { PressTarget } from '../../../base/app/items/adapterTypes'
import { findContentAdapter, getSubItemAdapter } from '../../../base/app/items/contentAdapters'
import { navigationStore } from '../../../base/app/stores/navigationStore'
import { searchStore } from '../../../base/app/stores/searchStore'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { isSubItemData } from '../../../base/schemas/subItem'
import { isMixedListType, type ListedItem } from '../../../services/content/catalogue/contentLists'
import { getLatestEntry } from '../../../services/content/playback/latestEntry'
import { Reporting } from '../../../services/diagnostics/reports/Reporting'
import { ActionType } from '../../../services/diagnostics/reports/reportTypes'
import { addSearchToHistory } from '../../../services/profiles/lists/searchHistory'
import { listTypeOf, RailSource, resolveListType } from '../elements'

type Opening = {
  styling: RailDescriptor
  item: ListedItem
  /** The category with this name is selected, if there is one. */
  categoryName?: string
  target: PressTarget
}

export function openItem({ styling, item, categoryName, target }: Opening): void {
  const listType = listTypeOf(styling)
  storeSearch(styling)
  if (categoryName) findContentAdapter(listType)?.setCategoryByName(categoryName)

  if (isSubItemData(item)) getSubItemAdapter(item._contentType).navigateToDetails(item)
  else if (styling.content?.type !== RailSource.LatestEpisodes) {
    findContentAdapter(isMixedListType(listType) ? item._contentType : listType)?.onItemPress(item, target)
  } else if (getLatestEntry(item)) findContentAdapter(listType)?.navigateToLatest(item, target)
}

/** Adds the query to the search history if the opened item is a search result. */
export function storeSearch({ content }: RailDescriptor): void {
  if (content?.type === 'Search' || content?.type === 'Search External')
    addSearchToHistory(searchStore.getState().query)
}

/** Stores the element from which the viewer continues, for the following usage reports. */
export function storeRailContext(componentType: string | undefined, styling: RailDescriptor): void {
  if (componentType) navigationStore.getState().setLastRailContext({ ct: componentType, lt: resolveListType(styling) })
}

export const reportDirectPlay = () => Reporting.sendReport('action', { actionType: ActionType.PLAY_DIRECTLY })
