/*
 * Checks which tier a start gets from the classifier, the stored record and a crash, and how a
 * finished run enters that record. The table hands resolveBootTier one piece of evidence per row
 * and compares its decision as a short text. The last test takes a session through beginSession,
 * withDistress and finalizePreviousSession, where the evidence of a crash arises.
 */
import { expect, test } from 'vitest'
import type { TierClassification } from './classify'
import {
  beginSession,
  DEFAULT_RECORD,
  finalizePreviousSession,
  type PerfRecord,
  resolveBootTier,
  withDistress,
  withSession,
} from './performanceRecord'

/**
 * Calm runs by default: balanced from start to end, without distress and ended cleanly. These are
 * what a recovery attempt counts.
 */
const runs = (count: number, endTier = 'balanced', distressCount = 0, cleanExit = true) =>
  Array.from({ length: count }, () => ({
    startTier: endTier,
    endTier,
    distressCount,
    cleanExit,
  })) as PerfRecord['history']

const by = (source: TierClassification['source'], tier: TierClassification['tier'], pinned = false) => ({
  source,
  tier,
  pinned,
})
/**
 * A guess of "high", so a lower tier in the result must come from the record or the crash.
 */
const strong = by('heuristic', 'high')

// The columns are name, classifier, record, crash evidence and the expected "tier source", with P
// for probation. With 3 clean sessions as the base, an attempt takes 3 × 2^failures calm runs: 3
// at first, 6 after one failure and 12 after two, so ten fall short. The latest runs in that
// number must all be clean and have ended in lastTier; one "lite" run or one that broke off
// prevents the attempt. A pin outranks even a crash, and below "lite" there is no lower tier.
test.each<[string, TierClassification, Partial<PerfRecord>, boolean, string]>([
  ['a pinned device after a crash', by('bucket', 'high', true), { lastTier: 'lite' }, true, 'high backend-pin'],
  ['a crash in distress', strong, { lastTier: 'balanced' }, true, 'lite crash-evidence'],
  ['a crash in the lightest tier', strong, { lastTier: 'lite' }, true, 'lite crash-evidence'],
  ['two calm runs', strong, { lastTier: 'balanced', history: runs(2) }, false, 'balanced persisted'],
  ['three calm runs', strong, { lastTier: 'balanced', history: runs(3) }, false, 'high recovery-attempt P'],
  [
    'three calm runs after a failed attempt',
    strong,
    { lastTier: 'balanced', history: runs(3), recoveryFailures: 1 },
    false,
    'balanced persisted',
  ],
  [
    'six calm runs after a failed attempt',
    strong,
    { lastTier: 'balanced', history: runs(6), recoveryFailures: 1 },
    false,
    'high recovery-attempt P',
  ],
  [
    'ten calm runs after two failed attempts',
    strong,
    { lastTier: 'balanced', history: runs(10), recoveryFailures: 2 },
    false,
    'balanced persisted',
  ],
  [
    'a run in another tier',
    strong,
    { lastTier: 'balanced', history: [...runs(2), ...runs(1, 'lite')] },
    false,
    'balanced persisted',
  ],
  [
    'a run that broke off',
    strong,
    { lastTier: 'lite', history: [...runs(1, 'lite', 0, false), ...runs(2, 'lite')] },
    false,
    'lite persisted',
  ],
  ['a first start of an unknown device', by('unknown', null), {}, false, 'high probation P'],
  [
    'an unknown device that has passed',
    by('unknown', null),
    { lastTier: 'high', probationPassed: true },
    false,
    'high persisted',
  ],
  ['a first start', by('heuristic', 'balanced'), {}, false, 'balanced classifier'],
  ['a first start of a catalogued device', by('catalog', 'lite'), {}, false, 'lite catalog'],
  [
    'a guess against a passed probation',
    by('heuristic', 'lite'),
    { lastTier: 'high', probationPassed: true },
    false,
    'high persisted',
  ],
  [
    'the catalogue against a passed probation',
    by('catalog', 'lite'),
    { lastTier: 'high', probationPassed: true },
    false,
    'lite catalog',
  ],
  [
    'the catalogue against a confirmed tier',
    by('catalog', 'lite'),
    { lastTier: 'high', probationPassed: true, highConfirmedByRecovery: true },
    false,
    'high persisted',
  ],
])('%s', (_, classifier, record, crashEvidence, expected) => {
  // Fields that a row leaves out come from the default record, so a row shows just what matters to
  // it.
  const evidence = { classifier, record: { ...DEFAULT_RECORD, ...record }, crashEvidence, recoveryCleanSessions: 3 }
  const { tier, source, probation } = resolveBootTier(evidence)
  // A decision without probation adds nothing to the text, not even a space.
  expect([tier, source, probation && 'P'].filter(Boolean).join(' ')).toBe(expected)
})

test('a run counts as crashed only if it ended in front of the viewer and in distress', () => {
  // A session begins as "dirty" with no distress. The exit alone therefore proves no crash.
  const calm = beginSession(DEFAULT_RECORD, 'high')
  // Lowers the tier to "balanced" and raises the distress count to 1, while startTier stays
  // "high".
  const strained = withDistress(calm, 'balanced')
  expect(finalizePreviousSession(calm).crashEvidence).toBe(false)
  expect(finalizePreviousSession(withSession(strained, { exit: 'clean' })).crashEvidence).toBe(false)
  // Ten earlier runs and this one make eleven. The history keeps the last ten, so the oldest
  // "lite" run drops out and nine remain before the new summary.
  const { record, crashEvidence } = finalizePreviousSession({ ...strained, history: runs(10, 'lite') })
  expect(crashEvidence).toBe(true)
  expect(record).toMatchObject({ lastTier: 'balanced', currentSession: null })
  const last = { startTier: 'high', endTier: 'balanced', distressCount: 1, cleanExit: false }
  expect(record.history).toEqual([...runs(9, 'lite'), last])
})
