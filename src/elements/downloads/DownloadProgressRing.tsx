import { getFontSize } from '../../base/app/layout/fontSize'
import { CircularProgress } from '../../kit/components/progress/CircularProgress'
import { getProgressStyles } from '../../kit/styles/elementStyles'
import { downloadProgressStore } from '../../services/downloads/registry'

/** The progress of a single download, or of a batch. */
export function DownloadProgressRing({ downloaded = 0, total = 1 }: { downloaded?: number; total?: number }) {
  const runningFraction = downloadProgressStore(({ fraction }) => fraction)
  const { base, progress } = getProgressStyles()
  const fraction = Math.min(1, Math.max(0, (downloaded + runningFraction) / total))
  return (
    <CircularProgress progress={fraction} size={getFontSize('text-lg')} circleColor={base} strokeColor={progress} />
  )
}
