import { useState } from 'react'
import { isPhone, isWeb } from '../../base/app/device/platform'
import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { QrCode } from '../../kit/components/QrCode'
import { Text } from '../../kit/components/texts/Text'
import { View } from '../../kit/focus/primitives'
import { getBugReportHotkeyLabel } from '../../services/diagnostics/trace/hotkey'
import { useCompanionPairing } from '../../services/diagnostics/trace/useCompanion'
import { SettingsCard } from '../settings/cards/SettingsCard'
import { useSettingsTextColor } from '../settings/cards/SettingsRow'

/** Pairs a tester's second device for bug reports. */
export function CompactQRCard() {
  const { pairUrl } = useCompanionPairing()
  const [hotkey] = useState(() => (isWeb() ? getBugReportHotkeyLabel() : undefined))
  const color = useSettingsTextColor()
  const size = s(isPhone() ? 96 : 110)
  const small = { color, fontSize: getFontSize('text-sm') }
  return (
    <SettingsCard testID="about_bug_report_card" accessibilityLabel="Bug Report">
      <Text testID="about_bug_report_text_label" style={{ color, fontSize: getFontSize('text-lg'), fontWeight: 600 }}>
        Bug Report
      </Text>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: s(12), marginTop: s(10) }}>
        <View
          testID="about_bug_report_qr_view"
          style={{
            flexShrink: 0,
            width: size + s(12),
            height: size + s(12),
            padding: s(6),
            borderRadius: s(6),
            backgroundColor: '#ffffff',
          }}
        >
          {pairUrl && <QrCode value={pairUrl} size={size} color="#000000" />}
        </View>
        <Text
          testID="about_bug_report_url_text_label"
          numberOfLines={3}
          style={{ ...small, flex: 1, minWidth: 0, overflowWrap: 'anywhere' }}
        >
          {pairUrl ?? '…'}
        </Text>
      </View>
      {hotkey && (
        <Text testID="about_bug_report_hotkey_text_label" style={{ ...small, marginTop: s(10) }}>
          {`Or press ${hotkey} to report manually.`}
        </Text>
      )}
    </SettingsCard>
  )
}
