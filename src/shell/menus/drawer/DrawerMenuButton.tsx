// One entry of the drawer, with a label while the drawer is open.
import { isTV } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { memo } from '../../../base/app/layout/layoutMemo'
import type { NavigatorStyling } from '../../../base/app/layout/navigatorStyles'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useAuthStore } from '../../../base/app/stores/authStore'
import { testID } from '../../../base/app/testId'
import { MenuItemIcon } from '../../../kit/components/icons/MenuItemIcon'
import { Pressable } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import type { MenuButtonItem } from '../buttons'
import { NAV_DIMENSIONS, shouldShowMenuIcons } from '../dimensions'
import { ProfileAvatar, showsAvatar } from '../ProfileAvatar'

type Props = {
  item: MenuButtonItem
  isActive: boolean
  /** In design units. */
  marginBottom: number
  styling: NavigatorStyling | undefined
  onPress: (menu: string) => void
  onFocus: () => void
}

export const DrawerMenuButton = memo(function DrawerMenuButton({
  item,
  isActive,
  marginBottom,
  styling,
  onPress,
  onFocus,
}: Props) {
  const { menu } = item
  const styles = useGlobalStyles()
  const buttonId = styling?.components?.button?._id
  const selected = styles.getSelected('Navigators')
  const focus = useFocusStyles({ elementType: 'Navigators' })
  const borderWidth = focus.focus.borderWidth ?? 0
  const size = s(NAV_DIMENSIONS.DRAWER_ITEM_SIZE)
  const color = isActive ? selected.text_color : styles.getPressableText(buttonId).color
  const label = useLabel(item)
  const icon = showsAvatar(menu) ? (
    <ProfileAvatar size={0.8 * size} testID="drawer_image_element" />
  ) : (
    <MenuItemIcon menu={menu} size={1.4 * getFontSize('text-sm')} color={color} />
  )
  return (
    <Pressable
      testID={testID('drawer', menu, 'button')}
      accessibilityLabel={label}
      aria-current={isActive ? 'page' : undefined}
      focusOptions={{ focusKey: `menuitem-${menu}` }}
      animatorOptions={focus}
      onPress={() => onPress(menu)}
      onFocus={onFocus}
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        overflow: 'hidden',
        height: isTV() ? s(35) : size,
        marginBottom: s(marginBottom),
        borderWidth,
        borderColor: 'transparent',
        borderRadius: styles.getPressable(buttonId).borderRadius,
        backgroundColor: (isActive && selected.background_color) || 'transparent',
      }}
    >
      <View
        testID="drawer_menu_button_content_view_container_2"
        // A closed drawer shows the icons even if the operator has turned them off.
        className={shouldShowMenuIcons(styling) ? undefined : 'drawer-closed-icon'}
        style={{ width: size - 2 * borderWidth, alignItems: 'center', justifyContent: 'center' }}
      >
        {icon}
      </View>
      <Text
        testID="drawer_menu_button_text_label"
        className="drawer-label"
        numberOfLines={1}
        style={{
          flex: 1,
          marginLeft: s(isTV() ? 7 : 10),
          fontSize: getFontSize(isTV() ? 'text-sm' : 'text-base'),
          fontWeight: isActive && selected.text_bold ? 'bold' : 'normal',
          color,
        }}
      >
        {label}
      </Text>
    </Pressable>
  )
})

function useLabel({ name, menu }: MenuButtonItem): string {
  const showsBalance = useAppStore(state => menu === 'Wallet' && state.product?.settings?.wallet_enabled === true)
  return useAuthStore(state => (showsBalance ? `${name} (${state.walletBalance})` : name))
}
