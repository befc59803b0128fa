// The headings of the profile pages, and the picker's edit button.
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { Text } from '../../../kit/components/texts/Text'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import type { StyleRecord } from '../../../kit/focus/primitives'
import { parseMeasures } from '../../../kit/styles/measures'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import type { ProfilesLayoutProps } from './entries'
import { usePickerDesign } from './look'

const useHeaderLook = () => parseMeasures(usePickerDesign()?.header ?? {})

type TextProps = { size: string; testID: string; style?: StyleRecord }

const centredText = (size: string, color: string | undefined, isBold: boolean | undefined): StyleRecord => ({
  fontSize: getFontSize(size),
  color: color || ON_PAGE_COLOR,
  fontWeight: isBold ? 'bold' : 'normal',
  textAlign: 'center',
})

export function PickerTitle({ textKey, size, testID, style }: TextProps & { textKey: string }) {
  const header = useHeaderLook()
  return (
    <Text testID={testID} style={[centredText(size, header.title_color, header.title_bold), style]}>
      {getTranslation(textKey)}
    </Text>
  )
}

export const AddProfileSubheader = (props: TextProps) => (
  <Subheader {...props} textKey="profiles_add_profile_subheader" style={{ maxWidth: '60%', ...props.style }} />
)

export function Subheader({ textKey, size, testID, style }: TextProps & { textKey: string }) {
  const header = useHeaderLook()
  return (
    <Text
      testID={testID}
      numberOfLines={2}
      style={[centredText(size, header.sub_color, header.sub_bold), { marginTop: s(4) }, style]}
    >
      {getTranslation(textKey)}
    </Text>
  )
}

type ToggleProps = { picker: ProfilesLayoutProps; testID: string }

/** Switches the edit mode on and off, in the top right corner of a phone's screen. */
export function EditToggle({ picker: { isEditMode, setIsEditMode }, testID }: ToggleProps) {
  const header = useHeaderLook()
  const { top } = useSafeAreaInsets()
  if (!isPhone()) return null
  const label = getTranslation(isEditMode ? 'done' : 'edit_profile_short')
  return (
    <FocusPressable
      testID={testID}
      accessibilityLabel={label}
      onPress={() => setIsEditMode(!isEditMode)}
      style={{ position: 'absolute', top, right: 0, padding: s(12) }}
    >
      <Text numberOfLines={1} style={centredText('text-xl', header.title_color, false)}>
        {label}
      </Text>
    </FocusPressable>
  )
}

/** The style of a title at the top of the screen. */
export function useHeaderPosition(): StyleRecord {
  const { top } = useSafeAreaInsets()
  return { position: 'absolute', top: '5%', width: '100%', alignItems: 'center', paddingTop: isPhone() ? top : 0 }
}
