// A press on a tile of a rail: what is asked first, and what opens then.
import { checkAgeRating } from '../../app/items/ageRating'
import { ScreenNames } from '../../app/routes/screenNames'
import { searchStore } from '../../app/stores/searchStore'
import { purchaseTypeOf, resolveDirectPlayOutcome } from '../../commerce/service/directPlay'
import type { PressGates } from '../../commerce/usePressGates'
import { fromCatalogue } from '../../content/catalogue/catalogueItems'
import type { ListedItem } from '../../content/catalogue/contentLists'
import { isProviderItem } from '../../content/catalogue/providerRails'
import { isSlide } from '../../content/catalogue/slides'
import { cancelPendingMiniPlayerPresses } from '../../content/playback/miniPlayerPress'
import { effectivePlayDirectly } from '../../content/playback/playRules'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import { launcher } from '../../host/launcher'
import { markParentalApproved } from '../../player/service/parentalApproval'
import type { ContentItem } from '../../schemas/contentItem'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { isSubItemData } from '../../schemas/subItem'
import { isAppItem, type RailEntry } from '../items/entries'
import { getDetailsScreen, noteRailContext, reportDirectPlay } from './getDetailsScreen'

export type PressedRail = {
  styling: RailDescriptor
  screenName: string
  componentType?: string
  categoryName?: string
  gates: PressGates
  /** How the item opens, where that isn't the way of a rail. */
  open?: (item: ContentItem, plays: boolean) => void
}

/** Slides and providers are only looked at. */
const isOnlyPicture = (entry: RailEntry): boolean => isSlide(entry) || isProviderItem(entry)

export function pressTile(entry: RailEntry, rail: PressedRail): void {
  if (isOnlyPicture(entry)) return
  const { styling, categoryName, gates } = rail
  cancelPendingMiniPlayerPresses()
  noteRailContext(rail.componentType, styling)

  const item = entry as ListedItem
  if (isSubItemData(item)) getDetailsScreen({ styling, item, categoryName })
  // An application may have been removed since the rail was filled.
  else if (isAppItem(entry)) launcher.launch(entry.package).catch(() => {})
  else if (checkAgeRating({ item, direct: effectivePlayDirectly(item._contentType, styling.content?.play_directly) })) {
    // The code unlocks a title, it doesn't pay for it.
    gates.askCode(() => openOrOffer(item, { styling, gates, open: rail.open }, true), item)
  } else {
    if (rail.screenName === ScreenNames.Search) reportSearch(item)
    openOrOffer(item, rail)
  }
}

function openOrOffer(
  item: ContentItem,
  rail: Pick<PressedRail, 'styling' | 'categoryName' | 'gates' | 'open'>,
  isUnlocked = false,
): void {
  const { styling, categoryName, gates } = rail
  const { kind } = resolveDirectPlayOutcome(item, styling)
  if (kind === 'upsell') gates.offerUpsell()
  else if (kind === 'ppv') {
    // In a rail of latest episodes, a series has the name of its episode.
    gates.offerPurchase(fromCatalogue(item), purchaseTypeOf(item), () => {
      if (isUnlocked) markParentalApproved(item._id)
      openOrOffer(item, rail)
    })
  } else {
    if (kind !== 'navigate') reportDirectPlay()
    if (rail.open) rail.open(item, kind === 'play')
    else getDetailsScreen({ styling, item, categoryName, latestPlay: kind === 'play' })
  }
}

function reportSearch(result: ContentItem): void {
  const { search = 'Text', autocomplete = '' } = searchStore.getState().searchType ?? {}
  Reporting.sendReport('search', { searchField: search, searchValue: autocomplete, result })
  searchStore.setState({ searchType: undefined })
}
