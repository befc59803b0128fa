// Handles a press on a tile of a grid. It passes the same gates as in a rail, and continues after the parental code or
// a payment.
import type { PressTarget } from '../../../base/app/items/adapterTypes'
import { getContentAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { isSubItemData } from '../../../base/schemas/subItem'
import type { ListedItem } from '../../../services/content/catalogue/contentLists'
import { cancelPendingMiniPlayerPresses } from '../../../services/content/playback/miniPlayerPress'
import type { PressGates } from '../../commerce/usePressGates'
import { listTypeOf, RailSource } from '../elements'
import { openItem, storeSearch } from '../press/openItem'
import { pressTile } from '../press/pressTile'

type GridPress = {
  item: ListedItem
  index: number
  contentType: string
  styling: RailDescriptor
  categoryName?: string
  componentType?: string
}

export function pressGridTile(press: GridPress, gates: PressGates): void {
  const { item, contentType } = press
  const rail = { ...press, screenName: '', gates }
  // Mixed lists and lists of episodes have no common type that could open their items, so these open as in a rail.
  if (isSubItemData(item) || !hasContentAdapter(contentType)) pressTile(item, rail)
  else if (item.upsell && contentType === 'Channels') {
    cancelPendingMiniPlayerPresses()
    gates.offerUpsell()
  } else pressTile(item, { ...rail, open: (opened, target) => open(opened, press, target) })
}

function open(item: ContentItem, { index, contentType, styling, categoryName }: GridPress, target: PressTarget): void {
  const adapter = getContentAdapter(contentType)
  const listType = listTypeOf(styling)
  if (target === 'player' && styling.content?.type !== RailSource.LatestEpisodes) {
    storeSearch(styling)
    if (categoryName && hasContentAdapter(listType)) getContentAdapter(listType).setCategoryByName(categoryName)
    adapter.onGridItemPress(item, index, contentType)
  }
  // The descriptor of a grid may have no list type. Its items are then of the screen's type.
  else if (listType) openItem({ styling, item, categoryName, target })
  else adapter.onItemPress(item, target)
}
