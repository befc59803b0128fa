import { isTV } from '../../app/device/platform'
import { s } from '../../app/layout/sizes'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { PageType } from '../../diagnostics/service/reports/reportTypes'
import { View } from '../../focus/primitives'
import { getFocusOptions } from '../../screen/focusOptions'
import { usePageTypeReport } from '../../screen/usePageReport'
import { SettingsHeaderCard } from '../settings/SettingsHeaderCard'

/** Explains how a subscription is renewed. */
export function Renewal() {
  usePageTypeReport(PageType.RENEWAL)
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('settings-screen')}>
      <View testID="renewal_view_container" style={{ flex: 1 }}>
        <SettingsHeaderCard titleKey="renewals" subtitleKey="renew_info" testID="renewal_renewal_info_view_container" />
        <View testID="renewal_view_container_3" style={{ flex: 1, marginBottom: isTV() ? 0 : s(30) }} />
      </View>
    </ScreenWrapper>
  )
}
