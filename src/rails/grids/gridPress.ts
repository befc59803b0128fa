// A press on a tile of a grid.
import { checkAgeRating } from '../../app/items/ageRating'
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { resolveDirectPlayOutcome } from '../../commerce/service/directPlay'
import { cancelPendingMiniPlayerPresses } from '../../content/playback/miniPlayerPress'
import type { ContentItem } from '../../schemas/contentItem'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { getDetailsScreen, noteRailContext, reportDirectPlay } from '../press/getDetailsScreen'

type GridPress = {
  item: ContentItem
  index: number
  contentType: string
  styling: RailDescriptor
  categoryName?: string
  componentType?: string
}

/** For "parental", "upsell" and "ppv" nothing has opened: the grid shows that dialog. */
export type PressOutcome = { kind: 'navigate' | 'parental' | 'mini' | 'play' | 'upsell' | 'ppv'; item: ContentItem }

export function dispatchGridTilePress(press: GridPress): PressOutcome {
  const { item, index, contentType, styling, categoryName, componentType } = press
  cancelPendingMiniPlayerPresses()
  if (!hasContentAdapter(contentType)) return { kind: 'navigate', item }
  noteRailContext(componentType, styling)

  const adapter = getContentAdapter(contentType)
  const { kind } = resolveDirectPlayOutcome(item, styling)
  if (kind === 'upsell' || kind === 'ppv') return { kind, item }
  if (kind === 'mini' && checkAgeRating({ item })) return { kind: 'parental', item }
  if (kind !== 'navigate') reportDirectPlay()
  if (kind === 'play') adapter.onGridItemPress(item, index, contentType)
  else if (styling.content) getDetailsScreen({ styling, item, categoryName })
  else adapter.navigateToDetails(item)
  return { kind, item }
}
