import { isPhone } from '../../base/app/device/platform'
import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { useAppStore } from '../../base/app/stores/appStore'
import { toLocalizedUpperCase } from '../../base/app/texts/toLocalizedUpperCase'
import { useTranslation } from '../../base/app/texts/useTranslation'
import { Text } from '../../kit/components/texts/Text'
import { View } from '../../kit/focus/primitives'
import { parseMeasures } from '../../kit/styles/measures'

type Props = { titleKey: string; subtitleKey: string; uppercaseSubtitle?: boolean; testID: string }

/** A card with the title and the explanation of a page. */
export function SettingsHeaderCard({ titleKey, subtitleKey, uppercaseSubtitle = false, testID }: Props) {
  const translate = useTranslation()
  const look = parseMeasures(useAppStore(({ application }) => application.theme?.settings) ?? {})
  const header = useAppStore(({ application }) => application.authentication?.services?.header)
  const subtitle = translate(subtitleKey)
  const textStyle = { color: look.font_color, textAlign: 'center' } as const
  return (
    <View
      testID={testID}
      style={{
        alignItems: 'center',
        justifyContent: 'center',
        height: s(isPhone() ? 100 : 69),
        paddingHorizontal: s(10),
        backgroundColor: look.background_color1,
        borderRadius: look.border_radius,
      }}
    >
      <Text
        testID={`${testID}_title`}
        style={{ ...textStyle, fontSize: getFontSize('text-2xl'), fontWeight: header?.title_bold ? 'bold' : 'normal' }}
      >
        {translate(titleKey)}
      </Text>
      <Text
        testID={`${testID}_subtitle`}
        style={{
          ...textStyle,
          fontSize: getFontSize(isPhone() ? 'text-lg' : 'text-base'),
          fontWeight: header?.sub_bold ? 'bold' : 'normal',
        }}
      >
        {uppercaseSubtitle ? toLocalizedUpperCase(subtitle) : subtitle}
      </Text>
    </View>
  )
}
