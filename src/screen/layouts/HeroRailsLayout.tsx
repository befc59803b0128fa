// A hero with rails below it. On a television the hero is part of the list of rails; elsewhere the page scrolls as a
// whole.
import { useCallback, useEffect, useState } from 'react'
import { isPhone, isTablet, isTV } from '../../app/device/platform'
import { useSafeAreaInsets } from '../../app/layout/insets'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { isPortraitLayout, s } from '../../app/layout/sizes'
import { useOrientation, useRealDimensions } from '../../app/layout/windowDimensions'
import { FocusableLoader } from '../../components/FocusableLoader'
import { GradientOverlay } from '../../components/gradients/GradientOverlay'
import { ActivityIndicator, View } from '../../focus/primitives'
import { ScrollTarget } from '../../focus/scrolling/scrollHints'
import { HeroSelector } from '../../hero/HeroSelector'
import { getHeroConfig, getHeroHeight } from '../../hero/heroHeights'
import { resolveHeroIntrinsicHeight } from '../../hero/presentations'
import type { ElementEntries } from '../../schemas/descriptor/elements'
import { ON_PAGE_COLOR, PAGE_BACKGROUND_COLOR } from '../../styles/pageColors'
import { ContentVirtualized } from '../ContentVirtualized'
import { ElementList } from '../ElementList'
import { HeaderElements } from '../header/HeaderElements'
import { getRailsBandLayout } from './heroBand'
import type { LayoutProps } from './layoutChoice'
import { ScrollingPage } from './ScrollingPage'

export const HeroRailsLayout = (props: LayoutProps) =>
  isTV() ? <RailsWithHero {...props} /> : <HeroAboveRails {...props} />

/** A constant, so that the rails don't re-render. */
const NO_HERO: ElementEntries = []

function RailsWithHero({ screen, params, refreshNonce }: LayoutProps) {
  const { hero = NO_HERO, content = [] } = screen
  return (
    <View style={{ width: '100%', height: '100%' }}>
      <FocusableLoader focusKey="home-loader-focus">
        <ContentVirtualized elements={content} hero={hero} contentId={params.contentId} refreshNonce={refreshNonce} />
      </FocusableLoader>
    </View>
  )
}

function HeroAboveRails({ screen, type, params, refreshNonce }: LayoutProps) {
  const { header = [], content = [] } = screen
  // If there are several heroes, only the first is shown.
  const hero = screen.hero?.find(Boolean)
  const { width, height } = useRealDimensions()
  const { top, left } = useNavigationClearance()
  const insets = useSafeAreaInsets()
  const isTabletPortrait = useOrientation() === 'portrait' && isTablet()
  const { heroIsSingleType, heroIsSliderType } = getHeroConfig(hero)
  const { bandHeight, contentPullUp } = getRailsBandLayout({
    intrinsicHeight: resolveHeroIntrinsicHeight(hero, top),
    policyHeight: getHeroHeight({ layout: 'rails', navInsetTop: top, isTabletPortrait }),
    isPortraitLike: isPhone() || isTabletPortrait,
  })
  const [isCovered, setCovered] = useState(content.length > 0)
  const uncover = useCallback((hasContent: boolean) => hasContent && setCovered(false), [])
  const hasWideLogo = 'logowide' in (header[0] ?? {})
  const logoScrolls = heroIsSingleType && hasWideLogo
  // The logo adds the safe area inset itself.
  const logoTop = top - insets.top
  return (
    <View testID="page_home_view_not_loaded_container" style={{ width: '100%', height: '100%' }}>
      {!logoScrolls && (
        <View
          testID="page_home_view_header_container"
          pointerEvents="none"
          style={{ position: 'absolute', top: hasWideLogo ? logoTop : 0, marginLeft: left, zIndex: 100 }}
        >
          <HeaderElements elements={header} />
        </View>
      )}
      <ScrollingPage type={type} testID="page_scrollview_element">
        {logoScrolls && (
          <View
            testID="page_home_view_header_logo_single_container"
            style={{ top: logoTop, marginLeft: left, zIndex: 5 }}
          >
            <HeaderElements elements={header} />
          </View>
        )}
        {(!heroIsSingleType || isPortraitLayout()) && (
          <GradientOverlay type="content-section" style={{ top: bandHeight, width, height, zIndex: 1 }} />
        )}
        <ScrollTarget scrollTarget={0}>
          <View testID="page_home_view_hero_container" style={{ height: bandHeight, alignItems: 'center', zIndex: 4 }}>
            {hero && <HeroSelector element={hero} height={bandHeight} coveredHeight={-contentPullUp} />}
          </View>
        </ScrollTarget>
        <View
          testID="page_home_view_content_container"
          style={{ flexGrow: 1, top: heroIsSliderType && !isPhone() ? 0 : s(5), marginTop: contentPullUp, zIndex: 5 }}
        >
          <ElementList
            elements={content}
            contentId={params.contentId}
            hasPreferredFocus={false}
            refreshNonce={refreshNonce}
            onHasContentChange={uncover}
          />
        </View>
      </ScrollingPage>
      {isCovered && <LoadingCover />}
    </View>
  )
}

const COVER_MS = 1000

/** Hides the page until its rails have loaded, but at most for `COVER_MS`. */
function LoadingCover() {
  const [isShown, setShown] = useState(true)
  const { width, height } = useRealDimensions()
  useEffect(() => {
    const timer = setTimeout(() => setShown(false), COVER_MS)
    return () => clearTimeout(timer)
  }, [])
  if (!isShown) return null
  return (
    <View
      style={{
        position: 'absolute',
        width,
        height,
        alignItems: 'center',
        justifyContent: 'center',
        zIndex: 101,
        backgroundColor: PAGE_BACKGROUND_COLOR,
      }}
    >
      <ActivityIndicator color={ON_PAGE_COLOR} />
    </View>
  )
}
