import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { type Style, View } from '../../../kit/focus/primitives'
import type { ProgressStyle } from '../../../kit/styles/elementStyles'
import { useProgressCalc } from '../../../services/profiles/progress/useProgressCalc'
import type { DetailsSubject } from './rowProps'

export type ProgressRowProps = DetailsSubject & { progressStyle: ProgressStyle; width?: number }

/** A bar for how much of a title was watched, or how far a programme has run. */
export function ProgressRow({ item, type, progressStyle, width }: ProgressRowProps) {
  const window = useRealDimensions()
  const { progressPercentage } = useProgressCalc({ itemId: item._id, type, program: item.program })
  return (
    <DetailsProgressBar
      type={type}
      progressStyle={progressStyle}
      percent={progressPercentage}
      style={{ width: width ?? window.width * 0.35 }}
    />
  )
}

type BarProps = Pick<ProgressRowProps, 'type' | 'progressStyle'> & { percent: number; style: Style }

export function DetailsProgressBar({ type, progressStyle, percent, style }: BarProps) {
  if (!(percent > 0) || !progressStyle.showProgress) return null
  const shape = { height: s(2), borderRadius: s(100) }
  const filled = Math.min(percent, 100)
  return (
    <View
      testID={`helpers_landscape_${type}_progress_view_container`}
      role="progressbar"
      aria-label={`${Math.round(filled)} %`}
      aria-valuenow={Math.round(filled)}
      style={[shape, { maxWidth: '100%', backgroundColor: progressStyle.base }, style]}
    >
      <View style={{ ...shape, width: `${filled}%`, backgroundColor: progressStyle.progress }} />
    </View>
  )
}
