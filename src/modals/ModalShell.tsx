import type { ReactNode } from 'react'
import { usePerfFlag } from '../app/performance/performanceFlags'
import { useBackHandler } from '../app/routes/backHandler'
import { useCurrentScreenName } from '../app/routes/currentScreen'
import { FadeIn } from '../components/FadeIn'
import { overlayHostFor } from '../components/overlayHostFor'
import { Overlay } from '../focus/Overlay'
import { StyleSheet, View } from '../focus/primitives'
import { Screen } from '../focus/Screen'

export type ModalShellProps = {
  /** After the back key, and after a press beside the content. */
  onClose: () => void
  /** Stays out of the player's own overlay host. */
  bypassPlayerPortal?: boolean
  /** Draws into this overlay host, on whatever route. */
  portalHostName?: string
  children: ReactNode
}

/** Dims the page and holds the focus until the dialog goes. */
export function ModalShell({ onClose, bypassPlayerPortal, portalHostName, children }: ModalShellProps) {
  const playerHost = overlayHostFor(useCurrentScreenName())
  const fades = usePerfFlag('chromeAnimations')
  useBackHandler(() => {
    onClose()
    return true
  }, [onClose])
  return (
    <Overlay hostName={portalHostName ?? (bypassPlayerPortal ? undefined : playerHost)}>
      <FadeIn duration={fades ? 500 : 0} style={layer}>
        <View style={StyleSheet.absoluteFill} onClick={onClose} />
        <Screen style={content}>{children}</Screen>
      </FadeIn>
    </Overlay>
  )
}

const layer = {
  ...StyleSheet.absoluteFill,
  alignItems: 'center',
  justifyContent: 'center',
  backgroundColor: 'rgba(0, 0, 0, 0.6)',
} as const
const content = { alignItems: 'center', maxWidth: '100%', maxHeight: '100%' } as const
