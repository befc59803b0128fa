// A row of tabs along the bottom or top edge.
import { faChevronRight } from '@fortawesome/free-solid-svg-icons/faChevronRight'
import { isPhone, isTablet } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { getNavigatorFloatStyles } from '../../../base/app/layout/navigatorStyles'
import { s } from '../../../base/app/layout/sizes'
import { NAVIGATOR_TYPE } from '../../../base/app/routes/navigatorTypes'
import { useNavigationStore } from '../../../base/app/stores/navigationStore'
import { useUiStore } from '../../../base/app/stores/uiStore'
import { Icon } from '../../../kit/components/icons/Icon'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { colorShade } from '../../../kit/styles/colors'
import { maskedBy } from '../../../kit/styles/fadedEnds'
import type { NavigatorMenuProps } from '../../navigation/NavigatorExport'
import { Navigators } from '../buttons'
import { getNavigatorDensity } from '../dimensions'
import { scrollByWheel } from '../scrollByWheel'
import { BAR_SURFACE_FALLBACK } from '../topMenu/barSurface'
import { useMenuEntryStyles } from '../useMenuEntryStyles'
import { ExtraMenuStrip } from './ExtraMenuStrip'
import { MenuButton } from './MenuButton'
import { tabBarFrame } from './tabBarFrame'
import { useBottomMenuModel } from './useBottomMenuModel'

const BUTTON_MARGIN = 3
/** With more tabs than this, a phone shows an arrow at the end of the row, as a hint that it scrolls. */
const TABS_WITHOUT_ARROW = 4
const ARROW = { size: 15, margin: 5 }
const ARROW_SPACE = ARROW.size + 2 * ARROW.margin

export function MyTabBar({ route }: NavigatorMenuProps) {
  const type = useNavigationStore(state => state.navigatorType)
  const isSplit = type === NAVIGATOR_TYPE.SPLIT
  const role = type === NAVIGATOR_TYPE.TOP ? 'top' : 'bottom'
  const model = useBottomMenuModel(route, isSplit ? Navigators.Split_Bottom : Navigators.Bottom)
  const { menuButtons, activeMenu } = model
  const height = useNavigationStore(state => (role === 'top' ? state.topMenuHeight : state.bottomMenuHeight))
  const { styling } = useMenuEntryStyles()
  const insets = useSafeAreaInsets()
  const pwaBottomPadding = useUiStore(state => state.pwaBottomPadding)
  if (!model.visible) return null

  const float = getNavigatorFloatStyles({ role })
  const hasArrow = isPhone() && !isSplit && menuButtons.length > TABS_WITHOUT_ARROW
  const minWidth = s(isTablet() ? 74 : 84)
  const contentStyle = [
    { flexGrow: 1, minWidth, paddingHorizontal: s(6) },
    isPhone() && { maxWidth: 2 * minWidth, paddingHorizontal: s(8) },
    isSplit && ({ justifyContent: 'space-evenly' } as const),
  ]
  return (
    <>
      {isSplit && <ExtraMenuStrip activeMenu={activeMenu} />}
      <FocusGroup
        testID="bottom_menu_view_container"
        role="navigation"
        focusKey={role === 'top' ? 'top-menu' : 'menu-bottom'}
        destinations={[`menuitem-${activeMenu}`]}
        {...{ [role === 'top' ? 'nextFocusDown' : 'nextFocusUp']: 'content-screen' }}
        trapFocusLeft
        trapFocusRight
        style={[
          tabBarFrame(role, float, role === 'top' ? insets.top : insets.bottom + pwaBottomPadding),
          float.radiusStyle,
          { zIndex: 9999, backgroundColor: styling?.general?.background_color1 || BAR_SURFACE_FALLBACK },
        ]}
      >
        <View style={{ height }}>
          <ScrollView
            ref={model.scrollViewRef}
            horizontal
            onWheel={scrollByWheel}
            testID="bottom_menubutton_scrollview_element"
            style={hasArrow && fadedBeforeArrow()}
            contentContainerStyle={{ width: 'max-content', minWidth: '100%' }}
          >
            <View
              testID="bottom_menubutton_view_container"
              style={{
                flexGrow: 1,
                flexDirection: 'row',
                justifyContent: 'space-evenly',
                paddingRight: hasArrow ? s(ARROW_SPACE) : 0,
              }}
            >
              {menuButtons.map(item => (
                <MenuButton
                  key={item.menu}
                  item={item}
                  isActive={item.menu === activeMenu}
                  onPress={model.onPress}
                  iconSize={s(isTablet() ? 15 : 22)}
                  iconAbove={getNavigatorDensity() === 'full'}
                  pressableStyle={{ height: height - 2 * s(BUTTON_MARGIN), margin: s(BUTTON_MARGIN) }}
                  contentStyle={contentStyle}
                />
              ))}
            </View>
          </ScrollView>
          {hasArrow && <ScrollHint />}
        </View>
      </FocusGroup>
    </>
  )
}

/** Fades out the last visible tab before it reaches the arrow. */
const fadedBeforeArrow = () =>
  maskedBy(`linear-gradient(to left, transparent ${s(ARROW_SPACE - ARROW.margin)}px, #000 ${s(ARROW_SPACE + 8)}px)`)

function ScrollHint() {
  const { button, textColor } = useMenuEntryStyles()
  return (
    <View
      testID="bottom_menubutton_scrollview_arrow_view_container"
      pointerEvents="none"
      style={{
        position: 'absolute',
        top: '50%',
        right: s(ARROW.margin),
        width: s(ARROW.size),
        height: s(ARROW.size),
        marginTop: -s(ARROW.size) / 2,
        alignItems: 'center',
        justifyContent: 'center',
        borderRadius: s(5),
        backgroundColor: colorShade(button.backgroundColor, 50),
      }}
    >
      <Icon icon={faChevronRight} size={1.1 * getFontSize('text-base')} color={textColor} />
    </View>
  )
}
