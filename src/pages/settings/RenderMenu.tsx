import { isPhone } from '../../base/app/device/platform'
import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { useAppStore } from '../../base/app/stores/appStore'
import { testID } from '../../base/app/testId'
import { getTranslation } from '../../base/app/texts/texts'
import { ButtonFrame } from '../../kit/components/buttons/ButtonFrame'
import { buttonLookById } from '../../kit/components/buttons/buttonLook'
import { Text } from '../../kit/components/texts/Text'
import { View } from '../../kit/focus/primitives'
import type { SettingsEntry } from './entries'

/** Widths in design units. */
export const ENTRY_WIDTH = { unselected: 180, column: 192, selected: 202 }

type Props = {
  item: SettingsEntry
  isSelected?: boolean
  hasPreferredFocus?: boolean
  onPress: (menu: SettingsEntry['menu']) => void
}

/** An entry in the list of settings. */
export function RenderMenu({ item: { menu, name }, isSelected, hasPreferredFocus, onPress }: Props) {
  const { box, color } = buttonLookById(useAppStore(({ application }) => application.theme?.settings?.button?._id))
  const [label, tagline] = [getTranslation(name), getTranslation(`${menu}_tagline`)]
  const size = isPhone()
    ? { height: s(60), marginHorizontal: s(10) }
    : { height: s(46), width: s(isSelected ? ENTRY_WIDTH.selected : ENTRY_WIDTH.unselected), transition: 'width 300ms' }
  return (
    <View style={[size, { marginBottom: s(8) }]}>
      <ButtonFrame
        testID={testID('settings_menu', menu, 'button')}
        focusOptions={{ focusKey: `menuitem-${menu}`, nextFocusRight: 'settings-screen' }}
        hasPreferredFocus={hasPreferredFocus}
        aria-current={isSelected || undefined}
        onPress={() => onPress(menu)}
        style={[box, { flex: 1, alignItems: 'stretch' }]}
      >
        <View testID="animatedmenubutton_view_container" style={{ marginHorizontal: s(16), gap: s(isPhone() ? 4 : 2) }}>
          <Text
            testID="animatedmenubutton_name_text_label"
            numberOfLines={1}
            style={{ color, fontWeight: 'bold', fontSize: getFontSize(isPhone() ? 'text-lg' : 'text-base') }}
          >
            {label}
          </Text>
          <Text
            testID="animatedmenubutton_tagline_text_label"
            numberOfLines={1}
            style={{ color, fontSize: getFontSize(isPhone() ? 'text-base' : 'text-sm') }}
          >
            {tagline}
          </Text>
        </View>
      </ButtonFrame>
    </View>
  )
}
