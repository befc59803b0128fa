import { getFontSize } from '../../base/app/layout/fontSize'
import { CircularProgress } from '../../kit/components/progress/CircularProgress'
import { getProgressStyles } from '../../kit/styles/elementStyles'
import { downloadProgressStore } from '../../services/downloads/registry'

/** `fraction` is between 0 and 1. At 0 the ring spins. */
function BatchProgressRing({ fraction }: { fraction: number }) {
  const { base, progress } = getProgressStyles()
  const size = getFontSize('text-lg')
  return <CircularProgress progress={fraction} size={size} circleColor={base} strokeColor={progress} />
}

/** Progress of a batch, including the running download. Only this ring re-renders while the download continues. */
export function DownloadProgressRing({ downloaded = 0, total = 1 }: { downloaded?: number; total?: number }) {
  const runningFraction = downloadProgressStore(({ fraction }) => fraction)
  return <BatchProgressRing fraction={Math.min(1, Math.max(0, (downloaded + runningFraction) / total))} />
}
