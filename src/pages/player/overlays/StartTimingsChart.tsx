// For developers: how long the steps of a start took.
import { useState } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { getRealWidth, s } from '../../../base/app/layout/sizes'
import { useBackHandler } from '../../../base/app/routes/backHandler'
import { playerStore, usePlayerStore } from '../../../base/app/stores/playerStore'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { Overlay } from '../../../kit/focus/Overlay'
import { ActivityIndicator, StyleSheet, View } from '../../../kit/focus/primitives'
import { PlayerText } from '../PlayerText'
import type { Session } from '../session/session'
import type { StartTimings } from '../session/startTimings'

export function StartTimingsChart({ session }: { session: Session }) {
  const isOn = usePlayerStore(state => state.debugMode)
  const { measuredSince, startTimings } = session.store()
  const [dismissedStart, dismissStart] = useState<number>()
  if (!isOn || measuredSince === undefined || measuredSince === dismissedStart) return null
  return <DebugWindow key={measuredSince} times={startTimings} onClose={() => dismissStart(measuredSince)} />
}

function DebugWindow({ times, onClose }: { times: StartTimings | undefined; onClose: () => void }) {
  useBackHandler(() => {
    onClose()
    return true
  }, [onClose])
  const button = (focusKey: string, label: string, onPress: () => void) => (
    <ButtonFrame
      accessibilityLabel={label}
      focusOptions={{ focusKey }}
      hasPreferredFocus={focusKey === 'debug-exit-button'}
      onPress={onPress}
      style={{ height: s(36), paddingHorizontal: s(16), borderRadius: s(4), backgroundColor: '#ffffff26' }}
    >
      <PlayerText size="text-base">{label}</PlayerText>
    </ButtonFrame>
  )
  return (
    <Overlay onError={onClose}>
      <View testID="player_start_chart" style={[StyleSheet.absoluteFill, { backgroundColor: '#000000e6' }]}>
        {times ? <Times {...times} /> : <Waiting />}
        <FocusGroup
          trapFocusLeft
          trapFocusRight
          style={{ position: 'absolute', top: s(20), right: s(100), flexDirection: 'row', gap: s(10) }}
        >
          {button('debug-exit-button', 'Close', onClose)}
          {button('debug-disable-button', 'Disable debug mode', () => playerStore.setState({ debugMode: false }))}
        </FocusGroup>
      </View>
    </Overlay>
  )
}

const Waiting = () => (
  <View style={[StyleSheet.absoluteFill, { alignItems: 'center', justifyContent: 'center' }]}>
    <ActivityIndicator color="#ffffff" />
  </View>
)

const TITLE_WIDTH = 150

function Times({ lines, bars, span }: StartTimings) {
  const scale = span > 0 ? (getRealWidth() * 0.9 - s(TITLE_WIDTH)) / span : 0
  return (
    <View style={{ flex: 1, padding: s(20) }}>
      {lines.map(([label, duration]) => (
        <PlayerText key={label} size="text-sm">
          {`${label}: ${(duration / 1000).toFixed(2)}s/${duration}ms`}
        </PlayerText>
      ))}
      <View style={{ height: s(20) }} />
      {bars.map(({ title, from, duration }) => (
        <View key={title} style={{ flexDirection: 'row', alignItems: 'center', height: 1.5 * getFontSize('text-sm') }}>
          <PlayerText size="text-sm" numberOfLines={1} style={{ width: s(TITLE_WIDTH) }}>
            {title}
          </PlayerText>
          <View
            style={{ width: duration * scale, height: s(5), marginLeft: from * scale, backgroundColor: '#ffffff' }}
          />
        </View>
      ))}
    </View>
  )
}
