// Where the buttons at the head of a rail lead: to all of its items, and to the guide.
import { getContentAdapter } from '../../app/items/contentAdapters'
import { Navigation } from '../../app/routes/navigation'
import { RoutingData } from '../../app/routes/routingData'
import { ScreenNames } from '../../app/routes/screenNames'
import type { ListedItem } from '../../content/catalogue/contentLists'
import { cancelPendingMiniPlayerPresses } from '../../content/playback/miniPlayerPress'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { type HeadItem, isRealContent, type RailEntries } from '../items/entries'

type HeadedRail = { styling: RailDescriptor; categoryName?: string; multirail?: boolean }

export function openOverviewPage(entries: RailEntries, { styling, categoryName, multirail = false }: HeadedRail): void {
  RoutingData.overviewData = entries.filter(isRealContent) as ListedItem[]
  RoutingData.overviewPageStyling = styling
  RoutingData.overviewTitle = categoryName
  RoutingData.overviewFromMultirail = multirail
  // An overview that is open already has the items of another rail.
  Navigation.push(ScreenNames.Overview)
}

export function pressHeadButton(button: HeadItem, entries: RailEntries, rail: HeadedRail): void {
  cancelPendingMiniPlayerPresses()
  if (button.type === 'More') openOverviewPage(button.fullData ?? entries, rail)
  else {
    if (rail.categoryName) getContentAdapter('Channels').setCategoryByName(rail.categoryName)
    Navigation.navigate(ScreenNames.TV_Guide)
  }
}
