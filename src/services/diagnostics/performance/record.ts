// Records how well the device performs, and chooses the tier at the start.

import { type PerfTier, tierAbove, tierBelow } from '../../../base/app/performance/performanceTiers'
import { retrieveJson, storeJson } from '../../../base/app/stores/jsonStorage'
import { isPlainObject } from '../../../base/schemas/values'
import type { TierClassification } from './classify'

export const PERF_RECORD_KEY = 'perf.profile.v1'
const VERSION = 1
const MAX_SESSIONS = 10

/** `exit` changes to "clean" when the application is hidden, and back when it reappears. */
type Session = { startTier: PerfTier; tier: PerfTier; distressCount: number; exit: 'dirty' | 'clean' }
type SessionSummary = { startTier: PerfTier; endTier: PerfTier; distressCount: number; cleanExit: boolean }

export type PerfRecord = {
  version: number
  lastTier: PerfTier | null
  /** The latest sessions, beginning with the oldest. */
  history: SessionSummary[]
  currentSession: Session | null
  /** How often sustained slowness has ended an attempt to return to a better tier, since the last successful one. */
  recoveryFailures: number
  probationPassed: boolean
  /** Whether "high" was tried again after a lower tier, and succeeded. */
  highConfirmedByRecovery: boolean
}

export const DEFAULT_PERF_RECORD: Readonly<PerfRecord> = {
  version: VERSION,
  lastTier: null,
  history: [],
  currentSession: null,
  recoveryFailures: 0,
  probationPassed: false,
  highConfirmedByRecovery: false,
}

export async function loadPerfRecord(): Promise<PerfRecord> {
  const stored = await retrieveJson<Partial<PerfRecord>>(PERF_RECORD_KEY)
  if (!isPlainObject(stored) || stored.version !== VERSION || !Array.isArray(stored.history)) return DEFAULT_PERF_RECORD
  // An estimate for older records, which don't have this field.
  const highConfirmedByRecovery = stored.lastTier === 'high' && stored.probationPassed === true
  return { ...DEFAULT_PERF_RECORD, highConfirmedByRecovery, ...stored }
}

export const savePerfRecord = (record: PerfRecord): Promise<void> => storeJson(PERF_RECORD_KEY, record)

/** `crashEvidence`: the previous session has probably crashed. */
export function finalizePreviousSession(record: PerfRecord): { record: PerfRecord; crashEvidence: boolean } {
  const { currentSession, history } = record
  if (!currentSession) return { record, crashEvidence: false }
  const { startTier, tier, distressCount, exit } = currentSession
  const summary = { startTier, endTier: tier, distressCount, cleanExit: exit === 'clean' }
  return {
    record: { ...record, history: [...history, summary].slice(-MAX_SESSIONS), currentSession: null },
    crashEvidence: exit === 'dirty' && distressCount > 0,
  }
}

export const beginSession = (record: PerfRecord, tier: PerfTier): PerfRecord => ({
  ...record,
  lastTier: tier,
  currentSession: { startTier: tier, tier, distressCount: 0, exit: 'dirty' },
})

export const withSession = (record: PerfRecord, change: Partial<Session>): PerfRecord => ({
  ...record,
  currentSession: record.currentSession && { ...record.currentSession, ...change },
})

export const withTier = (record: PerfRecord, tier: PerfTier): PerfRecord => ({
  ...withSession(record, { tier }),
  lastTier: tier,
})

export const withDistress = (record: PerfRecord, tier: PerfTier): PerfRecord =>
  withSession(withTier(record, tier), { distressCount: (record.currentSession?.distressCount ?? 0) + 1 })

/** Each of the `recoveryFailures` doubles the number of calm sessions that an attempt requires. */
function shouldAttemptRecovery({ lastTier, recoveryFailures, history }: PerfRecord, cleanSessions: number) {
  const required = cleanSessions * 2 ** recoveryFailures
  return (
    lastTier !== null &&
    lastTier !== 'high' &&
    history.length >= required &&
    history
      .slice(history.length - required)
      .every(session => session.cleanExit && session.distressCount === 0 && session.endTier === lastTier)
  )
}

type BootDecision = { tier: PerfTier; source: string; probation?: boolean; pinned?: boolean }

type Evidence = {
  classifier: TierClassification
  record: PerfRecord
  crashEvidence: boolean
  recoveryCleanSessions: number
}

export function resolveBootTier({ classifier, record, crashEvidence, recoveryCleanSessions }: Evidence): BootDecision {
  const { tier, source, pinned } = classifier
  const { lastTier, probationPassed, highConfirmedByRecovery } = record
  if (tier && source === 'bucket' && pinned) return { tier, source: 'backend-pin', pinned }
  if (crashEvidence && lastTier) return { tier: tierBelow(lastTier), source: 'crash-evidence' }
  if (lastTier && lastTier !== 'high') {
    return shouldAttemptRecovery(record, recoveryCleanSessions)
      ? { tier: tierAbove(lastTier), source: 'recovery-attempt', probation: true }
      : { tier: lastTier, source: 'persisted' }
  }
  if (!tier) {
    return lastTier && probationPassed
      ? { tier: lastTier, source: 'persisted' }
      : { tier: 'high', source: 'probation', probation: true }
  }
  // A guessed tier doesn't override a passed probation.
  const isKnownWeak = tier !== 'high' && source !== 'heuristic'
  if (lastTier && probationPassed && (highConfirmedByRecovery || !isKnownWeak))
    return { tier: 'high', source: 'persisted' }
  return { tier, source: source === 'catalog' ? 'catalog' : 'classifier' }
}
