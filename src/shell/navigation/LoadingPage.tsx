import { useEffect, useState } from 'react'
import { isTV } from '../../base/app/device/platform'
import { s } from '../../base/app/layout/sizes'
import { Navigation } from '../../base/app/routes/navigation'
import { useDeviceStore } from '../../base/app/stores/deviceStore'
import { getTranslation } from '../../base/app/texts/texts'
import { AppBackground } from '../../kit/components/AppBackground'
import { FormButton } from '../../kit/components/buttons/FormButton'
import { CentredText } from '../../kit/components/texts/CentredText'
import { FocusPressable } from '../../kit/focus/FocusPressable'
import { ActivityIndicator, View } from '../../kit/focus/primitives'
import { useAppBackground } from '../../kit/styles/branding'
import { ON_PAGE_COLOR, usePageColors } from '../../kit/styles/pageColors'

const LATE_MS = 1000

/** On a television, this page holds the focus, which could otherwise move to the menu and open it. */
export function LoadingPage() {
  const background = useAppBackground()
  return (
    <View style={[usePageColors(background), { flex: 1 }]}>
      <AppBackground background={background} isScreenBackground={false} />
      {isTV() ? (
        <FocusPressable focusOptions={FOCUS_OPTIONS} style={{ flex: 1 }}>
          <LateNotice />
        </FocusPressable>
      ) : (
        <LateNotice />
      )}
    </View>
  )
}

const FOCUS_OPTIONS = {
  focusKey: 'page-loading',
  hasPreferredFocus: true,
  isPlaceholder: true,
  nextFocusLeft: 'side-menu',
  nextFocusUp: 'top-menu',
}

/** Shows a spinner if loading takes long. */
function LateNotice() {
  const isConnected = useDeviceStore(state => state.isConnectedToNetwork)
  const [isLate, setLate] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), LATE_MS)
    return () => clearTimeout(timer)
  }, [])
  if (!isLate) return null
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: s(15) }}>
      {!isConnected && (
        <CentredText size="text-2xl" bold>
          {getTranslation('no_internet')}
        </CentredText>
      )}
      <ActivityIndicator color={ON_PAGE_COLOR} />
      {/* Televisions have a back key. */}
      {!isTV() && Navigation.canGoBack() && <FormButton label="back" width={s(160)} onPress={Navigation.goBack} />}
    </View>
  )
}
