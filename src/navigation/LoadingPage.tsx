import { useEffect, useState } from 'react'
import { isTV } from '../app/device/platform'
import { s } from '../app/layout/sizes'
import { Navigation } from '../app/routes/navigation'
import { useDeviceStore } from '../app/stores/deviceStore'
import { getTranslation } from '../app/texts/texts'
import { AppBackground } from '../components/AppBackground'
import { FormButton } from '../components/buttons/FormButton'
import { PlainText } from '../components/texts/PlainText'
import { FocusPressable } from '../focus/FocusPressable'
import { ActivityIndicator, View } from '../focus/primitives'
import { useAppBackground } from '../styles/branding'
import { ON_PAGE_COLOR, usePageColors } from '../styles/pageColors'

const LATE_MS = 1000

/** Stands for a page whose code is still being loaded. It holds the focus, which would otherwise open the menu. */
export function LoadingPage() {
  const background = useAppBackground()
  return (
    <View style={[usePageColors(background), { flex: 1 }]}>
      <AppBackground background={background} isOwn={false} />
      {isTV() ? (
        <FocusPressable focusOptions={HOLDS_FOCUS} style={{ flex: 1 }}>
          <LateNotice />
        </FocusPressable>
      ) : (
        <LateNotice />
      )}
    </View>
  )
}

const HOLDS_FOCUS = {
  focusKey: 'page-loading',
  hasPreferredFocus: true,
  isPlaceholder: true,
  nextFocusLeft: 'side-menu',
  nextFocusUp: 'top-menu',
}

/** If it takes long, the page says so and offers the way back. */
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
        <PlainText size="text-2xl" bold>
          {getTranslation('no_internet')}
        </PlainText>
      )}
      <ActivityIndicator color={ON_PAGE_COLOR} />
      {/* Televisions have a key for it. */}
      {!isTV() && Navigation.canGoBack() && <FormButton label="back" width={s(160)} onPress={Navigation.goBack} />}
    </View>
  )
}
