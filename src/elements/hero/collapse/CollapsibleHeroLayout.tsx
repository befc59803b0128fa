// A hero above content that has its own scrolling.
import { type ReactNode, useMemo, useState } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { isPortraitLayout, s } from '../../../base/app/layout/sizes'
import { heroCollapseDuration } from '../../../base/app/performance/performanceFlags'
import { NAVIGATOR_TYPE } from '../../../base/app/routes/navigatorTypes'
import { useNavigationStore } from '../../../base/app/stores/navigationStore'
import type { HeroEntries } from '../../../base/schemas/descriptor/elements'
import { isFocusableLoaderActive } from '../../../kit/components/FocusableLoader'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { HeroSelector } from '../HeroSelector'
import { getHeroHeight } from '../heights'
import {
  HERO_FOCUS_KEYS,
  type HeroCollapse,
  HeroCollapseProvider,
  TopClearanceOwnedAboveProvider,
} from '../heroCollapse'
import { useHeroVisibility } from '../useHeroVisibility'
import './collapse.css'
import { SNAP_DURATION_MS } from './snapRules'
import { useHeroSnap } from './useHeroSnap'

type Props = {
  hero: HeroEntries
  /** The content has a menu, which the top bar must not cover. */
  contentLeadsWithMenu?: boolean
  /** Replaces `children` if `wasWithoutHero` is true (see `useHeroVisibility`). */
  contentWithoutHero: ReactNode
  children: ReactNode
}

const CONTENT_KEY = 'collapsable-hero-children'

export function CollapsibleHeroLayout({ hero, contentLeadsWithMenu = false, contentWithoutHero, children }: Props) {
  const { heroIndex, hasHero, wasWithoutHero, heroTakesFocus, onEmptyHero } = useHeroVisibility(hero)
  const { top } = useNavigationClearance()
  const height = getHeroHeight({ layout: 'collapsible', navInsetTop: top })
  // Above `contentWithoutHero`, a collapse doesn't count as scrolling for the menus.
  const { snapState, snap, pan, ...views } = useHeroSnap(hasHero, wasWithoutHero ? 0 : height)

  const [handlers] = useState(() => ({
    // In a browser, hovering moves the focus, and must not expand or collapse the hero.
    onHeroFocused: () => isTV() && snap.snapTo('expanded'),
    onContentFocused: () => isTV() && !isFocusableLoaderActive() && snap.snapTo('collapsed'),
    requestExpandHero: () => snap.snapTo('expanded'),
  }))
  const contextSnapState = isTV() ? undefined : snapState
  const collapse = useMemo(
    (): HeroCollapse => ({ ...snap, ...handlers, snapState: contextSnapState }),
    [snap, handlers, contextSnapState],
  )

  // The content without a hero leaves space for the menus itself.
  const clearance = wasWithoutHero ? 0 : top
  const paddingTop = contentLeadsWithMenu ? clearance : 0
  // In landscape orientation, except on televisions, the content overlaps the hero by this height.
  const topInset = isTV() || isPortraitLayout() ? 0 : top
  const contentTop = height - topInset
  // Space for the bar of the `TOP_LEFT` menu, less the overscan margin.
  const hasBar = useNavigationStore(state => state.navigatorType === NAVIGATOR_TYPE.TOP_LEFT)
  const barClearance = isTV() && hasBar && !paddingTop ? Math.max(0, clearance - s(OVERSCAN.vertical)) : 0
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
      dataSet={{ snap: hasHero ? snapState : undefined }}
      style={{ flex: 1, width: '100%', overflow: 'hidden' }}
    >
      {hasHero && (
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
            key={heroIndex}
            element={hero[heroIndex]}
            height={height}
            coveredHeight={topInset}
            focusKey="slider-hero"
            hasPreferredFocus={heroTakesFocus}
            nextFocusUp="top-menu"
            nextFocusDown={CONTENT_KEY}
            onFocus={handlers.onHeroFocused}
            onEmpty={onEmptyHero}
          />
        </View>
      )}
      <View
        key={wasWithoutHero ? 'alone' : 'under a hero'}
        ref={views.content}
        style={{
          ...slidingBy(contentTop - barClearance),
          top: contentTop,
          height: `calc(100% - ${barClearance}px)`,
          zIndex: 5,
        }}
      >
        {hasHero && <GradientOverlay type="content-section" style={{ top: topInset }} />}
        <FocusGroup
          focusKey={CONTENT_KEY}
          nextFocusUp={hasHero ? HERO_FOCUS_KEYS : undefined}
          onFocus={handlers.onContentFocused}
          style={{ flex: 1, paddingTop }}
        >
          <HeroCollapseProvider value={hasHero ? collapse : null}>
            <TopClearanceOwnedAboveProvider value={paddingTop > 0}>
              {wasWithoutHero ? contentWithoutHero : children}
            </TopClearanceOwnedAboveProvider>
          </HeroCollapseProvider>
        </FocusGroup>
      </View>
    </View>
  )
}
