// Distances between a page's content and the edges of the screen, or of the area that the menus leave free.

import { isAndroidBased, isPhone, isPWA, isTV, isWeb } from '../device/platform'
import { DETAILS_ROUTES } from '../routes/contentRoutes'
import { findScreen, useResolvedScreenName } from '../routes/currentScreen'
import { ScreenNames } from '../routes/screenNames'
import { appStore } from '../stores/appStore'
import { NO_INSETS, useSafeAreaInsets } from './insets'
import { getNavigationClearance } from './navigationClearance'
import { s } from './sizes'

/** The edges that a television may cut off, in design units. */
export const OVERSCAN = { horizontal: 48, vertical: 27 }

export type ScreenCategory = 'home' | 'player' | 'details' | 'content'

// Without the page of a playlist, whose inset depends on whether it has a hero.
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

/** The distances between a page's content and the edges of the free area, in design units. */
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

/** On phones, the inset of player controls also depends on the notch and the system bars. */
export function useContentInset(category: ScreenCategory): number {
  const { top, bottom, left, right } = useSafeAreaInsets()
  const inset = getContentInset(category)
  if (category !== 'player' || !isPhone()) return inset
  return isAndroidBased() ? Math.max(inset, left, right) : Math.max(inset, top, bottom)
}

/** The width of the menu at the left edge, with its margin. */
export const getMenuClearance = (): number => getNavigationClearance(NO_INSETS).left

const insetOf = (screenName: string | undefined) =>
  getContentInset(screenName ? getScreenCategory(screenName) : 'content')

export const getContentLeftOffset = (screenName?: string): number => getMenuClearance() + insetOf(screenName)

export const useContentLeftOffset = (): number => getContentLeftOffset(useResolvedScreenName())

/** When the rail scrolls, its tiles pass through the padding. */
type RailLeftOffsets = { containerMarginLeft: number; listPaddingLeft: number }

/** `isRailColored`: the rail has a visible background. */
export function getRailLeftOffsets(rail: { isRailColored: boolean; screenName?: string }): RailLeftOffsets {
  const isSearch = rail.screenName === ScreenNames.Search
  const menu = getMenuClearance()
  const inset = insetOf(rail.screenName)
  const isBesideMenu = isWeb() && !isPWA()

  if (isSearch && isTV()) return { containerMarginLeft: 0, listPaddingLeft: 0 }
  if (rail.isRailColored && !(isSearch && isBesideMenu)) {
    return { containerMarginLeft: menu + inset, listPaddingLeft: s(16) }
  }
  if (isBesideMenu) return { containerMarginLeft: menu, listPaddingLeft: inset }
  return { containerMarginLeft: 0, listPaddingLeft: menu + inset }
}
