import type { KeyboardEvent } from 'react'
import { isTV, isWebBased } from '../../app/device/platform'
import { FocusPressable } from '../../focus/FocusPressable'
import { isUsingTouch } from '../../focus/moving/touch'
import { StyleSheet } from '../../focus/primitives'

/** At a computer Tab shows the controls and keeps them there, as the mouse does. Without any to go to, it stays in the page. */
export const showControlsOnTab = (show: () => void, staysInPage: boolean) => (event: KeyboardEvent) => {
  if (event.key !== 'Tab') return
  if (staysInPage) event.preventDefault()
  show()
}

/**
 * A mouse that moves shows the controls. A browser tells a tap as a move of the mouse first: controls that came by it
 * would be pressed by the same tap.
 */
export const showControlsOnMouseMove = (show: () => void, isShown: () => boolean) =>
  isWebBased()
    ? () => {
        if (isShown() || !isUsingTouch()) show()
      }
    : undefined

/**
 * The picture itself has the focus while nothing is drawn over it. For a screen reader it is the button that brings the
 * controls back: the press reaches the box around it. A television, which reads out each focus, has its keys for that.
 */
export const VideoFocusTarget = ({ title }: { title: string | undefined }) => (
  <FocusPressable
    {...(!isTV() && { role: 'button', accessibilityLabel: title })}
    focusOptions={{ focusKey: 'player-picture', isPlaceholder: true, hasPreferredFocus: true }}
    style={StyleSheet.absoluteFill}
  />
)
