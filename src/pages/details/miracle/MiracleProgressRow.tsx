import { s } from '../../../base/app/layout/sizes'
import { DetailsProgressBar, type ProgressRowProps } from '../rows/ProgressRow'
import { useShownProgress } from '../rows/useShownProgress'

export function MiracleProgressRow({ item, type, progressStyle, width }: ProgressRowProps) {
  const { progressPercentage, remainingTime } = useShownProgress({ item, type })
  if (!(remainingTime > 0)) return null
  return (
    <DetailsProgressBar
      type={type}
      progressStyle={progressStyle}
      percent={progressPercentage}
      style={{ width, marginTop: s(12), marginBottom: s(5) }}
    />
  )
}
