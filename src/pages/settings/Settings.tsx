import { useState } from 'react'
import { runAccountAction } from '../../account/service/accountActions'
import { isPhone } from '../../app/device/platform'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { useNetworkContext } from '../../content/connection/network'
import { getFocusOptions } from '../../screen/focusOptions'
import { useHideSplitTop } from '../../screen/scrolling/useHideSplitTop'
import { PhoneSettings } from './PhoneSettings'
import { renderSettings } from './settingsEntries'
import { WideSettings } from './WideSettings'

/** The settings page, which the menu entry "Account" opens. */
export function Settings() {
  const { connected } = useNetworkContext()
  // Computed once, so that no entry disappears while it has the focus.
  const [entries] = useState(() => renderSettings(connected))
  useHideSplitTop()

  const Layout = isPhone() ? PhoneSettings : WideSettings
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
      <Layout entries={entries} onAction={runAccountAction} />
    </ScreenWrapper>
  )
}
