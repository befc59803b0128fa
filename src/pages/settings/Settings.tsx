import { useState } from 'react'
import { isPhone } from '../../app/device/platform'
import { useAudioPlayerContext } from '../../audio/service/audioPlayerContext'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { useNetworkContext } from '../../content/connection/network'
import { getFocusOptions } from '../../screen/focusOptions'
import { useHideSplitTop } from '../../screen/scrolling/useHideSplitTop'
import { runAccountAction } from './accountActions'
import { PhoneSettings } from './PhoneSettings'
import { renderSettings, type SettingsAction } from './settingsEntries'
import { WideSettings } from './WideSettings'

/** What the menu's entry "Account" opens. */
export function Settings() {
  const { connected } = useNetworkContext()
  const { destroyPlayer } = useAudioPlayerContext()
  // Entries don't come and go under the focus.
  const [entries] = useState(() => renderSettings(connected))
  useHideSplitTop()

  const onAction = (action: SettingsAction) => runAccountAction(action, destroyPlayer)
  const Layout = isPhone() ? PhoneSettings : WideSettings
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
      {entries.length > 0 && <Layout entries={entries} onAction={onAction} />}
    </ScreenWrapper>
  )
}
