import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { type PerformanceState, usePerformanceStore } from '../../base/app/stores/performanceStore'
import { Text } from '../../kit/components/texts/Text'
import { View } from '../../kit/focus/primitives'

/** Shows the performance tier, why it was chosen, and what is known about the device. */
export function PerfPanel() {
  const state = usePerformanceStore()
  return (
    <View
      testID="perf_badge_view_container"
      pointerEvents="none"
      style={{
        position: 'fixed',
        top: s(8),
        left: s(8),
        zIndex: 10_000,
        minWidth: s(180),
        maxWidth: s(280),
        padding: s(8),
        borderRadius: s(4),
        backgroundColor: '#000000e6',
      }}
    >
      <Text testID="perf_badge_text_label" style={{ color: '#ffffff', fontSize: getFontSize('text-sm') }}>
        {perfSummary(state)}
      </Text>
      {state.enabled || state.signals ? (
        perfRows(state).map(row => <Row key={row[0]} row={row} />)
      ) : (
        <Text style={dimStyle()}>perf system disabled</Text>
      )}
    </View>
  )
}

type Value = string | number | null | undefined

export function perfSummary({ tier, source, sourceDetail, distressCount, probation }: PerformanceState): string {
  const reason = sourceDetail ? `${source}:${sourceDetail}` : source
  return [tier, reason, `d${distressCount}`, probation && 'P'].filter(Boolean).join(' · ')
}

export function perfRows({ signals, diagnostics }: PerformanceState): [label: string, value: Value][] {
  const memory = signals?.totalRamMb ?? undefined
  const rows: [string, Value][] = [
    ['platform', signals?.platform],
    ['model', signals?.model],
    ['RAM', memory === undefined ? undefined : `${memory} MB`],
    ['cores', signals?.cpuCores],
    ['year', signals?.deviceYear],
    ['OS ver', signals?.osVersion],
    ['set-top-box', signals && (signals.isSetTopBox ? 'yes' : 'no')],
    ['classifier', diagnostics?.classifierSource],
    ['devices.json', diagnostics && catalogFact(diagnostics)],
  ]
  return diagnostics?.bucketName ? [...rows, ['bucket', diagnostics.bucketName]] : rows
}

function catalogFact(diagnostics: NonNullable<PerformanceState['diagnostics']>): string {
  const { catalogGroup, classifiedTier, catalogLoaded } = diagnostics
  if (catalogGroup) return `${catalogGroup} → ${classifiedTier}`
  return catalogLoaded ? 'no group match' : 'catalog unavailable'
}

const dimStyle = () => ({ color: '#ffffff99', fontSize: getFontSize('text-xs'), flexShrink: 0 })

function Row({ row: [label, value] }: { row: [label: string, value: Value] }) {
  return (
    <View style={{ flexDirection: 'row', justifyContent: 'space-between', gap: s(12), marginTop: s(2) }}>
      <Text style={dimStyle()}>{label}</Text>
      <Text numberOfLines={1} style={{ color: '#ffffff', fontSize: getFontSize('text-xs'), minWidth: 0 }}>
        {value === undefined || value === null || value === '' ? '—' : value}
      </Text>
    </View>
  )
}
