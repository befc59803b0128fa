import type { PressStyling } from '../app/items/adapterTypes'
import { getContentAdapter, getSubItemAdapter } from '../app/items/contentAdapters'
import { navigationStore } from '../app/stores/navigationStore'
import type { ListedItem } from '../content/catalogue/contentLists'
import type { RailDescriptor } from '../schemas/descriptor/rail'
import { isSubItemData } from '../schemas/subItem'
import { resolveListType } from './railElements'

/** A press on a tile of a rail. The rail is noted for the report of the page that opens. */
export function pressItem(item: ListedItem, styling: RailDescriptor, componentType: string | undefined): void {
  if (componentType) {
    navigationStore.getState().setLastRailContext({ ct: componentType, lt: resolveListType(styling) })
  }
  if (isSubItemData(item)) getSubItemAdapter(item._contentType).navigateToDetails(item)
  else getContentAdapter(item._contentType).getDetailsScreen(item, styling as PressStyling)
}
