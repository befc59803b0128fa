// How far content stays away from the edges of the room that the menus leave.

import { isAndroidBased, isPhone, isPWA, isTV, isWeb } from '../device/platform'
import { DETAILS_ROUTES } from '../routes/contentRoutes'
import { findScreen, useResolvedScreenName } from '../routes/currentScreen'
import { ScreenNames } from '../routes/screenNames'
import { appStore } from '../stores/appStore'
import { NO_INSETS, useSafeAreaInsets } from './insets'
import { getNavigationClearance } from './navigationClearance'
import { s } from './sizes'

/** The twentieth at each edge that a television may cut off, in design units. */
export const OVERSCAN = { horizontal: 48, vertical: 27 }

export type ScreenCategory = 'home' | 'player' | 'details' | 'content'

// A playlist's page is a list, whoever made it.
const WITH_DETAILS_INSET: readonly string[] = [
  ...DETAILS_ROUTES.filter(name => name !== ScreenNames.Playlists_Details),
  ScreenNames.Podcast_Episode,
  ScreenNames.Game,
]

export function getScreenCategory(screenName: string): ScreenCategory {
  if (screenName === ScreenNames.Home) return 'home'
  if (screenName.includes('_Player')) return 'player'
  if (WITH_DETAILS_INSET.includes(screenName)) return 'details'
  return findScreen(appStore.getState().application, screenName)?.hero?.some(Boolean) ? 'home' : 'content'
}

/** In design units: on phones, and on everything else. */
const INSETS: Record<ScreenCategory, readonly [phone: number, other: number]> = {
  home: [10, 40],
  details: [20, 40],
  player: [40, 40],
  content: [10, 10],
}

export function getContentInset(category: ScreenCategory): number {
  const [phone, other] = INSETS[category]
  return s(isPWA() || isPhone() ? phone : other)
}

/** Player controls also stay clear of what covers the edges of a phone that is held sideways. */
export function useContentInset(category: ScreenCategory): number {
  const { top, bottom, left, right } = useSafeAreaInsets()
  const inset = getContentInset(category)
  if (category !== 'player' || !isPhone()) return inset
  return isAndroidBased() ? Math.max(inset, left, right) : Math.max(inset, top, bottom)
}

/** The width that the menu takes at the left. */
export const getMenuClearance = (): number => getNavigationClearance(NO_INSETS).left

const insetOf = (screenName: string | undefined) =>
  getContentInset(screenName ? getScreenCategory(screenName) : 'content')

export const getContentLeftOffset = (screenName?: string): number => getMenuClearance() + insetOf(screenName)

export const useContentLeftOffset = (): number => getContentLeftOffset(useResolvedScreenName())

/** Where a rail's box begins, and how far inside it the first tile stands: tiles scroll through that space. */
type RailLeftOffsets = { containerMarginLeft: number; listPaddingLeft: number }

/** `isRailColored`: the rail has a visible ground of its own. */
export function getRailLeftOffsets(rail: { isRailColored: boolean; screenName?: string }): RailLeftOffsets {
  const isSearch = rail.screenName === ScreenNames.Search
  const menu = getMenuClearance()
  const inset = insetOf(rail.screenName)
  const besideMenu = isWeb() && !isPWA()

  if (isSearch && isTV()) return { containerMarginLeft: 0, listPaddingLeft: 0 }
  if (rail.isRailColored && !(isSearch && besideMenu)) {
    return { containerMarginLeft: menu + inset, listPaddingLeft: s(16) }
  }
  if (besideMenu) return { containerMarginLeft: menu, listPaddingLeft: inset }
  return { containerMarginLeft: 0, listPaddingLeft: menu + inset }
}
