import { isMobile, isTablet } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { getRealWidth, isPortraitLayout, s } from '../../../base/app/layout/sizes'
import { isSubItemData } from '../../../base/schemas/subItem'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { useDescription } from './description'
import { getHeroType, type ItemRowProps, isCentredInfoHero, subtextColor } from './rowProps'

const PORTRAIT_MARGINS = { Sleek: 60, Slider: 40, Single: 72 }

type Props = ItemRowProps & { maxWidth?: number; centred?: boolean }

export function DescriptionRow({ item, program, styling, maxWidth, centred = isCentredInfoHero(styling) }: Props) {
  const type = item._contentType
  const { description } = useDescription({ type, item: isSubItemData(item) ? undefined : item, program })
  if (!description) return null
  const heroType = getHeroType(styling)
  const fontSize = getFontSize((isMobile() && !isTablet()) || heroType === 'Sleek' ? 'text-lg' : 'text-base')
  const width = isPortraitLayout()
    ? getRealWidth() - s(PORTRAIT_MARGINS[heroType])
    : getRealWidth() * (heroType === 'Sleek' ? 0.35 : 0.5)
  return (
    <View testID={`helpers_landscape_description_${type}_view_container`} style={{ width, maxWidth }}>
      <Text
        testID={`helpers_landscape_description_${type}_text_label`}
        numberOfLines={3}
        style={{
          color: subtextColor(styling),
          fontSize,
          lineHeight: Math.round(fontSize * 1.4),
          textAlign: centred ? 'center' : undefined,
        }}
      >
        {description}
      </Text>
    </View>
  )
}
