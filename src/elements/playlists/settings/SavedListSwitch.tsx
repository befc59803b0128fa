/*
 * Draws one settings row with a translated label and a focusable switch. The row keeps no state:
 * `isOn` comes from the parent and a press just calls `onPress`, so the switch moves when the
 * parent passes a new value.
 */
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { FocusableSwitch } from '../../../kit/components/buttons/FocusableSwitch'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { useItemActionsModalStyling } from '../../../kit/modals/itemActions/useItemActionsHost'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'

/**
 * `labelKey` is both the translation key and a part of the switch's test ID, so changing it
 * affects both.
 */
type Props = { labelKey: string; isOn: boolean; hasPreferredFocus: boolean; onPress: () => void }

/** Switches the category of the favourites or the watchlist on or off for a screen. */
export function SavedListSwitch({ labelKey, isOn, hasPreferredFocus, onPress }: Props) {
  const { title_color } = useItemActionsModalStyling()
  // Any missing level gives undefined, and the switch styling is then requested without an ID.
  const components = useAppStore(state => state.application.authentication?.profiles?.components)
  // Also given to the switch as its accessibility label, because the visible text is a separate
  // element.
  const label = getTranslation(labelKey)
  return (
    <View
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        justifyContent: 'space-between',
        minHeight: s(isPhone() ? 52 : 42),
        paddingHorizontal: s(10),
      }}
    >
      <Text style={{ color: title_color, fontSize: getFontSize(isPhone() ? 'text-lg' : 'text-base') }}>{label}</Text>
      <FocusableSwitch
        value={isOn}
        onValueChange={onPress}
        accessibilityLabel={label}
        testIDParts={['parameters', labelKey, 'switch']}
        styling={useGlobalStyles().getSwitch(components?.switch?._id)}
        focusOptions={{ hasPreferredFocus }}
      />
    </View>
  )
}
