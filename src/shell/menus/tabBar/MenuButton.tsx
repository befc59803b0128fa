// An entry of the tab bar or of the bottom pill.
import { isPhone, isTablet } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { MenuItemIcon } from '../../../kit/components/icons/MenuItemIcon'
import { Text } from '../../../kit/components/texts/Text'
import { type Style, View } from '../../../kit/focus/primitives'
import type { MenuButtonItem } from '../buttons'
import { MenuEntryPressable } from '../MenuEntryPressable'
import { useMenuEntryStyles } from '../useMenuEntryStyles'

export const ICON_SCALE_WITHOUT_LABEL = 1.15

type Props = {
  item: MenuButtonItem
  isActive: boolean
  onPress: (menu: string) => void
  iconSize: number
  iconAbove?: boolean
  showLabel?: boolean
  pressableStyle?: Style
  contentStyle: Style
}

export function MenuButton({ item, isActive, onPress, iconSize, iconAbove, showLabel = true, ...styles }: Props) {
  const { button, entry, showsIcons } = useMenuEntryStyles()
  const { color, backgroundColor } = entry(isActive)
  return (
    <MenuEntryPressable
      menu={item.menu}
      isActive={isActive}
      onPress={onPress}
      testID={testID('bottom_menu', item.menu, 'button')}
      accessibilityLabel={item.name}
      // The first tap scrolls the row, so the second half of a double tap would hit another entry.
      focusOptions={{ focusKey: `menuitem-${item.menu}`, guarded: isPhone() || isTablet() }}
      style={[button, { backgroundColor }, styles.pressableStyle]}
    >
      <View
        testID="bottom_menubutton_view"
        style={[
          { alignItems: 'center', justifyContent: 'center' },
          iconAbove ? { gap: s(2) } : { flexDirection: 'row', gap: s(4) },
          styles.contentStyle,
        ]}
      >
        {showsIcons && (
          <MenuItemIcon menu={item.menu} size={iconSize * (showLabel ? 1 : ICON_SCALE_WITHOUT_LABEL)} color={color} />
        )}
        {showLabel && (
          <Text
            testID="bottom_text_label"
            numberOfLines={1}
            style={{ fontSize: getFontSize(isTablet() ? 'text-xs' : 'text-sm'), color }}
          >
            {item.name}
          </Text>
        )}
      </View>
    </MenuEntryPressable>
  )
}
