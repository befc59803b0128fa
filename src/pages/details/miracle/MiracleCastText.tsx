import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { shortCastText, useCredits } from '../rows/cast/credits'
import { type DetailsRowProps, titleColor } from '../rows/rowProps'

export function MiracleCastText({ styling, isColumn, ...subject }: DetailsRowProps & { isColumn: boolean }) {
  const names = shortCastText(useCredits(subject).starring)
  if (!names) return null
  const fontSize = getFontSize('text-base')
  return (
    <View
      testID="miracle_cast_text_container"
      style={isColumn ? { marginTop: s(12) } : { flex: 1, minWidth: s(110), alignItems: 'center' }}
    >
      <Text
        testID="miracle_cast_text"
        numberOfLines={3}
        style={{ color: titleColor(styling), fontSize, lineHeight: fontSize * 1.4 }}
      >
        {`${getTranslation('cast_and_crew')}: ${names}`}
      </Text>
    </View>
  )
}
