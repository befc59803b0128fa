// Detects a device that can't keep up, by the delays of a regular heartbeat and by its memory usage.
import { awakeTimeMs } from '../../../../base/app/clocks/deviceClock'
import type { PerfThresholds } from '../tierConfig'

const LATE_BEAT_MS = 500
const FREEZES_WITHIN_MS = 60_000
const MEMORY_READINGS = 4

export type ScorerCallbacks = {
  /** The application was slow for a while, or the memory usage keeps growing. */
  onSoftSuspicion: () => void
  /** The application froze twice, or its memory is running out. */
  onCritical: () => void
  /** The application was fast enough for a while. */
  onCleanSettle: () => void
}

/** In percent. */
export type MemoryReading = { usedPct?: number; heapPct?: number }

export type PerformanceScorer = ReturnType<typeof createScorer>

export function createScorer(
  thresholds: PerfThresholds,
  { onSoftSuspicion, onCritical, onCleanSettle }: ScorerCallbacks,
) {
  const { windowMs, heartbeatMs, badWindowDriftPct, probationSettleMs } = thresholds
  const beatsPerWindow = Math.max(1, Math.round(windowMs / heartbeatMs))
  const driftBudget = (badWindowDriftPct / 100) * windowMs
  const windowsToSettle = Math.max(1, Math.ceil(probationSettleMs / windowMs))

  const suppressed = new Set<string>()
  let beats = 0
  let drift = 0
  let lateBeats = 0
  let badWindows = 0
  let cleanWindows = 0
  let hasSettled = false
  let cooldownEnd = 0
  let freezes: number[] = []
  let readings: number[] = []
  let lastHeap: number | undefined

  const mayDemote = () => awakeTimeMs() >= cooldownEnd

  function startWindow(): void {
    beats = 0
    drift = 0
    lateBeats = 0
  }

  function closeWindow(): void {
    const isBad = drift > driftBudget || lateBeats >= 2
    startWindow()
    if (!isBad) {
      badWindows = 0
      cleanWindows++
      if (hasSettled || cleanWindows < windowsToSettle) return
      hasSettled = true
      onCleanSettle()
      return
    }
    cleanWindows = 0
    badWindows++
    if (badWindows < thresholds.softWindows || !mayDemote()) return
    badWindows = 0
    onSoftSuspicion()
  }

  return {
    pushDrift(lateMs: number): void {
      if (lateMs >= thresholds.criticalFreezeMs) {
        const now = awakeTimeMs()
        freezes = [...freezes.filter(time => now - time < FREEZES_WITHIN_MS), now]
        if (freezes.length >= 2) {
          freezes = []
          onCritical()
          return
        }
      }
      if (suppressed.size > 0) return
      drift += lateMs
      beats++
      if (lateMs > LATE_BEAT_MS) lateBeats++
      if (beats >= beatsPerWindow) closeWindow()
    },

    pushMemory({ usedPct, heapPct }: MemoryReading): void {
      if (heapPct !== undefined) {
        const isRunningOut = heapPct >= thresholds.heapCriticalPct && lastHeap !== undefined && heapPct > lastHeap
        lastHeap = heapPct
        if (isRunningOut) {
          onCritical()
          return
        }
      }
      const reading = usedPct ?? heapPct
      if (reading === undefined) return
      readings = [...readings, reading].slice(-MEMORY_READINGS)
      const isRising = readings.every((value, index) => index === 0 || value > readings[index - 1]!)
      if (readings.length < MEMORY_READINGS || !isRising || reading < thresholds.memSoftPct || !mayDemote()) return
      readings = []
      onSoftSuspicion()
    },

    /** Repeated calls with the same reason count as one. */
    suppress(reason: string): void {
      suppressed.add(reason)
      startWindow()
    },

    unsuppress: (reason: string): void => void suppressed.delete(reason),

    /** Starts the cooldown after a demotion, in which `onSoftSuspicion` isn't called. */
    notifyRatchet(): void {
      cooldownEnd = awakeTimeMs() + thresholds.cooldownMs
      badWindows = 0
      cleanWindows = 0
      hasSettled = false
    },
  }
}
