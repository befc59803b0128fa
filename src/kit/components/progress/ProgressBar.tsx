import { s } from '../../../base/app/layout/sizes'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { View } from '../../focus/primitives'
import { useProgressStyles } from '../../styles/elementStyles'

type Props = {
  width: number | string
  /** From 0 to 100. */
  progress: number
  overrides?: NonNullable<RailDescriptor['override']>['progress']
}

export function ProgressBar({ width, progress, overrides }: Props) {
  const colors = useProgressStyles({ overrides })
  if (!colors.showProgress) return null
  const shape = { height: s(2), borderRadius: s(100) }
  return (
    <View
      testID="progress_bar_main_view_container"
      style={{ ...shape, width, overflow: 'hidden', backgroundColor: progress === 0 ? 'transparent' : colors.base }}
    >
      <View
        testID="progress_bar_progress_view_container"
        style={{ ...shape, width: `${progress}%`, backgroundColor: colors.progress }}
      />
    </View>
  )
}
