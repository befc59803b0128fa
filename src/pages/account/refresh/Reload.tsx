import { useEffect, useState } from 'react'
import { backoffDelay } from '../../../base/app/clocks/jitter'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { Text } from '../../../kit/components/texts/Text'
import { Overlay } from '../../../kit/focus/Overlay'
import { ActivityIndicator, StyleSheet, View } from '../../../kit/focus/primitives'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { ON_PAGE_COLOR, pageColors } from '../../../kit/styles/pageColors'
import { refreshContent } from '../../../services/account/contentRefresh'
import { isCatalogueOld } from '../../../services/account/refreshDue'

const RETRY_MS = 15_000

/** Refreshes outdated guides and catalogues. */
export function Reload() {
  const translate = useTranslation()
  const modalId = useAppStore(state => state.application.theme?.modals?.exit)
  const backgroundColor = useGlobalStyles().getModal(modalId).background_color
  const [isBusy, setBusy] = useState(false)
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)

  useEffect(() => {
    if (!isOnline) return
    let isCurrent = true
    let retry: ReturnType<typeof setTimeout> | undefined
    async function refresh(failures: number): Promise<void> {
      await refreshContent(() => isCurrent, setBusy).catch(() => {})
      if (!isCurrent) return
      setBusy(false)
      if (isCatalogueOld()) retry = setTimeout(refresh, backoffDelay(failures, { first: RETRY_MS }), failures + 1)
    }
    void refresh(0)
    return () => {
      isCurrent = false
      clearTimeout(retry)
      setBusy(false)
    }
  }, [isOnline])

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
          <ActivityIndicator color={ON_PAGE_COLOR} />
          <Text
            testID="reload_text_label"
            style={{ color: ON_PAGE_COLOR, fontSize: getFontSize('text-lg'), fontWeight: 'bold', textAlign: 'center' }}
          >
            {translate('refresh_content')}
          </Text>
        </View>
      </View>
    </Overlay>
  )
}

const dimmed = { backgroundColor: 'rgba(0, 0, 0, 0.5)' }
