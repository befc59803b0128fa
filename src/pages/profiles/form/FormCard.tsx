// The containers for the sections of the profile form: cards, and panels inside them.
import type { ReactNode } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useOrientation, useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { FocusableSwitch } from '../../../kit/components/buttons/FocusableSwitch'
import { Text } from '../../../kit/components/texts/Text'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { parseMeasures } from '../../../kit/styles/measures'
import { usePickerDesign } from '../picker/look'

export const useFormTheme = () => parseMeasures(useAppStore(({ application }) => application.theme?.settings) ?? {})

export function useFormCardWidth(): number {
  const { width } = useRealDimensions()
  const orientation = useOrientation()
  if (isPhone()) return width * 0.9
  return width * (orientation === 'portrait' ? 0.6 : 0.4)
}

type SectionProps = { testID: string; title?: { testID: string; textKey: string }; children: ReactNode }

/** Labels the section for screen readers: an option like "English" doesn't say what it is for. */
function useGroupLabel(title: SectionProps['title']) {
  const translate = useTranslation()
  return title && { role: 'group', 'aria-label': translate(title.textKey) }
}

export function FormCard({ testID, title, children }: SectionProps) {
  const { background_color1, border_radius = 12 } = useFormTheme()
  return (
    <View
      {...useGroupLabel(title)}
      testID={testID}
      style={{
        width: useFormCardWidth(),
        gap: s(10),
        padding: s(12),
        backgroundColor: background_color1,
        borderRadius: s(border_radius),
      }}
    >
      {title && <SectionText {...title} size="text-lg" />}
      {children}
    </View>
  )
}

export function FormPanel({ testID, title, children }: SectionProps) {
  const { background_color2, border_radius = 12 } = useFormTheme()
  return (
    <View
      {...useGroupLabel(title)}
      testID={testID}
      style={{ gap: s(10), padding: s(12), backgroundColor: background_color2, borderRadius: s(border_radius) }}
    >
      {title && <SectionText {...title} size="text-base" />}
      {children}
    </View>
  )
}

type TextProps = { testID: string; textKey: string; size: string; isSecondary?: boolean }

function SectionText({ testID, textKey, size, isSecondary }: TextProps) {
  const translate = useTranslation()
  const { font_color } = useFormTheme()
  return (
    <Text
      testID={testID}
      numberOfLines={isSecondary ? undefined : 2}
      style={{ flexShrink: 1, color: font_color, fontSize: getFontSize(size), opacity: isSecondary ? 0.8 : 1 }}
    >
      {translate(textKey)}
    </Text>
  )
}

type SwitchProps = {
  /** "add" or "edit". Together with `name`, it forms the test ids and the focus key. */
  prefix: string
  name: string
  textKey: string
  descriptionKey?: string
  value: boolean
  onPress: () => void
}

export function SwitchPanel({ prefix, name, textKey, descriptionKey, value, onPress }: SwitchProps) {
  const translate = useTranslation()
  const switchId = usePickerDesign()?.components?.switch?._id
  const id = `${prefix}_${name}`
  return (
    <FormPanel testID={`${id}_group`}>
      {/* The group is as wide as the panel, so that up and down find the switch from either side. */}
      <FocusGroup
        testID={`${id}_view_container`}
        destinations={[id]}
        style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: s(12) }}
      >
        <SectionText testID={`${id}_text_label`} textKey={textKey} size="text-base" />
        <FocusableSwitch
          focusOptions={{ focusKey: id }}
          value={value}
          onValueChange={onPress}
          styling={useGlobalStyles().getSwitch(switchId)}
          testIDParts={[prefix, name, 'switch']}
          accessibilityLabel={translate(textKey)}
        />
      </FocusGroup>
      {descriptionKey && (
        <SectionText testID={`${id}_text_label_2`} textKey={descriptionKey} size="text-sm" isSecondary />
      )}
    </FormPanel>
  )
}
