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
  // Without `open`, the item opens as in a rail.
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
  // Without a list type in the descriptor, the item is of `contentType`, whose adapter handles the press.
  else if (listType) openItem({ styling, item, categoryName, target })
  else adapter.onItemPress(item, target)
}
