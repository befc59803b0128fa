// The space at the edges of the screen that content leaves free for the menus.
import type { ReactNode } from 'react'
import { isPhone } from '../device/platform'
import { NAVIGATOR_TYPE } from '../routes/navigatorTypes'
import { appStore, useAppStore } from '../stores/appStore'
import { navigationStore, useNavigationStore } from '../stores/navigationStore'
import { uiStore, useUiStore } from '../stores/uiStore'
import { createFreezableContext, FreezableProvider, useFreezableContext } from './freezableContext'
import { type Insets, NO_INSETS, useSafeAreaInsets } from './insets'
import { useMemo } from './layoutMemo'
import { resolveNavigatorStyleBlock } from './navigatorStyles'
import { s } from './sizes'
import { splitTopBarClearance } from './splitTopBarSizes'

type NavigationClearance = {
  top: number
  bottom: number
  left: number
  topMenuHeight: number
  bottomMenuHeight: number
  menuWidth: number
}

/** Padding above the tabs of the bar at the top of a phone's screen, in pixels. */
export const TOP_TABS_GAP = 5

/** The distances between floating menu bars and the edges of the screen. */
function getNavigatorClearanceFloat(): { top: number; bottom: number; left: number } {
  const { topMenuHeight, bottomMenuHeight, menuWidth } = navigationStore.getState()
  const { navigators } = appStore.getState().application
  const block = resolveNavigatorStyleBlock
  return {
    top: topMenuHeight ? s(block(navigators, 'top')?.margin_top ?? 0) : 0,
    bottom: bottomMenuHeight ? s(block(navigators, 'bottom')?.margin_bottom ?? 0) : 0,
    left: menuWidth ? s(block(navigators, 'left')?.margin_left ?? 0) : 0,
  }
}

export function getNavigationClearance(insets: Insets): NavigationClearance {
  const { navigatorType, topMenuHeight, bottomMenuHeight, menuWidth } = navigationStore.getState()
  const { pwaBottomPadding, hideSplitTop } = uiStore.getState()
  const float = getNavigatorClearanceFloat()

  let top = topMenuHeight ? float.top + topMenuHeight : 0
  if (navigatorType === NAVIGATOR_TYPE.TOP && isPhone()) top += TOP_TABS_GAP
  if (navigatorType === NAVIGATOR_TYPE.SPLIT) {
    if (hideSplitTop) top = 0
    else if (!isPhone()) top = splitTopBarClearance()
  }
  return {
    top: insets.top + top,
    bottom: insets.bottom + (bottomMenuHeight ? pwaBottomPadding + float.bottom + bottomMenuHeight : 0),
    left: menuWidth + insets.left + float.left,
    topMenuHeight,
    bottomMenuHeight,
    menuWidth,
  }
}

export const ClearanceContext = createFreezableContext<NavigationClearance | undefined>(undefined)

export const useNavigationClearance = (): NavigationClearance =>
  useFreezableContext(ClearanceContext) ?? getNavigationClearance(NO_INSETS)

export function NavigationClearanceProvider({ children }: { children?: ReactNode }) {
  const insets = useSafeAreaInsets()
  const navigators = useAppStore(state => state.application.navigators)
  const navigatorType = useNavigationStore(state => state.navigatorType)
  const topMenuHeight = useNavigationStore(state => state.topMenuHeight)
  const bottomMenuHeight = useNavigationStore(state => state.bottomMenuHeight)
  const menuWidth = useNavigationStore(state => state.menuWidth)
  const pwaBottomPadding = useUiStore(state => state.pwaBottomPadding)
  const hideSplitTop = useUiStore(state => state.hideSplitTop)
  // biome-ignore lint/correctness/useExhaustiveDependencies: getNavigationClearance also reads the stores
  const clearance = useMemo(
    () => getNavigationClearance(insets),
    [
      insets.top,
      insets.bottom,
      insets.left,
      navigators,
      navigatorType,
      topMenuHeight,
      bottomMenuHeight,
      menuWidth,
      pwaBottomPadding,
      hideSplitTop,
    ],
  )
  return (
    <FreezableProvider of={ClearanceContext} value={clearance}>
      {children}
    </FreezableProvider>
  )
}

/** The top padding with which a list on a page with a collapsible hero avoids the menu. */
export function collapsedContentTopClearance(list: {
  inCollapsibleHero: boolean
  isScrollDriven: boolean
  /** True if a container around the list already has this padding. */
  clearanceOwnedAbove: boolean
  topClearance: number
}): number {
  return list.inCollapsibleHero && list.isScrollDriven && !list.clearanceOwnedAbove ? list.topClearance : 0
}
