// Handles the buttons at the start of a rail, which open its overview page and the guide.
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { contentStore } from '../../../base/app/stores/contentStore'
import { searchStore } from '../../../base/app/stores/searchStore'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { cancelPendingMiniPlayerPresses } from '../../../services/content/playback/miniPlayerPress'
import type { Person } from '../../../services/details/contributorScreens'
import { RailSource } from '../elements'
import { nameOfRail } from '../frame/railHeaderLines'
import type { RailHeadButton } from '../items/entries'
import type { CategoryRow } from '../multirail/categoryRows'
import { type ElementLocation, getElementLocation } from './elementLocation'

type HeadedRail = {
  styling: RailDescriptor
  /** The type of the descriptor's screen that contains the rail. */
  screen: string
  category?: CategoryRow
  contentId?: string
}

export type OverviewParams = ElementLocation & {
  title?: string
  /** The key of a multirail's category. */
  category?: string
  contentId?: string
  query?: string
  person?: string
}

export function openOverviewPage({ styling, screen, category, contentId }: HeadedRail): void {
  const source = styling.content?.type
  const person = contentStore.getState().contributorNav.item as Person | null
  const params: OverviewParams = {
    ...getElementLocation(styling, screen),
    title: nameOfRail(styling, category?.name),
    category: category?.key,
    contentId,
    query: source === 'Search' ? searchStore.getState().query : undefined,
    person: source === RailSource.ContributorDetails ? person?.name : undefined,
  }
  // Not `navigate`, which would return to an open overview page of another rail.
  Navigation.push(ScreenNames.Overview, params)
}

export function pressHeadButton(button: RailHeadButton, rail: HeadedRail): void {
  cancelPendingMiniPlayerPresses()
  if (button.type === 'More') openOverviewPage(rail)
  else {
    if (rail.category) getContentAdapter('Channels').setCategoryByName(rail.category.name)
    Navigation.navigate(ScreenNames.TV_Guide)
  }
}
