// A bar along the top, with small controls at its right end.
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { getNavigatorFloatStyles } from '../../../base/app/layout/navigatorStyles'
import { s } from '../../../base/app/layout/sizes'
import { useNavigationStore } from '../../../base/app/stores/navigationStore'
import { a11yProps } from '../../../base/app/testId'
import { MenuItemIcon } from '../../../kit/components/icons/MenuItemIcon'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { isVisibleColor } from '../../../kit/styles/colors'
import type { NavigatorMenuProps } from '../../navigation/NavigatorExport'
import { Navigators } from '../buttons'
import { topMenuFocusOptions } from '../focus'
import { MenuEntryPressable } from '../MenuEntryPressable'
import { NowPlayingEntry } from '../nowPlaying/NowPlayingEntry'
import { ProfileAvatar } from '../ProfileAvatar'
import { scrollByWheel } from '../scrollByWheel'
import { useUtilityMenus } from '../topMenu/utilityMenus'
import { useMenuEntryStyles } from '../useMenuEntryStyles'
import { useMenuVisibility } from '../useMenuVisibility'
import { useNavigatorMenuModel } from '../useNavigatorMenuModel'
import { FadeUp } from './FadeUp'
import { TopLeftNavButton } from './TopLeftNavButton'

export function TopLeftMenu({ route }: NavigatorMenuProps) {
  const { menuButtons, activeMenu, onPress } = useNavigatorMenuModel(Navigators.Top_Left, undefined, route)
  const { showMenu, isWebTVHidden } = useMenuVisibility(route)
  const height = useNavigationStore(state => state.topMenuHeight)
  const { styling } = useMenuEntryStyles()
  const insets = useSafeAreaInsets()

  const { margins, radiusStyle, isFloated } = getNavigatorFloatStyles({ role: 'top' })
  const top = isFloated ? insets.top + margins.top : 0
  const paddingTop = isFloated ? 0 : insets.top
  return (
    <FadeUp
      isShown={showMenu && !isWebTVHidden}
      style={{ position: 'absolute', top, left: margins.left, right: margins.right, zIndex: 999 }}
    >
      <FocusGroup
        testID="topleft_menu_view_container"
        role="navigation"
        {...topMenuFocusOptions(activeMenu)}
        style={{
          flexDirection: 'row',
          alignItems: 'center',
          gap: s(12),
          height: height + paddingTop,
          paddingTop,
          paddingHorizontal: s(30),
          backgroundColor: styling?.general?.background_color1,
          ...radiusStyle,
        }}
      >
        <FocusGroup
          testID="topleft_menu_items_container"
          focusKey="top-middle-side"
          nextFocusRight="top-right-side"
          style={{ flex: 1 }}
        >
          <ScrollView horizontal onWheel={scrollByWheel} contentContainerStyle={{ width: 'max-content', gap: s(12) }}>
            {menuButtons.map(item => (
              <TopLeftNavButton key={item.menu} item={item} isActive={item.menu === activeMenu} onPress={onPress} />
            ))}
          </ScrollView>
        </FocusGroup>
        <Controls activeMenu={activeMenu} onPress={onPress} />
      </FocusGroup>
    </FadeUp>
  )
}

function Controls({ activeMenu, onPress }: { activeMenu: string | undefined; onPress: (menu: string) => void }) {
  const hasSearch = useUtilityMenus().includes('Search')
  const { selected, textColor } = useMenuEntryStyles()
  const roundButton = {
    width: s(22),
    height: s(22),
    borderRadius: s(11),
    alignItems: 'center',
    justifyContent: 'center',
  } as const
  return (
    <FocusGroup
      testID="topleft_menu_right_container"
      focusKey="top-right-side"
      nextFocusLeft="top-middle-side"
      style={{ flexDirection: 'row', alignItems: 'center', gap: s(6) }}
    >
      {hasSearch && (
        <MenuEntryPressable
          {...a11yProps(['topleft_menu', 'search', 'button'], 'search')}
          menu="Search"
          isActive={activeMenu === 'Search'}
          onPress={onPress}
          style={roundButton}
        >
          <MenuItemIcon
            menu="Search"
            size={getFontSize('text-base')}
            color={activeMenu === 'Search' ? activeColor(selected) : textColor}
          />
        </MenuEntryPressable>
      )}
      {/* The button is larger than the avatar, which would otherwise cover the focus border. */}
      <MenuEntryPressable
        {...a11yProps(['topleft_menu', 'profiles', 'button'], 'account')}
        menu="Account"
        isActive={activeMenu === 'Account'}
        onPress={onPress}
        style={[
          roundButton,
          { borderWidth: s(1.5), borderColor: activeMenu === 'Account' ? activeColor(selected) : 'transparent' },
        ]}
      >
        <ProfileAvatar size={s(16)} testID="topleft_menu_profiles_avatar" />
      </MenuEntryPressable>
      <NowPlayingEntry form="round" iconSize={s(8)} padding={s(4)} />
    </FocusGroup>
  )
}

/** The colour that marks an active control. */
const activeColor = ({ background_color, text_color }: ReturnType<typeof useMenuEntryStyles>['selected']) =>
  background_color && isVisibleColor(background_color) ? background_color : text_color
