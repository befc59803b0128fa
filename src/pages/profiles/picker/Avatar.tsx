import { faPen } from '@fortawesome/free-solid-svg-icons/faPen'
import { faPlus } from '@fortawesome/free-solid-svg-icons/faPlus'
import { isPhone, isTablet } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { Icon } from '../../../kit/components/icons/Icon'
import { Pressable } from '../../../kit/components/Pressable'
import type { FocusOptions } from '../../../kit/focus/FocusPressable'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { adjustBorderRadiusBySize } from '../../../kit/styles/elementStyles'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { getProfileAvatar } from '../../../services/profiles/avatar'
import { AvatarImage } from '../AvatarImage'
import { avatarFocusRing } from '../avatarFocusRing'
import { isAddItem, type PickerEntry } from './entries'
import { usePickerDesign, useProfileTileLook } from './look'

type Props = {
  item: PickerEntry
  index: number
  size: number
  /** Shows a pencil icon on a dark overlay. */
  hasEditOverlay?: boolean
  focusOptions: FocusOptions
  onPress: () => void
}

/** The avatar of a profile, or the button that adds a profile. */
export function Avatar({ item, index, size, hasEditOverlay, focusOptions, onPress }: Props) {
  const design = usePickerDesign()
  const { color } = useProfileTileLook()
  const focusColor = useFocusStyles({ elementType: 'Buttons' }).focus.backgroundColor
  const borderWidth = isPhone() || isTablet() ? 0 : s(4)
  const shape = design?.shape ?? 'Round'
  const borderRadius = shape === 'Round' ? size : shape === 'Rounded' ? s(10) : 0
  const inner = {
    width: '100%',
    height: '100%',
    borderRadius: adjustBorderRadiusBySize({ borderRadius, gap: borderWidth }),
  }
  const label = isAddItem(item)
    ? getTranslation('accessibility_add_profile')
    : `${getTranslation('accessibility_select_profile')} ${item.name ?? ''}`
  return (
    <Pressable
      testID={testID('profiles', 'profile', index)}
      accessibilityLabel={label}
      animatorOptions={avatarFocusRing(focusColor, borderWidth)}
      focusOptions={focusOptions}
      onPress={onPress}
      style={{ width: size, height: size, borderWidth, borderRadius, overflow: 'hidden' }}
    >
      {isAddItem(item) ? (
        <View testID="profiles_image_element" style={[inner, centred, { backgroundColor: '#FAFAFA33' }]}>
          <Icon icon={faPlus} color={color} size={getFontSize('text-4xl')} />
        </View>
      ) : (
        <AvatarImage
          testID="profiles_image_element"
          uri={getProfileAvatar(item, design?.default_kids_avatar)}
          style={inner}
        />
      )}
      {hasEditOverlay && (
        <View style={[StyleSheet.absoluteFill, centred, { backgroundColor: '#00000052' }]}>
          <Icon icon={faPen} color={color} size={getFontSize('text-xl')} />
        </View>
      )}
    </Pressable>
  )
}

const centred = { alignItems: 'center', justifyContent: 'center' } as const
