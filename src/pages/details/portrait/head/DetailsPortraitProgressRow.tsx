import { formatRemainingLabel } from '../../../../base/app/items/duration'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { getTranslation } from '../../../../base/app/texts/texts'
import { Text } from '../../../../kit/components/texts/Text'
import { type Style, View } from '../../../../kit/focus/primitives'
import type { ProgressRowProps } from '../../rows/ProgressRow'
import { type DetailsRowProps, titleColor } from '../../rows/rowProps'
import { useShownProgress } from '../../rows/useShownProgress'

const ID = 'helpers_portrait_progress_row'

type Props = DetailsRowProps & Pick<ProgressRowProps, 'progressStyle'> & { style?: Style }

/** The progress bar of a title, with the remaining time beside it. */
export function DetailsPortraitProgressRow({ item, type, styling, progressStyle, style }: Props) {
  const { progressPercentage, remainingTime } = useShownProgress({ item, type })
  const label = formatRemainingLabel(remainingTime, getTranslation('left'))
  if (!(progressPercentage > 0) || !label || !progressStyle.showProgress) return null
  const shape = { height: s(3), borderRadius: s(125) }
  return (
    <View testID={`${ID}_view_container`} style={[{ marginBottom: s(8) }, style]}>
      <View testID={`${ID}_view_container_2`} style={{ flexDirection: 'row', alignItems: 'center' }}>
        <View
          testID={`${ID}_view_container_3`}
          role="progressbar"
          aria-label={label}
          aria-valuenow={Math.round(progressPercentage)}
          style={{ ...shape, flex: 6, backgroundColor: progressStyle.base }}
        >
          <View
            testID={`${ID}_view_container_4`}
            style={{ ...shape, width: `${progressPercentage}%`, backgroundColor: progressStyle.progress }}
          />
        </View>
        <View testID={`${ID}_view_container_5`} style={{ flex: 2, alignItems: 'flex-end' }}>
          <Text testID={`${ID}_text_label`} style={{ color: titleColor(styling), fontSize: getFontSize('text-sm') }}>
            {label}
          </Text>
        </View>
      </View>
    </View>
  )
}
