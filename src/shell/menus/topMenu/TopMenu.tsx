// The bar along the top edge with the logo, the entries and the controls.
import { isPhone, isTablet, isTV } from '../../../base/app/device/platform'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { getNavigatorFloatStyles } from '../../../base/app/layout/navigatorStyles'
import { s } from '../../../base/app/layout/sizes'
import { perfDuration, usePerfFlag } from '../../../base/app/performance/performanceFlags'
import { isExtramenuTopNavigator } from '../../../base/app/routes/navigatorTypes'
import { scrollTracker } from '../../../base/app/routes/scrollTracker'
import { navigationStore, useNavigationStore } from '../../../base/app/stores/navigationStore'
import { useUiStore } from '../../../base/app/stores/uiStore'
import { a11yProps } from '../../../base/app/testId'
import { useResetScrollOnScreenChange } from '../../../elements/screen/scrolling/splitTopBar'
import { Image } from '../../../kit/components/images/Image'
import { Pressable } from '../../../kit/components/Pressable'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { type LayoutEvent, View } from '../../../kit/focus/primitives'
import { useBrandingLogo } from '../../../kit/styles/branding'
import { logoTargetMenu } from '../../../services/menus/press'
import type { NavigatorMenuProps } from '../../navigation/NavigatorExport'
import { Navigators } from '../buttons'
import { useExtraMenuButtons } from '../extraMenus'
import { topMenuFocusOptions } from '../focus'
import { SLIDE_AWAY_MS, slideAwayStyle } from '../slideAwayStyle'
import { useSplitTopVisible } from '../topBar/useSplitTopVisible'
import { useMenuEntryStyles } from '../useMenuEntryStyles'
import { useMenuVisibility } from '../useMenuVisibility'
import { useNavigatorMenuModel } from '../useNavigatorMenuModel'
import { hasCapsules, resolveBarSurface, topBarColor } from './barSurface'
import { MenuSection } from './MenuSection'
import { RightControls } from './RightControls'
import { useSplitBarSideGaps } from './splitBarSideGaps'

const PHONE_LOGO_HEIGHT = 44

export function TopMenu({ route, splitBottomMode = false }: NavigatorMenuProps & { splitBottomMode?: boolean }) {
  useResetScrollOnScreenChange()
  const { menuButtons, activeMenu, onPress } = useNavigatorMenuModel(Navigators.Top, undefined, route)
  const { showMenu, isWebTVHidden } = useMenuVisibility(route)
  const extraButtons = useExtraMenuButtons()
  const buttons = useNavigationStore(state => isExtramenuTopNavigator(state.navigatorType)) ? extraButtons : menuButtons
  const height = useNavigationStore(state => state.topMenuHeight)
  const isHidden = useUiStore(state => state.hideSplitTop)
  const isAway = !useSplitTopVisible()
  const slide = slideAwayStyle(isAway, 'top', usePerfFlag('chromeAnimations') ? perfDuration(SLIDE_AWAY_MS) : 0)
  const { styling } = useMenuEntryStyles()
  const insets = useSafeAreaInsets()
  const phoneGaps = useSplitBarSideGaps()
  if (isWebTVHidden || !showMenu || isHidden || (isTV() && isAway)) return null

  const { margins, radiusStyle, isFloated } = getNavigatorFloatStyles({ role: 'top' })
  const { left, right } = isPhone() ? phoneGaps : margins
  const background = resolveBarSurface(topBarColor(styling), true)
  const hasBackground = !isPhone() && !hasCapsules(styling)
  const shared = { activeMenu, onPress, splitBottomMode }
  const section = buttons.length > 0 && <MenuSection visibleMenuButtons={buttons} {...shared} />
  const openLogoTarget = () => {
    onPress(logoTargetMenu())
    scrollTracker.requestScrollToTop()
  }
  return (
    <FocusGroup
      testID="top_menu_view_container"
      role="navigation"
      {...topMenuFocusOptions(activeMenu)}
      onFocus={scrollTracker.showBars}
      style={[
        { position: 'absolute', left, right, zIndex: 999 },
        isFloated ? { top: insets.top + margins.top } : { top: 0, paddingTop: insets.top },
        hasBackground ? { backgroundColor: topBarColor(styling), ...radiusStyle } : { pointerEvents: 'none' },
        !isPhone() && !isTV() && slide,
      ]}
    >
      {isPhone() ? (
        <View onLayout={storeHeight}>
          <View
            style={{
              flexDirection: 'row',
              justifyContent: 'space-between',
              height: s(PHONE_LOGO_HEIGHT),
              margin: `0 -${right}px 0 -${left}px`,
              padding: `0 ${right}px 0 ${left}px`,
              // This row stays visible while the page scrolls below it, so it needs a background then.
              ...(isAway && { backgroundColor: background, boxShadow: `0 -${insets.top}px ${background}` }),
            }}
          >
            <Logo onPress={openLogoTarget} />
            <RightControls {...shared} />
          </View>
          {section && <View style={slide}>{section}</View>}
        </View>
      ) : (
        <View style={{ flexDirection: 'row', alignItems: 'center', height }}>
          <Logo onPress={openLogoTarget} />
          <View style={{ flex: 1, flexDirection: 'row', justifyContent: 'center' }}>{section}</View>
          <RightControls {...shared} />
        </View>
      )}
    </FocusGroup>
  )
}

/** Stores the height of a phone's bar, which has one row or two. */
function storeHeight({ nativeEvent: { layout } }: LayoutEvent): void {
  const hasChanged = Math.abs(layout.height - navigationStore.getState().topMenuHeight) > 0.5
  if (layout.height > 0 && hasChanged) navigationStore.setState({ topMenuHeight: layout.height })
}

function Logo({ onPress }: { onPress: () => void }) {
  const [width, height] = isTablet() ? [80, 22] : [120, 30]
  const uri = useBrandingLogo()
  const buttonProps = {
    ...a11yProps(['top_menu', 'logo', 'button'], 'home'),
    style: { alignSelf: 'stretch', justifyContent: 'center', marginLeft: isPhone() ? 0 : s(15), pointerEvents: 'auto' },
    children: (
      <Image
        uri={uri}
        contentFit="contain"
        testID="top_menu_logo_image_element"
        style={{ width: s(width), height: s(height) }}
      />
    ),
  } as const
  const { accessibilityLabel, ...view } = buttonProps
  // The logo has no focus style, so it must not get the focus.
  return isTV() ? <View {...view} /> : <Pressable {...buttonProps} focusable={false} onPress={onPress} />
}
