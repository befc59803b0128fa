import type { ReactNode } from 'react'
import { usePerfFlag } from '../../base/app/performance/performanceFlags'
import { useBackHandler } from '../../base/app/routes/backHandler'
import { useCurrentScreenName } from '../../base/app/routes/currentScreen'
import { useFocusEffect, usePreventRemount } from '../../base/app/routes/page'
import { suspendAutoHide } from '../../services/player/controlsAutoHide'
import { overlayHostName } from '../components/overlayHostName'
import { Overlay } from '../focus/Overlay'
import { StyleSheet, View } from '../focus/primitives'
import { Screen } from '../focus/Screen'
import { DialogLayer } from './DialogLayer'

export type ModalShellProps = {
  /**
   * Called on the back key, on a press beside the content (see `closesOnOutsidePress`), and after an error in the
   * content.
   */
  onClose: () => void
  /** Renders the dialog into the root overlay host, even over a player. */
  bypassPlayerPortal?: boolean
  /** Renders the dialog into this overlay host, whatever the route is. */
  portalHostName?: string
  focusKey?: string
  /** Opacity of the dark backdrop, from 0 to 1. */
  backdropOpacity?: number
  /** Blur radius of the page behind the dialog, in pixels. */
  blur?: number
  closesOnOutsidePress?: boolean
  /** With "bottom" the content is as wide as the backdrop, with "right" as high. */
  placement?: 'centre' | 'bottom' | 'right'
  children: ReactNode
}

export function ModalShell(props: ModalShellProps) {
  const { onClose, bypassPlayerPortal, portalHostName, focusKey, children } = props
  const { backdropOpacity = 0.6, blur, closesOnOutsidePress = true, placement = 'centre' } = props
  const playerHost = overlayHostName(useCurrentScreenName())
  const isAnimated = usePerfFlag('chromeAnimations')
  useBackHandler(() => {
    onClose()
    return true
  }, [onClose])
  // Keeps the controls of a player below the dialog visible.
  useFocusEffect(suspendAutoHide)
  usePreventRemount()
  return (
    <Overlay hostName={portalHostName ?? (bypassPlayerPortal ? undefined : playerHost)} onError={onClose}>
      <DialogLayer
        duration={isAnimated ? FADE_MS[placement] : 0}
        style={[
          layer,
          {
            backgroundColor: `rgba(0, 0, 0, ${backdropOpacity})`,
            backdropFilter: blur ? `blur(${blur}px)` : undefined,
          },
        ]}
      >
        <View
          style={StyleSheet.absoluteFill}
          // `detail` is 2 for the second half of a double click, whose first half may have opened the dialog.
          onClick={({ detail }) => closesOnOutsidePress && detail < 2 && onClose()}
        />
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
