import { isBrowser, isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { MenuItemIcon } from '../../../kit/components/icons/MenuItemIcon'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import type { MenuButtonItem } from '../buttons'
import { getTopBarMetrics } from '../dimensions'
import { MenuEntryPressable } from '../MenuEntryPressable'
import { useMenuEntryStyles } from '../useMenuEntryStyles'

type Props = { item: MenuButtonItem; isActive: boolean; onPress: (menu: string) => void }

export function MenuItemButton({ item: { menu, name }, isActive, onPress }: Props) {
  const { button, entry, showsIcons } = useMenuEntryStyles()
  const { color, backgroundColor, fontWeight, underline } = entry(isActive)
  const { itemHeight, itemPadding } = getTopBarMetrics()
  return (
    <MenuEntryPressable
      menu={menu}
      isActive={isActive}
      onPress={onPress}
      testID={testID('top', menu, 'button')}
      accessibilityLabel={name}
      style={[button, { backgroundColor }, underline]}
    >
      <View
        testID="top_button_content_view_container"
        style={{
          flexDirection: 'row',
          alignItems: 'center',
          gap: s(6),
          height: itemHeight,
          paddingHorizontal: itemPadding,
        }}
      >
        {showsIcons && !isPhone() && <MenuItemIcon menu={menu} size={getFontSize('text-base')} color={color} />}
        <Text
          testID="top_button_text_label"
          numberOfLines={1}
          style={{ fontSize: getFontSize(isBrowser() ? 'text-sm' : 'text-base'), fontWeight, color }}
        >
          {name}
        </Text>
      </View>
    </MenuEntryPressable>
  )
}
