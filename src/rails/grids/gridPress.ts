// A press on a tile of a grid.
import { checkAgeRating } from '../../app/items/ageRating'
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { purchaseTypeOf, resolveDirectPlayOutcome } from '../../commerce/service/directPlay'
import type { PressGates } from '../../commerce/usePressGates'
import type { ListedItem } from '../../content/catalogue/contentLists'
import { cancelPendingMiniPlayerPresses } from '../../content/playback/miniPlayerPress'
import type { ContentItem } from '../../schemas/contentItem'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { isSubItemData } from '../../schemas/subItem'
import { getDetailsScreen, noteRailContext, reportDirectPlay } from '../press/getDetailsScreen'
import { pressTile } from '../press/pressTile'
import { listTypeOf } from '../railElements'

type GridPress<Item = ContentItem> = {
  item: Item
  index: number
  contentType: string
  styling: RailDescriptor
  categoryName?: string
  componentType?: string
}

/** For "parental", "upsell" and "ppv" nothing has opened: the grid shows that dialog. */
export type PressOutcome = { kind: 'navigate' | 'parental' | 'mini' | 'play' | 'upsell' | 'ppv'; item: ContentItem }

export function dispatchGridTilePress(press: GridPress): PressOutcome {
  const { item, index, contentType, styling, componentType } = press
  cancelPendingMiniPlayerPresses()
  if (!hasContentAdapter(contentType)) return { kind: 'navigate', item }
  noteRailContext(componentType, styling)

  const adapter = getContentAdapter(contentType)
  const { kind } = resolveDirectPlayOutcome(item, styling)
  if (kind === 'upsell' || kind === 'ppv') return { kind, item }
  if (kind === 'mini' && checkAgeRating({ item })) return { kind: 'parental', item }
  if (kind !== 'navigate') reportDirectPlay()
  if (kind === 'play') adapter.onGridItemPress(item, index, contentType)
  else openItem(press)
  return { kind, item }
}

/** A grid need not name the type of its items: they are those of its screen. */
function openItem({ item, contentType, styling, categoryName }: GridPress): void {
  if (listTypeOf(styling)) getDetailsScreen({ styling, item, categoryName })
  else getContentAdapter(contentType).getDetailsScreen(item, styling)
}

/** The whole press, with its dialogs. It goes on after the right code, and after paying. */
export function pressGridTile(press: GridPress<ListedItem>, gates: PressGates): void {
  const { item, contentType } = press
  // A list of several types, or of episodes, has no type that could open its items: they open as they do in their rail.
  if (isSubItemData(item) || !hasContentAdapter(contentType)) pressTile(item, { ...press, screenName: '', gates })
  else if (item.upsell && contentType === 'Channels') {
    cancelPendingMiniPlayerPresses()
    gates.offerUpsell()
  } else openOrAsk({ ...press, item }, gates)
}

function openOrAsk(press: GridPress, gates: PressGates): void {
  const { item, styling, categoryName } = press
  const listType = listTypeOf(styling)
  if (categoryName && hasContentAdapter(listType)) getContentAdapter(listType).setCategoryByName(categoryName)

  const { kind } = dispatchGridTilePress(press)
  if (kind === 'upsell') gates.offerUpsell()
  else if (kind === 'ppv') gates.offerPurchase(item, purchaseTypeOf(item), () => openOrAsk(press, gates))
  else if (kind === 'parental') gates.askCode(() => openItem(press), item)
}
