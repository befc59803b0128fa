// The main entries as icons in a capsule that floats above the bottom edge.
import { isPhone, isWeb } from '../../../base/app/device/platform'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { getNavigatorFloatStyles } from '../../../base/app/layout/navigatorStyles'
import { s } from '../../../base/app/layout/sizes'
import { useUiStore } from '../../../base/app/stores/uiStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import type { NavigatorMenuProps } from '../../navigation/NavigatorExport'
import { Navigators } from '../buttons'
import { getNavigatorDensity, getSplitPillButtonBoxHeight, SPLIT_PILL } from '../dimensions'
import { MenuEntryPressable } from '../MenuEntryPressable'
import { ProfileAvatar } from '../ProfileAvatar'
import { scrollByWheel } from '../scrollByWheel'
import { SLIDE_AWAY_MS, slideAwayStyle } from '../slideAwayStyle'
import { ICON_SCALE_WITHOUT_LABEL, MenuButton } from '../tabBar/MenuButton'
import { useBottomMenuModel } from '../tabBar/useBottomMenuModel'
import { useSplitTopVisible } from '../topBar/useSplitTopVisible'
import { useBarSurface } from '../topMenu/barSurface'
import { useSplitBarSideGaps } from '../topMenu/splitBarSideGaps'
import { useUtilityMenus } from '../topMenu/utilityMenus'
import { useMenuEntryStyles } from '../useMenuEntryStyles'
import { insetCornerRadii, isSplitPillHidden, selectSplitPillItems } from './pillRules'

const WIDTH_PER_HEIGHT = 1.9

export function SplitBottomPill({ route }: NavigatorMenuProps) {
  const { visible, scrollViewRef, menuButtons, activeMenu, onPress } = useBottomMenuModel(route, Navigators.Bottom)
  const items = selectSplitPillItems(menuButtons, useUtilityMenus())
  const isAway = isSplitPillHidden({ phone: isPhone(), web: isWeb(), splitTopVisible: useSplitTopVisible() })
  const { styling, button, entry } = useMenuEntryStyles()
  const surface = useBarSurface(styling?.general?.background_color1)
  const sideGaps = useSplitBarSideGaps()
  const inset = useSafeAreaInsets().bottom + useUiStore(state => state.pwaBottomPadding)
  if (!visible || items.length === 0) return null

  const { margins, radiusStyle } = getNavigatorFloatStyles({ role: 'bottom' })
  const padding = s(SPLIT_PILL.padding)
  const stadium = { borderRadius: s(SPLIT_PILL.buttonHeight) + 2 * padding }
  const radii = 'borderTopLeftRadius' in radiusStyle ? radiusStyle : stadium
  const buttonCorners = { borderRadius: undefined, ...insetCornerRadii(radii, padding) }
  const isStacked = (isPhone() && !isWeb()) || getNavigatorDensity() === 'full'
  const box = {
    width: WIDTH_PER_HEIGHT * s(isStacked ? SPLIT_PILL.stackedButtonHeight : SPLIT_PILL.buttonHeight),
    height: getSplitPillButtonBoxHeight(),
  }
  const iconSize = s(isStacked ? 15 : 14) * (isPhone() ? 1.1 : 1)
  return (
    <View
      testID="split_top_bottom_pill_anchor"
      pointerEvents="box-none"
      style={{ position: 'absolute', ...sideGaps, bottom: margins.bottom + inset, alignItems: 'center', zIndex: 9999 }}
    >
      <FocusGroup
        role="navigation"
        focusKey="menu-bottom"
        destinations={[`menuitem-${activeMenu}`]}
        nextFocusUp="content-screen"
        trapFocusLeft
        trapFocusRight
        style={[
          { maxWidth: '100%', padding, overflow: 'hidden' },
          isPhone() && !isWeb() && { width: '100%' },
          radii,
          surface,
          slideAwayStyle(isAway, 'bottom', SLIDE_AWAY_MS),
        ]}
      >
        <ScrollView
          ref={scrollViewRef}
          horizontal
          onWheel={scrollByWheel}
          testID="bottom_menubutton_scrollview_element"
          contentContainerStyle={{ width: 'max-content', minWidth: '100%', justifyContent: 'center' }}
        >
          <View testID="bottom_menubutton_view_container" style={{ flexDirection: 'row', gap: s(SPLIT_PILL.gap) }}>
            {items.map(item => {
              const isActive = item.menu === activeMenu
              return item.menu === 'Account' ? (
                <MenuEntryPressable
                  key={item.menu}
                  {...{ menu: item.menu, isActive, onPress }}
                  testID="bottom_menu_profiles_button"
                  accessibilityLabel={getTranslation('account')}
                  style={[button, { backgroundColor: entry(isActive).backgroundColor }, buttonCorners]}
                >
                  <View
                    testID="bottom_menubutton_view"
                    style={{ ...box, alignItems: 'center', justifyContent: 'center' }}
                  >
                    <ProfileAvatar
                      size={Math.min(2 * ICON_SCALE_WITHOUT_LABEL * iconSize, box.height)}
                      testID="bottom_menu_profiles_button_content_image_element"
                    />
                  </View>
                </MenuEntryPressable>
              ) : (
                <MenuButton
                  key={item.menu}
                  {...{ item, isActive, onPress, iconSize }}
                  showLabel={false}
                  pressableStyle={buttonCorners}
                  contentStyle={box}
                />
              )
            })}
          </View>
        </ScrollView>
      </FocusGroup>
    </View>
  )
}
