import type { ReactNode } from 'react'
import { usePerfFlag } from '../app/performance/performanceFlags'
import { useBackHandler } from '../app/routes/backHandler'
import { useCurrentScreenName } from '../app/routes/currentScreen'
import { useFocusEffect, usePreventRemount } from '../app/routes/page'
import { overlayHostFor } from '../components/overlayHostFor'
import { Overlay } from '../focus/Overlay'
import { StyleSheet, View } from '../focus/primitives'
import { Screen } from '../focus/Screen'
import { suspendAutoHide } from '../player/service/controlsAutoHide'
import { DialogLayer } from './DialogLayer'

export type ModalShellProps = {
  /** After the back key, and after a press beside the content. */
  onClose: () => void
  /** Stays out of the player's own overlay host. */
  bypassPlayerPortal?: boolean
  /** Draws into this overlay host, on whatever route. */
  portalHostName?: string
  focusKey?: string
  /** How dark the page gets, from 0 to 1. */
  shade?: number
  /** In pixels: how much the page behind it loses of its sharpness. */
  blur?: number
  closesBeside?: boolean
  /** At the bottom, the content is as wide as the screen; at the right, as high. */
  placement?: 'centre' | 'bottom' | 'right'
  children: ReactNode
}

/** Dims the page and holds the focus until the dialog goes. */
export function ModalShell(props: ModalShellProps) {
  const { onClose, bypassPlayerPortal, portalHostName, focusKey, children } = props
  const { shade = 0.6, blur, closesBeside = true, placement = 'centre' } = props
  const playerHost = overlayHostFor(useCurrentScreenName())
  const fades = usePerfFlag('chromeAnimations')
  useBackHandler(() => {
    onClose()
    return true
  }, [onClose])
  // Of the player that it lies over, and not of one that a notification opens above a page where a dialog still waits.
  useFocusEffect(suspendAutoHide)
  usePreventRemount()
  return (
    <Overlay hostName={portalHostName ?? (bypassPlayerPortal ? undefined : playerHost)} onError={onClose}>
      <DialogLayer
        duration={fades ? FADE_MS[placement] : 0}
        style={[
          layer,
          { backgroundColor: `rgba(0, 0, 0, ${shade})`, backdropFilter: blur ? `blur(${blur}px)` : undefined },
        ]}
      >
        <View style={StyleSheet.absoluteFill} onClick={closesBeside ? onClose : undefined} />
        <Screen focusOptions={{ focusKey }} style={CONTENT[placement]}>
          {children}
        </Screen>
      </DialogLayer>
    </Overlay>
  )
}

const layer = {
  ...StyleSheet.absoluteFill,
  alignItems: 'center',
  justifyContent: 'center',
  overflow: 'hidden',
} as const
const FADE_MS = { centre: 500, bottom: 150, right: 250 }
const CONTENT = {
  centre: { alignItems: 'center', maxWidth: '100%', maxHeight: '100%' },
  bottom: { width: '100%', maxHeight: '100%', marginTop: 'auto' },
  right: { height: '100%', alignSelf: 'flex-end' },
} as const
