// A hero above content that has its own scrolling. Both slide up together when the viewer moves down into the content.
import { type ReactNode, useMemo, useState } from 'react'
import { isTV } from '../../app/device/platform'
import { OVERSCAN } from '../../app/layout/contentInsets'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { isPortraitLayout, s } from '../../app/layout/sizes'
import { heroCollapseDuration } from '../../app/performance/performanceFlags'
import { NAVIGATOR_TYPE } from '../../app/routes/navigatorTypes'
import { useNavigationStore } from '../../app/stores/navigationStore'
import { isFocusableLoaderActive, useIsLoaderFocused } from '../../components/FocusableLoader'
import { GradientOverlay } from '../../components/gradients/GradientOverlay'
import { FocusGroup } from '../../focus/FocusGroup'
import { View } from '../../focus/primitives'
import type { ElementEntry } from '../../schemas/descriptor/elements'
import { HeroSelector } from '../HeroSelector'
import {
  HERO_FOCUS_KEYS,
  type HeroCollapse,
  HeroCollapseProvider,
  TopClearanceOwnedAboveProvider,
} from '../heroCollapse'
import { getHeroHeight } from '../heroHeights'
import './collapse.css'
import { SNAP_DURATION_MS } from './snapRules'
import { useHeroSnap } from './useHeroSnap'

type Props = {
  hero: ElementEntry
  /** The content begins with a menu, which the top bar must not cover. */
  contentLeadsWithMenu?: boolean
  children?: ReactNode
}

const CONTENT_KEY = 'collapsable-hero-children'

export function CollapsibleHeroLayout({ hero, contentLeadsWithMenu = false, children }: Props) {
  const { top } = useNavigationClearance()
  const height = getHeroHeight({ layout: 'collapsible', navInsetTop: top })
  const { snapState, snap, pan, ...views } = useHeroSnap(height)
  const takesFocus = useIsLoaderFocused() || !isTV()

  const [handlers] = useState(() => ({
    // The layout only follows the focus on televisions. Elsewhere the focus also follows the mouse, which must not move
    // the layout.
    onHeroFocused: () => isTV() && snap.snapTo('expanded'),
    onContentFocused: () => isTV() && !isFocusableLoaderActive() && snap.snapTo('collapsed'),
    requestExpandHero: () => snap.snapTo('expanded'),
  }))
  const contextSnapState = isTV() ? undefined : snapState
  const collapse = useMemo(
    (): HeroCollapse => ({ ...snap, ...handlers, snapState: contextSnapState }),
    [snap, handlers, contextSnapState],
  )

  const paddingTop = contentLeadsWithMenu ? top : 0
  // The content begins with empty space for the top bar. That space overlaps the bottom of the hero, so that the first
  // row is visible.
  const topInset = isTV() || isPortraitLayout() ? 0 : top
  const contentTop = height - topInset
  // A television's grid always keeps clear of the screen's edge. Only the bar of the `TOP_LEFT` menu needs more space.
  const hasBar = useNavigationStore(state => state.navigatorType === NAVIGATOR_TYPE.TOP_LEFT)
  const barClearance = isTV() && hasBar && !paddingTop ? Math.max(0, top - s(OVERSCAN.vertical)) : 0
  const transition = `${heroCollapseDuration(SNAP_DURATION_MS)}ms ease-out`
  const isCollapsed = snapState === 'collapsed'
  const slidingBy = (distance: number) =>
    ({
      position: 'absolute',
      width: '100%',
      transform: `translateY(${isCollapsed ? -distance : 0}px)`,
      transition: `transform ${transition}, opacity ${transition}`,
      willChange: 'transform',
    }) as const
  return (
    <View
      {...pan}
      ref={views.root}
      testID="collapsible_hero_layout"
      dataSet={{ snap: snapState }}
      style={{ flex: 1, width: '100%', overflow: 'hidden' }}
    >
      <View
        ref={views.hero}
        style={{
          ...slidingBy(height),
          top: 0,
          height,
          zIndex: 4,
          overflow: 'hidden',
          opacity: contextSnapState === 'collapsed' ? 0 : 1,
        }}
      >
        <HeroSelector
          element={hero}
          height={height}
          coveredHeight={topInset}
          focusKey="slider-hero"
          hasPreferredFocus={takesFocus}
          nextFocusUp="top-menu"
          nextFocusDown={CONTENT_KEY}
          onFocus={handlers.onHeroFocused}
        />
      </View>
      <View
        ref={views.content}
        style={{
          ...slidingBy(contentTop - barClearance),
          top: contentTop,
          height: `calc(100% - ${barClearance}px)`,
          zIndex: 5,
        }}
      >
        <GradientOverlay type="content-section" style={{ top: topInset }} />
        <FocusGroup
          focusKey={CONTENT_KEY}
          nextFocusUp={HERO_FOCUS_KEYS}
          onFocus={handlers.onContentFocused}
          style={{ flex: 1, paddingTop }}
        >
          <HeroCollapseProvider value={collapse}>
            <TopClearanceOwnedAboveProvider value={paddingTop > 0}>{children}</TopClearanceOwnedAboveProvider>
          </HeroCollapseProvider>
        </FocusGroup>
      </View>
    </View>
  )
}
