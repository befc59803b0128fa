import { getFontSize } from '../app/layout/fontSize'
import { CircularProgress } from '../components/progress/CircularProgress'
import { getProgressStyles } from '../styles/elementStyles'
import { downloadProgressStore } from './service/registry'

/** From 0 to 1. Without progress it spins. */
function BatchProgressRing({ fraction }: { fraction: number }) {
  const { base, progress } = getProgressStyles()
  const size = getFontSize('text-lg')
  return <CircularProgress progress={fraction} size={size} circleColor={base} strokeColor={progress} />
}

/** How far a batch is, with the part of it that runs. Only this ring is drawn again while that goes on. */
export function DownloadProgressRing({ downloaded = 0, total = 1 }: { downloaded?: number; total?: number }) {
  const running = downloadProgressStore(({ fraction }) => fraction)
  return <BatchProgressRing fraction={Math.min(1, Math.max(0, (downloaded + running) / total))} />
}
