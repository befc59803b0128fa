// Handles a press on a tile: passes the gates, and opens the item.
import type { PressTarget } from '../../../base/app/items/adapterTypes'
import { checkAgeRating } from '../../../base/app/items/ageRating'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { searchStore } from '../../../base/app/stores/searchStore'
import { launcher } from '../../../base/host/launcher'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { isSubItemData } from '../../../base/schemas/subItem'
import { directPlayGates, offeredTypeOf } from '../../../services/commerce/directPlay'
import { toCatalogueItem } from '../../../services/content/catalogue/catalogueItems'
import type { ListedItem } from '../../../services/content/catalogue/contentLists'
import { isProviderItem } from '../../../services/content/catalogue/providerRails'
import { isSlide } from '../../../services/content/catalogue/slides'
import { cancelPendingMiniPlayerPresses } from '../../../services/content/playback/miniPlayerPress'
import { effectivePlayDirectly, pressTargetOf } from '../../../services/content/playback/playRules'
import { Reporting } from '../../../services/diagnostics/reports/Reporting'
import { passGates } from '../../commerce/passGates'
import type { PressGates } from '../../commerce/usePressGates'
import { isAppItem, type RailEntry } from '../items/entries'
import { openItem, reportDirectPlay, storeRailContext } from './openItem'

export type PressedRail = {
  styling: RailDescriptor
  screenName: string
  componentType?: string
  categoryName?: string
  gates: PressGates
  /** Replaces the default way to open the item. */
  open?: (item: ContentItem, target: PressTarget) => void
}

/** Slides and provider logos can't be opened. */
const isNotPressable = (entry: RailEntry): boolean => isSlide(entry) || isProviderItem(entry)

export function pressTile(entry: RailEntry, rail: PressedRail): void {
  if (isNotPressable(entry)) return
  const { styling, categoryName, gates } = rail
  cancelPendingMiniPlayerPresses()
  storeRailContext(rail.componentType, styling)

  const item = entry as ListedItem
  if (isSubItemData(item)) openItem({ styling, item, categoryName, target: 'details' })
  // A failed launch is ignored: the application may have been removed since the rail was filled.
  else if (isAppItem(entry)) launcher.launch(entry.package).catch(() => {})
  else {
    const target = pressTargetOf(item._contentType, styling.content)
    const direct = effectivePlayDirectly(item._contentType, styling.content?.play_directly)
    const isLocked = checkAgeRating({ item, direct })
    if (!isLocked && rail.screenName === ScreenNames.Search) reportSearch(item)
    const press = {
      sequence: 'tile',
      gates,
      item,
      // Offers the catalogue's item: in a list of latest episodes, `item` has the name of an episode, which can't be
      // bought by itself.
      offeredItem: toCatalogueItem(item),
      type: offeredTypeOf(item),
      isClosed: { ...directPlayGates(item, target), lock: () => isLocked },
    } as const
    passGates(press, () => {
      if (target !== 'details') reportDirectPlay()
      if (rail.open) rail.open(item, target)
      else openItem({ styling, item, categoryName: isLocked ? undefined : categoryName, target })
    })
  }
}

function reportSearch(result: ContentItem): void {
  const { search = 'Text', autocomplete = '' } = searchStore.getState().searchType ?? {}
  Reporting.sendReport('search', { searchField: search, searchValue: autocomplete, result })
  searchStore.setState({ searchType: undefined })
}
