// A progress bar: how much of a title was watched, or how much of a programme is over.
import { getRealWidth, isPortraitLayout, s } from '../../../base/app/layout/sizes'
import { isSubItemData } from '../../../base/schemas/subItem'
import { ProgressBar } from '../../../kit/components/progress/ProgressBar'
import { View } from '../../../kit/focus/primitives'
import { useSubItemProgress } from '../../../services/profiles/progress/useContentProgress'
import { useProgressCalc } from '../../../services/profiles/progress/useProgressCalc'
import { getHeroType, type ItemRowProps } from './rowProps'

/**
 * Both progress hooks run whatever the item is, since hooks can't be called conditionally; the
 * kind of item then decides which result counts.
 */
export function LandscapeProgressRow({ item, program, styling }: ItemRowProps) {
  const { progressPercentage } = useProgressCalc({ itemId: item._id, type: item._contentType, program })
  const subItemProgress = useSubItemProgress(item)
  const progress = isSubItemData(item) ? subItemProgress : progressPercentage
  // Without progress there is no bar at all, rather than an empty one.
  if (progress <= 0) return null
  // In portrait the bar spans the screen less a scaled margin, which is larger for `Sleek`.
  // Otherwise it takes 35%: a width of 1920 gives 672. `maxWidth` keeps it inside a narrower
  // parent.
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
