// Rails below a hero, if there is one.
import { useCallback, useEffect, useRef, useState } from 'react'
import { isPhone, isTablet, isTV } from '../../../base/app/device/platform'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { isPortraitLayout, s } from '../../../base/app/layout/sizes'
import { useOrientation, useRealDimensions } from '../../../base/app/layout/windowDimensions'
import type { HeroEntries } from '../../../base/schemas/descriptor/elements'
import { FocusableLoader } from '../../../kit/components/FocusableLoader'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { ActivityIndicator, View } from '../../../kit/focus/primitives'
import { ScrollTarget } from '../../../kit/focus/scrolling/scrollHints'
import { ON_PAGE_COLOR, PAGE_BACKGROUND_COLOR } from '../../../kit/styles/pageColors'
import { HeroSelector } from '../../hero/HeroSelector'
import { getHeroConfig, getHeroHeight } from '../../hero/heights'
import { TopClearanceOwnedAboveProvider } from '../../hero/heroCollapse'
import { resolveHeroIntrinsicHeight } from '../../hero/presentations'
import { useHeroVisibility } from '../../hero/useHeroVisibility'
import { ContentVirtualized } from '../ContentVirtualized'
import { ElementList } from '../ElementList'
import { HeaderElements } from '../header/HeaderElements'
import { getRailsBandLayout } from './heroBand'
import { hasFocusedPills, type LayoutProps } from './layoutChoice'
import { ScrollingPage } from './ScrollingPage'
import { useContentTop } from './useContentTop'

export const HeroRailsLayout = (props: LayoutProps) =>
  isTV() ? <RailsWithHero {...props} /> : <HeroAboveRails {...props} />

/** A constant, because a new array would re-render `ContentVirtualized`. */
const NO_HERO: HeroEntries = []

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
  const rails = useRef<HTMLDivElement>(null)
  const heroes = screen.hero ?? NO_HERO
  const { heroIndex, hasHero, wasWithoutHero, railsKey, heroTakesFocus, onEmptyHero } = useHeroVisibility(heroes, rails)
  const hero = heroes[heroIndex]
  const { width, height } = useRealDimensions()
  const { top, left } = useNavigationClearance()
  const contentTop = useContentTop()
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
      {hasHero && !logoScrolls && (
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
        {hasHero && (!heroIsSingleType || isPortraitLayout()) && (
          <GradientOverlay type="content-section" style={{ top: bandHeight, width, height, zIndex: 1 }} />
        )}
        {hasHero && (
          <ScrollTarget scrollTarget={0}>
            <View
              testID="page_home_view_hero_container"
              style={{ height: bandHeight, alignItems: 'center', zIndex: 4 }}
            >
              <HeroSelector
                key={heroIndex}
                element={hero}
                height={bandHeight}
                coveredHeight={-contentPullUp}
                hasPreferredFocus={heroTakesFocus}
                onEmpty={onEmptyHero}
              />
            </View>
          </ScrollTarget>
        )}
        <View
          testID="page_home_view_content_container"
          style={{
            flexGrow: 1,
            top: hasHero && (isPhone() || !heroIsSliderType) ? s(5) : 0,
            marginTop: hasHero ? contentPullUp : contentTop,
            zIndex: 5,
          }}
        >
          <TopClearanceOwnedAboveProvider value={!hasHero}>
            {!hasHero && <HeaderElements elements={header} />}
            <View ref={rails} style={{ flexGrow: 1 }}>
              <ElementList
                key={railsKey}
                elements={content}
                contentId={params.contentId}
                hasPreferredFocus={wasWithoutHero && !hasFocusedPills(header, type)}
                isAlone={wasWithoutHero}
                refreshNonce={refreshNonce}
                onHasContentChange={uncover}
              />
            </View>
          </TopClearanceOwnedAboveProvider>
        </View>
      </ScrollingPage>
      {isCovered && <LoadingCover />}
    </View>
  )
}

const COVER_MS = 1000

/** Hides the page until one of its rows reports that it has content, but at most for `COVER_MS`. */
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
