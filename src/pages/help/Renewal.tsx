/*
 * Shows a card with the title and explanation of renewals and reports the page type, leaving the
 * rest of the screen empty.
 */
import { isTV } from '../../base/app/device/platform'
import { s } from '../../base/app/layout/sizes'
import { getFocusOptions } from '../../elements/screen/focusOptions'
import { usePageTypeReport } from '../../elements/screen/usePageReport'
import { ScreenWrapper } from '../../kit/components/ScreenWrapper'
import { View } from '../../kit/focus/primitives'
import { PageType } from '../../services/diagnostics/reports/reportTypes'
import { SettingsHeaderCard } from '../settings/SettingsHeaderCard'

/** Explains how a subscription is renewed. */
export function Renewal() {
  // The empty view under the card fills the remaining height and keeps a scaled margin of 30 at
  // the bottom, except on TV, where it is 0.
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
