import { awakeTimeMs } from '../../../../base/app/clocks/deviceClock'
import { isWebBased } from '../../../../base/app/device/platform'
import { navigationStore } from '../../../../base/app/stores/navigationStore'
import { appState, onAppState } from '../../../../base/host/appState'
import { deviceInfo } from '../../../../base/host/device'
import { setWatchdog } from '../busyPhases'
import type { PerfThresholds } from '../tierConfig'
import { createScorer, type MemoryReading, type PerformanceScorer, type ScorerCallbacks } from './scorer'

const MEMORY_POLL_MS = 15_000
const LONG_FRAME_MS = 50

export function startWatchdog(thresholds: PerfThresholds, callbacks: ScorerCallbacks): PerformanceScorer {
  const scorer = createScorer(thresholds, callbacks)
  scorer.suppress('boot')
  setTimeout(() => scorer.unsuppress('boot'), thresholds.bootGraceMs)
  setWatchdog(scorer)
  navigationStore.subscribe(({ isNavigating }, before) => {
    if (isNavigating === before.isNavigating) return
    if (isNavigating) scorer.suppress('navigation')
    else scorer.unsuppress('navigation')
  })
  startHeartbeat(thresholds.heartbeatMs, scorer.pushDrift)
  setInterval(() => void readMemory().then(scorer.pushMemory), MEMORY_POLL_MS)
  return scorer
}

/** The heartbeat pauses in the background, as browsers delay the timers of a hidden page. */
function startHeartbeat(intervalMs: number, onBeat: (lateMs: number) => void): void {
  let timer: ReturnType<typeof setInterval> | undefined
  function restart(): void {
    clearInterval(timer)
    if (appState() === 'background') return
    let expected = awakeTimeMs() + intervalMs
    timer = setInterval(() => {
      const now = awakeTimeMs()
      const late = Math.max(0, now - expected)
      expected = now + intervalMs
      onBeat(late)
    }, intervalMs)
  }
  restart()
  onAppState(restart)
}

async function readMemory(): Promise<MemoryReading> {
  const [total, used] = await Promise.all([deviceInfo.getTotalMemory(), deviceInfo.getUsedMemory()]).catch(() => [])
  const heap = isWebBased() ? deviceInfo.scriptHeap() : undefined
  return {
    usedPct: total && used ? (used / total) * 100 : undefined,
    heapPct: heap && (heap.used / heap.limit) * 100,
  }
}

/** Returns the share of frames that took too long, or 0 if the application is hidden meanwhile. */
export function sampleFrameBurst(durationMs: number): Promise<number> {
  return new Promise(resolve => {
    const start = awakeTimeMs()
    let last = start
    let frames = 0
    let longFrames = 0
    let request = 0
    const stopListening = onAppState(() => end(0))
    function end(share: number): void {
      cancelAnimationFrame(request)
      stopListening()
      resolve(share)
    }
    function onFrame(): void {
      const now = awakeTimeMs()
      frames++
      if (now - last > LONG_FRAME_MS) longFrames++
      last = now
      if (now - start >= durationMs) end(longFrames / frames)
      else request = requestAnimationFrame(onFrame)
    }
    if (appState() === 'background') end(0)
    else request = requestAnimationFrame(onFrame)
  })
}
