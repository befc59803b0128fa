import type { ReactNode } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'

export const useSettingsTextColor = () => useAppStore(({ application }) => application.theme?.settings?.font_color)

/** The heading of a card. */
export function SettingsSectionTitle({ titleKey, testID }: { titleKey: string; testID?: string }) {
  const style = {
    color: useSettingsTextColor(),
    fontSize: getFontSize('text-lg'),
    fontWeight: 600,
    marginBottom: s(10),
  }
  return (
    <Text testID={testID} style={style}>
      {useTranslation()(titleKey)}
    </Text>
  )
}

type Props = {
  labelKey?: string
  /** Used without a `labelKey`, for texts that aren't translated. */
  label?: string
  value?: ReactNode
  valueNumberOfLines?: number
  valueMaxWidth?: number | string
  colon?: boolean
  /** The value is below its label. */
  stacked?: boolean
  testID?: string
}

export function SettingsRow(props: Props) {
  const { labelKey, label = '', value, valueNumberOfLines, valueMaxWidth, colon = true, stacked, testID } = props
  const translate = useTranslation()
  const text = { color: useSettingsTextColor(), fontSize: getFontSize('text-sm') }
  const direction = stacked ? 'column' : 'row'
  return (
    <View
      testID={testID}
      style={{
        flexDirection: direction,
        justifyContent: 'space-between',
        gap: s(stacked ? 2 : 12),
        marginBottom: s(4),
      }}
    >
      <Text style={{ ...text, flexShrink: 0 }}>{`${labelKey ? translate(labelKey) : label}${colon ? ':' : ''}`}</Text>
      {typeof value === 'object' ? (
        value
      ) : (
        <Text
          numberOfLines={valueNumberOfLines}
          style={{ ...text, minWidth: 0, maxWidth: valueMaxWidth, textAlign: stacked ? 'left' : 'right' }}
        >
          {value}
        </Text>
      )}
    </View>
  )
}
