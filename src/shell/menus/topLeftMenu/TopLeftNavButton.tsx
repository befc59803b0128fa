import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { MenuItemIcon } from '../../../kit/components/icons/MenuItemIcon'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import type { MenuButtonItem } from '../buttons'
import { menuIconsExplicitlyEnabled } from '../dimensions'
import { MenuEntryPressable } from '../MenuEntryPressable'
import { useMenuEntryStyles } from '../useMenuEntryStyles'

type Props = { item: MenuButtonItem; isActive: boolean; onPress: (menu: string) => void }

export function TopLeftNavButton({ item: { menu, name }, isActive, onPress }: Props) {
  const { styling, button, textColor: color } = useMenuEntryStyles()
  const fontSize = getFontSize('text-xs')
  return (
    <MenuEntryPressable
      menu={menu}
      isActive={isActive}
      onPress={onPress}
      testID={testID('topleft', menu, 'button')}
      accessibilityLabel={name}
      style={{ borderRadius: button.borderRadius }}
    >
      <View
        testID="topleft_button_content_view_container"
        style={{ flexDirection: 'row', alignItems: 'center', gap: s(4), height: s(22), paddingHorizontal: s(6) }}
      >
        {menuIconsExplicitlyEnabled(styling) && <MenuItemIcon menu={menu} size={fontSize} color={color} />}
        <Text
          testID="topleft_button_text_label"
          numberOfLines={1}
          style={{ fontSize, color, fontWeight: isActive ? '900' : '400' }}
        >
          {name}
        </Text>
      </View>
    </MenuEntryPressable>
  )
}
