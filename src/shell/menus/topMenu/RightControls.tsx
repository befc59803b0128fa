// The controls at the right end of the top bar, such as search and account.
import { faCoins } from '@fortawesome/free-solid-svg-icons/faCoins'
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAuthStore } from '../../../base/app/stores/authStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { Icon } from '../../../kit/components/icons/Icon'
import { MenuItemIcon } from '../../../kit/components/icons/MenuItemIcon'
import { Text } from '../../../kit/components/texts/Text'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { type StyleRecord, View } from '../../../kit/focus/primitives'
import { getTopBarMetrics } from '../dimensions'
import { MenuEntryPressable } from '../MenuEntryPressable'
import { NowPlayingEntry } from '../nowPlaying/NowPlayingEntry'
import { ProfileAvatar } from '../ProfileAvatar'
import { useMenuEntryStyles } from '../useMenuEntryStyles'
import { useCapsuleStyle } from './useCapsuleStyle'
import { useUtilityMenus } from './utilityMenus'

type Props = { activeMenu: string | undefined; onPress: (menu: string) => void; splitBottomMode: boolean }

const CENTRED = { alignItems: 'center', justifyContent: 'center' } as const

export function RightControls({ activeMenu, onPress, splitBottomMode }: Props) {
  const menus = useUtilityMenus()
  const capsule = useCapsuleStyle(splitBottomMode)
  const { button, entry } = useMenuEntryStyles()
  const balance = useAuthStore(state => state.walletBalance)
  const { rightIconSize, rightIconPadding, profileButtonSize, profileImageSize } = getTopBarMetrics()
  const fontSize = getFontSize('text-base')

  const colorOf = (menu: string) => entry(menu === activeMenu).color
  const control = (menu: string, testID: string, style: StyleRecord) => ({
    menu,
    testID,
    onPress,
    isActive: menu === activeMenu,
    accessibilityLabel: getTranslation(menu.toLowerCase()),
    style: [button, CENTRED, { backgroundColor: entry(menu === activeMenu).backgroundColor }, style],
  })
  return (
    <FocusGroup
      testID="top_menu_right_view_container"
      focusKey="top-right-side"
      nextFocusLeft="top-middle-side"
      style={[
        { flexDirection: 'row', alignItems: 'center', gap: s(6), pointerEvents: 'auto' },
        !isPhone() && { marginRight: s(15) },
        capsule && menus.length > 0 && { ...capsule, paddingHorizontal: s(10), paddingVertical: s(4) },
      ]}
    >
      {menus.includes('Search') && (
        <MenuEntryPressable
          {...control('Search', 'top_menu_search_button', { borderRadius: 100, padding: rightIconPadding })}
        >
          <View
            testID="top_menu_search_button_content_view_container"
            style={{ ...CENTRED, width: rightIconSize, height: rightIconSize }}
          >
            <MenuItemIcon menu="Search" size={fontSize} color={colorOf('Search')} />
          </View>
        </MenuEntryPressable>
      )}
      {menus.includes('Account') && (
        <MenuEntryPressable
          {...control('Account', 'top_menu_profiles_button', {
            borderRadius: 9999,
            width: profileButtonSize,
            height: profileButtonSize,
          })}
        >
          <ProfileAvatar size={profileImageSize} testID="top_menu_profiles_button_content_view_container_2" />
        </MenuEntryPressable>
      )}
      <NowPlayingEntry form="round" iconSize={rightIconSize} padding={rightIconPadding} />
      {menus.includes('Wallet') && (
        <MenuEntryPressable {...control('Wallet', 'top_menu_wallet_button', { padding: rightIconPadding })}>
          <View
            testID="top_menu_wallet_button_content_view_container"
            style={{ ...CENTRED, flexDirection: 'row', gap: s(4) }}
          >
            <Icon icon={faCoins} size={fontSize} color={colorOf('Wallet')} />
            <Text testID="top_menu_wallet_button_text_label" style={{ fontSize, color: colorOf('Wallet') }}>
              {balance}
            </Text>
          </View>
        </MenuEntryPressable>
      )}
    </FocusGroup>
  )
}
