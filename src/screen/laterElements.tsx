// Parts of screens that aren't built yet: they draw nothing. Whoever builds one takes it out of here.
import type { ComponentType } from 'react'
import { ScreenNames } from '../app/routes/screenNames'
import { RoutePage } from '../components/RoutePage'

const drawNothing = new WeakSet<object>()

// biome-ignore lint/suspicious/noExplicitAny: each has props of its own
function notBuilt(): ComponentType<any> {
  const component = () => null
  drawNothing.add(component)
  return component
}

export const isBuilt = (component: object): boolean => !drawNothing.has(component)

export const Grid = notBuilt()
export const GenreGrid = notBuilt()
export const PlaylistsGrid = notBuilt()
export const SubmenuGrid = notBuilt()
export const Genre_Rails = notBuilt()
export const Menu_Rails = notBuilt()
export const GridList_Rails = notBuilt()
export const EpgFilterRail = notBuilt()
export const MoreRibbon = notBuilt()

/** Fills its page, which would look broken without it. */
const notBuiltGuide = () => () => <RoutePage name={ScreenNames.TV_Guide} />
export const TVGuide_Compact = notBuiltGuide()
export const TVGuide_Horizontal = notBuiltGuide()
export const TVGuide_Vertical = notBuiltGuide()

export const PromotionsAds = notBuilt()
export const PromotionsCastoolaAds = notBuilt()
export const PromotionsCastoolaFullscreen = notBuilt()
export const PromotionsMessages = notBuilt()
export const PromotionsOta = notBuilt()
export const PromotionsSubscriberMessages = notBuilt()

export const DvrProgress = notBuilt()
export const FilterBar = notBuilt()
export const HeaderElements = notBuilt()
export const LogoTime = notBuilt()
export const NavigationMenu = notBuilt()
export const SearchBar = notBuilt()
export const Torlix = notBuilt()

/** Reads the catalogue again when it is old, and signs out a device that was removed. */
export const Reload = notBuilt()
/** Lets a television in the same network sign in with this device's account. */
export const UdpLoginRequest = notBuilt()
