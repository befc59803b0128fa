// What earlier runs of the application have shown about this device, and the tier that follows for the next start.

import { type PerfTier, tierAbove, tierBelow } from '../../../app/performance/performanceTiers'
import { retrieveJson, storeJson } from '../../../app/stores/jsonStorage'
import { isPlainObject } from '../../../schemas/values'
import type { TierClassification } from './classify'

export const PERF_RECORD_KEY = 'perf.profile.v1'
const VERSION = 1
const KEPT_SESSIONS = 10

/** Ends "clean" if the application was last seen leaving the front. */
type Session = { startTier: PerfTier; tier: PerfTier; distressCount: number; exit: 'dirty' | 'clean' }
type SessionSummary = { startTier: PerfTier; endTier: PerfTier; distressCount: number; cleanExit: boolean }

export type PerfRecord = {
  version: number
  lastTier: PerfTier | null
  /** The oldest first. */
  history: SessionSummary[]
  currentSession: Session | null
  /** Since a better tier was last held. */
  recoveryFailures: number
  probationPassed: boolean
  /** "high" was tried again after a lower tier, and held. */
  highConfirmedByRecovery: boolean
}

export const DEFAULT_RECORD: Readonly<PerfRecord> = {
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
  if (!isPlainObject(stored) || stored.version !== VERSION || !Array.isArray(stored.history)) return DEFAULT_RECORD
  // Older records don't say it.
  const highConfirmedByRecovery = stored.lastTier === 'high' && stored.probationPassed === true
  return { ...DEFAULT_RECORD, highConfirmedByRecovery, ...stored }
}

export const savePerfRecord = (record: PerfRecord): Promise<void> => storeJson(PERF_RECORD_KEY, record)

/** Moves the run before into the history, and tells whether it crashed while the device was in distress. */
export function finalizePreviousSession(record: PerfRecord): { record: PerfRecord; crashEvidence: boolean } {
  const { currentSession, history } = record
  if (!currentSession) return { record, crashEvidence: false }
  const { startTier, tier, distressCount, exit } = currentSession
  const summary = { startTier, endTier: tier, distressCount, cleanExit: exit === 'clean' }
  return {
    record: { ...record, history: [...history, summary].slice(-KEPT_SESSIONS), currentSession: null },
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

/** Each attempt that failed doubles the calm runs that the next one takes. */
function shouldAttemptRecovery({ lastTier, recoveryFailures, history }: PerfRecord, cleanSessions: number) {
  const required = cleanSessions * 2 ** recoveryFailures
  return (
    lastTier !== null &&
    lastTier !== 'high' &&
    history.length >= required &&
    history
      .slice(history.length - required)
      .every(run => run.cleanExit && run.distressCount === 0 && run.endTier === lastTier)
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
  // A guess can't outweigh a run that went well; somebody who knows the device can.
  const isKnownWeak = tier !== 'high' && source !== 'heuristic'
  if (lastTier && probationPassed && (highConfirmedByRecovery || !isKnownWeak))
    return { tier: 'high', source: 'persisted' }
  return { tier, source: source === 'catalog' ? 'catalog' : 'classifier' }
}
