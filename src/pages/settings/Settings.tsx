import { useState } from 'react'
import { isPhone } from '../../base/app/device/platform'
import { getFocusOptions } from '../../elements/screen/focusOptions'
import { useHideSplitTop } from '../../elements/screen/scrolling/useHideSplitTop'
import { ScreenWrapper } from '../../kit/components/ScreenWrapper'
import { runAccountAction } from '../../services/account/accountActions'
import { useNetworkContext } from '../../services/content/connection/network'
import { renderSettings } from './entries'
import { PhoneSettings } from './PhoneSettings'
import { WideSettings } from './WideSettings'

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
