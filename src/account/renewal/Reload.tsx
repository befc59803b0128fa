import { useEffect, useRef, useState } from 'react'
import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { useAppStore } from '../../app/stores/appStore'
import { useTranslation } from '../../app/texts/useTranslation'
import { Text } from '../../components/texts/Text'
import { Overlay } from '../../focus/Overlay'
import { ActivityIndicator, StyleSheet, View } from '../../focus/primitives'
import { useGlobalStyles } from '../../styles/globalStyles'
import { renewContent } from '../service/renewal'
import { isRenewalDue } from '../service/renewalDue'

const LONGEST_PASS_MS = 300_000
const RETRY_MS = 15_000

/** Reads anew what has grown old: when the screen opens, and each time that `refreshNonce` counts on. */
export function Reload({ refreshNonce = 0 }: { refreshNonce?: number }) {
  const translate = useTranslation()
  const modalId = useAppStore(state => state.application.theme?.modals?.exit)
  const backgroundColor = useGlobalStyles().getModal(modalId).background_color
  const [isBusy, setBusy] = useState(false)
  const startedAt = useRef(0)
  const lastPass = useRef(0)
  const [tries, setTries] = useState(0)

  // biome-ignore lint/correctness/useExhaustiveDependencies: each count asks again
  useEffect(() => {
    if (startedAt.current && Date.now() - startedAt.current < LONGEST_PASS_MS) return
    startedAt.current = Date.now()
    const pass = ++lastPass.current
    const isCurrent = () => pass === lastPass.current
    void renewContent(isCurrent, setBusy)
      .catch(() => {})
      .then(() => {
        if (!isCurrent()) return
        startedAt.current = 0
        setBusy(false)
        // A device that wakes up may find its network a moment later.
        if (tries === 0 && isRenewalDue()) setTimeout(setTries, RETRY_MS, 1)
      })
  }, [refreshNonce, tries])
  useEffect(
    () => () => {
      lastPass.current += 1
    },
    [],
  )

  if (!isBusy) return null
  return (
    <Overlay>
      <View
        testID="reload_view_container"
        style={{ ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', ...dimmed }}
      >
        <View
          testID="reload_loading_view_container"
          style={{ alignItems: 'center', gap: s(16), padding: s(28), borderRadius: s(12), backgroundColor }}
        >
          <ActivityIndicator color="#ffffff" />
          <Text
            testID="reload_text_label"
            style={{ color: '#ffffff', fontSize: getFontSize('text-lg'), fontWeight: 'bold', textAlign: 'center' }}
          >
            {translate('refresh_content')}
          </Text>
        </View>
      </View>
    </Overlay>
  )
}

const dimmed = { backgroundColor: 'rgba(0, 0, 0, 0.5)' }
