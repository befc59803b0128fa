// A press on a tile of a grid. It meets the same gates as one in a rail, and goes on after the right code and after paying.
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import type { PressGates } from '../../commerce/usePressGates'
import type { ListedItem } from '../../content/catalogue/contentLists'
import { cancelPendingMiniPlayerPresses } from '../../content/playback/miniPlayerPress'
import type { ContentItem } from '../../schemas/contentItem'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { isSubItemData } from '../../schemas/subItem'
import { getDetailsScreen, storeSearch } from '../press/getDetailsScreen'
import { pressTile } from '../press/pressTile'
import { listTypeOf, RailSource } from '../railElements'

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
  // A list of several types, or of episodes, has no type that could open its items: they open as they do in their rail.
  if (isSubItemData(item) || !hasContentAdapter(contentType)) pressTile(item, rail)
  else if (item.upsell && contentType === 'Channels') {
    cancelPendingMiniPlayerPresses()
    gates.offerUpsell()
  } else pressTile(item, { ...rail, open: (opened, plays) => open(opened, press, plays) })
}

function open(item: ContentItem, { index, contentType, styling, categoryName }: GridPress, plays: boolean): void {
  const adapter = getContentAdapter(contentType)
  const listType = listTypeOf(styling)
  if (plays && styling.content?.type !== RailSource.LatestEpisodes) {
    storeSearch(styling)
    if (categoryName && hasContentAdapter(listType)) getContentAdapter(listType).setCategoryByName(categoryName)
    adapter.onGridItemPress(item, index, contentType)
  }
  // A grid need not name the type of its items: they are those of its screen.
  else if (listType) getDetailsScreen({ styling, item, categoryName, latestPlay: plays })
  else adapter.getDetailsScreen(item, styling)
}
