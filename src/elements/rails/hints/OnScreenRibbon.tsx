import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import type { Ref } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { Icon } from '../../../kit/components/icons/Icon'
import { Text } from '../../../kit/components/texts/Text'
import { type Style, View } from '../../../kit/focus/primitives'

type Props = { ref?: Ref<HTMLDivElement>; icon: IconDefinition; text: string; numberOfLines?: number; style?: Style }

const ON_PHONES = { iconSize: 'text-base', iconPadding: 5, vertical: 8, horizontal: 10 }
const ELSEWHERE = { iconSize: 'text-sm', iconPadding: 3, vertical: 5, horizontal: 8 }

/** A hint in the bottom right corner of the page, or on phones in the middle of its lower edge. */
export function OnScreenRibbon({ ref, icon, text, numberOfLines = 1, style }: Props) {
  const theme = useAppStore(state => state.application.theme)
  const { bottom, left } = useNavigationClearance()
  const { iconSize, iconPadding, vertical, horizontal } = isPhone() ? ON_PHONES : ELSEWHERE
  const borderRadius = s(Number(theme?.press_and_hold_border_radius ?? 0))
  const position = isPhone()
    ? {
        left: left + s(6),
        right: s(6),
        width: 'fit-content',
        marginLeft: 'auto',
        marginRight: 'auto',
        bottom: bottom + s(10),
      }
    : { right: s(24), bottom: bottom + s(32) }
  return (
    <View
      ref={ref}
      testID="views_pressable_element_view_container"
      pointerEvents="none"
      style={[
        position as Style,
        {
          position: 'absolute',
          zIndex: 999999,
          flexDirection: 'row',
          alignItems: 'center',
          gap: s(vertical),
          maxWidth: s(300),
          paddingVertical: s(vertical),
          paddingHorizontal: s(horizontal),
          backgroundColor: theme?.press_and_hold_background_color,
          borderColor: theme?.press_and_hold_border_color,
          borderWidth: Number(theme?.press_and_hold_border_width ?? 0),
          borderRadius,
        },
        style,
      ]}
    >
      <View
        style={{ padding: s(iconPadding), borderRadius, backgroundColor: theme?.press_and_hold_icon_background_color }}
      >
        <Icon icon={icon} color={theme?.press_and_hold_icon_color || '#ffffff'} size={getFontSize(iconSize)} />
      </View>
      <Text
        testID="views_pressable_element_text_label"
        numberOfLines={numberOfLines}
        style={{
          flexShrink: 1,
          color: theme?.press_and_hold_text_color || '#ffffff',
          fontSize: getFontSize('text-base'),
          fontWeight: 'bold',
        }}
      >
        {text}
      </Text>
    </View>
  )
}
