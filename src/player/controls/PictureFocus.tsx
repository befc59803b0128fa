import type { KeyboardEvent } from 'react'
import { isTV, isWebBased } from '../../app/device/platform'
import { FocusPressable } from '../../focus/FocusPressable'
import { isTouched } from '../../focus/moving/touch'
import { StyleSheet } from '../../focus/primitives'

/** At a computer Tab shows the controls and keeps them there, as the mouse does. Without any to go to, it stays in the page. */
export const onTab = (show: () => void, staysInPage: boolean) => (event: KeyboardEvent) => {
  if (event.key !== 'Tab') return
  if (staysInPage) event.preventDefault()
  show()
}

/**
 * A mouse that moves shows the controls. A browser tells a tap as a move of the mouse first: controls that came by it
 * would be pressed by the same tap.
 */
export const onMouse = (show: () => void, isShown: () => boolean) =>
  isWebBased()
    ? () => {
        if (isShown() || !isTouched()) show()
      }
    : undefined

/**
 * The picture itself has the focus while nothing is drawn over it. For a screen reader it is the button that brings the
 * controls back: the press reaches the box around it. A television, which reads out each focus, has its keys for that.
 */
export const PictureFocus = ({ title }: { title: string | undefined }) => (
  <FocusPressable
    {...(!isTV() && { role: 'button', accessibilityLabel: title })}
    focusOptions={{ focusKey: 'player-picture', standsIn: true, hasPreferredFocus: true }}
    style={StyleSheet.absoluteFill}
  />
)
