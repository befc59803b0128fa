import { expect, test } from 'vitest'
import type { TierClassification } from './classify'
import {
  beginSession,
  DEFAULT_PERF_RECORD,
  finalizePreviousSession,
  type PerfRecord,
  resolveBootTier,
  withDistress,
  withSession,
} from './record'

const sessions = (count: number, endTier = 'balanced', distressCount = 0, cleanExit = true) =>
  Array.from({ length: count }, () => ({
    startTier: endTier,
    endTier,
    distressCount,
    cleanExit,
  })) as PerfRecord['history']

const classifiedBy = (source: TierClassification['source'], tier: TierClassification['tier'], pinned = false) => ({
  source,
  tier,
  pinned,
})
const strongDevice = classifiedBy('heuristic', 'high')

test.each<[string, TierClassification, Partial<PerfRecord>, boolean, string]>([
  [
    'a pinned device after a crash',
    classifiedBy('bucket', 'high', true),
    { lastTier: 'lite' },
    true,
    'high backend-pin',
  ],
  ['a crash in distress', strongDevice, { lastTier: 'balanced' }, true, 'lite crash-evidence'],
  ['a crash in the lightest tier', strongDevice, { lastTier: 'lite' }, true, 'lite crash-evidence'],
  ['two calm sessions', strongDevice, { lastTier: 'balanced', history: sessions(2) }, false, 'balanced persisted'],
  [
    'three calm sessions',
    strongDevice,
    { lastTier: 'balanced', history: sessions(3) },
    false,
    'high recovery-attempt P',
  ],
  [
    'three calm sessions after a failed attempt',
    strongDevice,
    { lastTier: 'balanced', history: sessions(3), recoveryFailures: 1 },
    false,
    'balanced persisted',
  ],
  [
    'six calm sessions after a failed attempt',
    strongDevice,
    { lastTier: 'balanced', history: sessions(6), recoveryFailures: 1 },
    false,
    'high recovery-attempt P',
  ],
  [
    'ten calm sessions after two failed attempts',
    strongDevice,
    { lastTier: 'balanced', history: sessions(10), recoveryFailures: 2 },
    false,
    'balanced persisted',
  ],
  [
    'a session in another tier',
    strongDevice,
    { lastTier: 'balanced', history: [...sessions(2), ...sessions(1, 'lite')] },
    false,
    'balanced persisted',
  ],
  [
    'a session that crashed',
    strongDevice,
    { lastTier: 'lite', history: [...sessions(1, 'lite', 0, false), ...sessions(2, 'lite')] },
    false,
    'lite persisted',
  ],
  ['a first start of an unknown device', classifiedBy('unknown', null), {}, false, 'high probation P'],
  [
    'an unknown device that has passed its probation',
    classifiedBy('unknown', null),
    { lastTier: 'high', probationPassed: true },
    false,
    'high persisted',
  ],
  ['a first start', classifiedBy('heuristic', 'balanced'), {}, false, 'balanced classifier'],
  ['a first start of a catalogued device', classifiedBy('catalog', 'lite'), {}, false, 'lite catalog'],
  [
    'a guessed tier after a passed probation',
    classifiedBy('heuristic', 'lite'),
    { lastTier: 'high', probationPassed: true },
    false,
    'high persisted',
  ],
  [
    'a tier from the catalogue after a passed probation',
    classifiedBy('catalog', 'lite'),
    { lastTier: 'high', probationPassed: true },
    false,
    'lite catalog',
  ],
  [
    'a tier from the catalogue after a confirmed higher tier',
    classifiedBy('catalog', 'lite'),
    { lastTier: 'high', probationPassed: true, highConfirmedByRecovery: true },
    false,
    'high persisted',
  ],
])('chooses the start tier for %s', (_, classifier, record, crashEvidence, expected) => {
  const evidence = {
    classifier,
    record: { ...DEFAULT_PERF_RECORD, ...record },
    crashEvidence,
    recoveryCleanSessions: 3,
  }
  const { tier, source, probation } = resolveBootTier(evidence)
  expect([tier, source, probation && 'P'].filter(Boolean).join(' ')).toBe(expected)
})

test('a session only counts as crashed if it ended in front of the viewer and in distress', () => {
  const calm = beginSession(DEFAULT_PERF_RECORD, 'high')
  const strained = withDistress(calm, 'balanced')
  expect(finalizePreviousSession(calm).crashEvidence).toBe(false)
  expect(finalizePreviousSession(withSession(strained, { exit: 'clean' })).crashEvidence).toBe(false)
  const { record, crashEvidence } = finalizePreviousSession({ ...strained, history: sessions(10, 'lite') })
  expect(crashEvidence).toBe(true)
  expect(record).toMatchObject({ lastTier: 'balanced', currentSession: null })
  const last = { startTier: 'high', endTier: 'balanced', distressCount: 1, cleanExit: false }
  expect(record.history).toEqual([...sessions(9, 'lite'), last])
})
