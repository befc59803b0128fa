import { useEffect, useState } from 'react'
import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { useAppStore } from '../../app/stores/appStore'
import { useDeviceStore } from '../../app/stores/deviceStore'
import { useTranslation } from '../../app/texts/useTranslation'
import { Text } from '../../components/texts/Text'
import { Overlay } from '../../focus/Overlay'
import { ActivityIndicator, StyleSheet, View } from '../../focus/primitives'
import { useGlobalStyles } from '../../styles/globalStyles'
import { ON_PAGE, pageColors } from '../../styles/pageColors'
import { renewContent } from '../service/renewal'
import { isRenewalDue } from '../service/renewalDue'

const RETRY_MS = 15_000

/** Reads anew what has grown old. Whoever comes back to a page gets a new one. */
export function Reload() {
  const translate = useTranslation()
  const modalId = useAppStore(state => state.application.theme?.modals?.exit)
  const backgroundColor = useGlobalStyles().getModal(modalId).background_color
  const [isBusy, setBusy] = useState(false)
  const [tries, setTries] = useState(0)
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)

  useEffect(() => {
    if (!isOnline) return
    let isCurrent = true
    let retry: ReturnType<typeof setTimeout> | undefined
    void renewContent(() => isCurrent, setBusy)
      .catch(() => {})
      .then(() => {
        if (!isCurrent) return
        setBusy(false)
        // A device that wakes up may find its network a moment later.
        if (tries === 0 && isRenewalDue()) retry = setTimeout(setTries, RETRY_MS, 1)
      })
    return () => {
      isCurrent = false
      clearTimeout(retry)
      setBusy(false)
    }
  }, [tries, isOnline])

  if (!isBusy) return null
  return (
    <Overlay>
      <View
        testID="reload_view_container"
        style={{ ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', ...dimmed }}
      >
        <View
          testID="reload_loading_view_container"
          style={{
            ...pageColors(backgroundColor),
            alignItems: 'center',
            gap: s(16),
            padding: s(28),
            borderRadius: s(12),
            backgroundColor,
          }}
        >
          <ActivityIndicator color={ON_PAGE} />
          <Text
            testID="reload_text_label"
            style={{ color: ON_PAGE, fontSize: getFontSize('text-lg'), fontWeight: 'bold', textAlign: 'center' }}
          >
            {translate('refresh_content')}
          </Text>
        </View>
      </View>
    </Overlay>
  )
}

const dimmed = { backgroundColor: 'rgba(0, 0, 0, 0.5)' }
