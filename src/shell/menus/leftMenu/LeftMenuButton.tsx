import { isTablet, isTV } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { MenuItemIcon } from '../../../kit/components/icons/MenuItemIcon'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import type { MenuButtonItem } from '../buttons'
import { MenuEntryPressable } from '../MenuEntryPressable'
import { ProfileAvatar, showsAvatar } from '../ProfileAvatar'
import { useMenuEntryStyles } from '../useMenuEntryStyles'

type Props = { item: MenuButtonItem; isActive: boolean; onPress: (menu: string) => void }

export function LeftMenuButton({ item: { menu, name }, isActive, onPress }: Props) {
  const { button, entry, showsIcons } = useMenuEntryStyles()
  const { color, backgroundColor, fontWeight } = entry(isActive)
  return (
    <MenuEntryPressable
      menu={menu}
      isActive={isActive}
      onPress={onPress}
      testID={testID('side_menu', menu, 'button')}
      accessibilityLabel={name}
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        gap: s(isTablet() ? 8 : 20),
        height: s(35),
        marginHorizontal: s(3),
        marginVertical: s(1),
        paddingLeft: s(12),
        paddingRight: s(4),
        borderRadius: button.borderRadius,
        backgroundColor,
      }}
    >
      {showsIcons && (
        <View style={{ width: s(20), alignItems: 'center' }}>
          {showsAvatar(menu) ? (
            <ProfileAvatar size={s(17)} testID="left_menu_avatar" />
          ) : (
            <MenuItemIcon menu={menu} size={1.3 * getFontSize('text-sm')} color={color} />
          )}
        </View>
      )}
      <Text
        testID="left_menu_text_label"
        numberOfLines={2}
        style={{ flex: 1, fontSize: getFontSize(isTV() ? 'text-sm' : 'text-base'), fontWeight, color }}
      >
        {name}
      </Text>
    </MenuEntryPressable>
  )
}
