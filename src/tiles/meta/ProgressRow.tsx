// A progress bar: how much of a title was watched, or how much of a programme is over.
import { getRealWidth, isPortraitLayout, s } from '../../app/layout/sizes'
import { ProgressBar } from '../../components/progress/ProgressBar'
import { View } from '../../focus/primitives'
import { useSubItemProgress } from '../../profiles/service/progress/useContentProgress'
import { useProgressCalc } from '../../profiles/service/progress/useProgressCalc'
import { isSubItemData } from '../../schemas/subItem'
import { getHeroType, type ItemRowProps } from './rowProps'

/**
 * The bar's width is worked out from the screen rather than from the parent; `maxWidth` then keeps
 * it from overflowing a narrower one.
 */
export function LandscapeProgressRow({ item, program, styling }: ItemRowProps) {
  const { progressPercentage } = useProgressCalc({ itemId: item._id, type: item._contentType, program })
  // Both progress hooks run for whatever item comes, as hooks may not be called conditionally.
  // Which result counts is decided after them.
  const subItemProgress = useSubItemProgress(item)
  const progress = isSubItemData(item) ? subItemProgress : progressPercentage
  if (progress <= 0) return null
  // Portrait takes the real width less a scaled 60 for a "Sleek" hero, or 40 for others. Landscape
  // takes 35 percent: 672 of 1920.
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
