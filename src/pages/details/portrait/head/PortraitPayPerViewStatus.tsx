import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { getTranslation } from '../../../../base/app/texts/texts'
import { getButtonRowBottom } from '../../../../kit/components/buttons/BackAndShareRow'
import { buttonLook } from '../../../../kit/components/buttons/buttonLook'
import { Text } from '../../../../kit/components/texts/Text'
import { View } from '../../../../kit/focus/primitives'
import { colorShade } from '../../../../kit/styles/colors'
import { isLifetime } from '../../../../services/commerce/remainingAccess'
import { usePayPerViewAccess } from '../../buttons/useDetailsProgress'
import type { DetailsRowProps } from '../../rows/rowProps'

const ID = 'helpers_portrait_payperview'

/** A round badge beside the back button: how long a paid title can still be watched. */
export function PortraitPayPerViewStatus({ item, type, styling }: DetailsRowProps) {
  const access = usePayPerViewAccess(item, type)
  const { box, color } = buttonLook(styling)
  const lines = isLifetime(access)
    ? [getTranslation('lifetime')]
    : [`${access.days} ${getTranslation('days')}`, getTranslation('remaining')]
  const backgroundColor = colorShade(box.backgroundColor ?? 'transparent', 95)
  // The badge grows with a long word.
  const shape = { minWidth: s(50), height: s(50), paddingHorizontal: s(4), borderRadius: 100 }
  const textWidth = { maxWidth: s(42), minWidth: 'min-content' }
  return (
    <View
      testID={`${ID}_view_container`}
      style={{ position: 'absolute', top: 0, left: getButtonRowBottom(), margin: s(10), zIndex: 999 }}
    >
      {access.isSold && access.isPaid && (
        <View
          testID={`${ID}_view_container_2`}
          style={[box, shape, { backgroundColor, alignItems: 'center', justifyContent: 'center' }]}
        >
          {lines.map((line, index) => (
            <Text
              key={line}
              testID={index ? `${ID}_text_label_2` : `${ID}_text_label`}
              style={{ ...textWidth, color, fontSize: getFontSize('text-sm'), fontWeight: 'bold', textAlign: 'center' }}
            >
              {line}
            </Text>
          ))}
        </View>
      )}
    </View>
  )
}
