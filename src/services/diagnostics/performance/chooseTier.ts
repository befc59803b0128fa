import { debugSwitches } from '../../../base/app/deployment/debugSwitches'
import { appStore } from '../../../base/app/stores/appStore'
import { removeItem } from '../../../base/app/stores/jsonStorage'
import { type DeviceSignals, performanceStore } from '../../../base/app/stores/performanceStore'
import { onAppState } from '../../../base/host/appState'
import { classify, type TierClassification } from './classify'
import { applyTier, performanceSession, updatePerfRecord } from './currentTier'
import { gatherDeviceSignals } from './deviceSignals'
import { loadDevicesCatalog, PERF_DEVICES_KEY } from './devicesCatalog'
import { getHarness } from './harness'
import {
  beginSession,
  finalizePreviousSession,
  loadPerfRecord,
  PERF_RECORD_KEY,
  type PerfRecord,
  resolveBootTier,
  savePerfRecord,
  withSession,
} from './record'
import { type PerfConfig, readPerformanceConfig } from './tierConfig'

export async function chooseTier(): Promise<void> {
  const { FORCE_PERF_ENABLED, SHOW_PERF_DEBUG, RESET_PERF_STATE_ON_BOOT } = debugSwitches().performance ?? {}
  const harness = getHarness()
  const operatorConfig = readPerformanceConfig(appStore.getState().application.settings)
  const config: PerfConfig = {
    ...operatorConfig,
    enabled: operatorConfig.enabled || FORCE_PERF_ENABLED === true || harness !== undefined,
    thresholds: { ...operatorConfig.thresholds, ...harness?.thresholdOverrides },
  }
  performanceSession.config = config
  if (!config.enabled) {
    if (SHOW_PERF_DEBUG) await classifyDevice(config)
    return
  }
  if (harness?.resetPersistedStateOnBoot || RESET_PERF_STATE_ON_BOOT) {
    await removeItem(PERF_RECORD_KEY)
    await removeItem(PERF_DEVICES_KEY)
  }
  if (harness?.seedRecord) await savePerfRecord(harness.seedRecord as PerfRecord)

  const [classifier, stored] = await Promise.all([classifyDevice(config, harness?.spoofSignals), loadPerfRecord()])
  const { record, crashEvidence } = finalizePreviousSession(stored)
  const { recoveryCleanSessions } = config.thresholds
  const boot = resolveBootTier({ classifier, record, crashEvidence, recoveryCleanSessions })
  performanceSession.record = record
  updatePerfRecord(record => beginSession(record, boot.tier))

  performanceStore.setState({ enabled: true })
  const isClassified = ['catalog', 'backend-pin', 'classifier'].includes(boot.source)
  if (harness?.forceTier) applyTier(harness.forceTier, 'dev-override')
  else if (harness?.forceProbation) applyTier('high', 'probation', { probation: true })
  else applyTier(boot.tier, boot.source, { ...boot, sourceDetail: (isClassified && classifier.name) || null })

  // If the application crashes while it is visible, the stored session stays "dirty".
  onAppState(state => updatePerfRecord(record => withSession(record, { exit: state === 'active' ? 'dirty' : 'clean' })))
}

async function classifyDevice({ buckets }: PerfConfig, spoofed?: Partial<DeviceSignals>): Promise<TierClassification> {
  const [gathered, catalog] = await Promise.all([gatherDeviceSignals(), loadDevicesCatalog()])
  const signals = { ...gathered, ...spoofed }
  const classification = classify(signals, buckets, catalog)
  const { tier, source, name = null } = classification
  performanceStore.setState({
    signals,
    diagnostics: {
      classifierSource: source,
      catalogGroup: source === 'catalog' ? name : null,
      bucketName: source === 'bucket' ? name : null,
      classifiedTier: tier,
      catalogLoaded: catalog !== undefined,
    },
  })
  return classification
}
