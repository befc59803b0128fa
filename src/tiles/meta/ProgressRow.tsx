// How much of a title was watched, or how far a programme has run.
import { formatRemainingLabel } from '../../app/items/duration'
import { getFontSize } from '../../app/layout/fontSize'
import { getRealWidth, isPortraitLayout, s } from '../../app/layout/sizes'
import { getTranslation } from '../../app/texts/texts'
import { ProgressBar } from '../../components/progress/ProgressBar'
import { Text } from '../../components/texts/Text'
import { View } from '../../focus/primitives'
import { useSubItemProgress } from '../../profiles/service/progress/useContentProgress'
import { useProgressCalc } from '../../profiles/service/progress/useProgressCalc'
import { isSubItemData } from '../../schemas/subItem'
import { getHeroType, type RowProps, titleStyle } from './rowProps'

const useHeroProgress = ({ item, program }: RowProps) =>
  useProgressCalc({ itemId: item._id, type: item._contentType, program })

export function LandscapeProgressRow(props: RowProps) {
  const { item, styling } = props
  const { progressPercentage } = useHeroProgress(props)
  const ofChild = useSubItemProgress(item)
  const progress = isSubItemData(item) ? ofChild : progressPercentage
  if (progress <= 0) return null
  const width = isPortraitLayout()
    ? getRealWidth() - s(getHeroType(styling) === 'Sleek' ? 60 : 40)
    : getRealWidth() * 0.35
  return (
    <View
      testID={`helpers_landscape_progress_${item._contentType}_view_container`}
      style={{ width, maxWidth: '100%', marginVertical: s(5) }}
    >
      <ProgressBar width="100%" progress={progress} overrides={styling?.override?.progress} />
    </View>
  )
}

export function PortraitProgressRow(props: RowProps) {
  const { item, styling } = props
  const { progressPercentage, remainingTime, hasProgress } = useHeroProgress(props)
  if (!hasProgress) return null
  const label = formatRemainingLabel(remainingTime, getTranslation('left'))
  return (
    <View
      testID={`helpers_portrait_progress_${item._contentType}_view_container`}
      style={{ flexDirection: 'row', alignItems: 'center', marginTop: s(15) }}
    >
      <ProgressBar
        width={getRealWidth() * 0.22}
        progress={progressPercentage}
        overrides={styling?.override?.progress}
      />
      {label && (
        <Text
          testID={`helpers_portrait_progress_${item._contentType}_text_label`}
          style={{ ...titleStyle(styling), marginLeft: s(2), fontSize: getFontSize('text-sm') }}
        >
          {label}
        </Text>
      )}
    </View>
  )
}
