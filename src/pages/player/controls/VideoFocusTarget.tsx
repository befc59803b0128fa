import type { KeyboardEvent } from 'react'
import { isTV, isWebBased } from '../../../base/app/device/platform'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { isUsingTouch } from '../../../kit/focus/moving/touch'
import { StyleSheet } from '../../../kit/focus/primitives'

/**
 * On a computer, Tab shows the controls, as moving the mouse does. With `staysInPage` there is no control to focus yet,
 * so the browser mustn't move the focus out of the page.
 */
export const showControlsOnTab = (show: () => void, staysInPage: boolean) => (event: KeyboardEvent) => {
  if (event.key !== 'Tab') return
  if (staysInPage) event.preventDefault()
  show()
}

/**
 * Shows the controls when the mouse moves. The `mousemove` that a browser sends before the click of a tap is ignored:
 * the click would press one of the new controls.
 */
export const showControlsOnMouseMove = (show: () => void, isShown: () => boolean) =>
  isWebBased()
    ? () => {
        if (isShown() || !isUsingTouch()) show()
      }
    : undefined

/**
 * Has the focus while no control is visible. Except on televisions, it is a button for screen readers, whose click
 * bubbles to the parent and shows the controls.
 */
export const VideoFocusTarget = ({ title }: { title: string | undefined }) => (
  <FocusPressable
    {...(!isTV() && { role: 'button', accessibilityLabel: title })}
    focusOptions={{ focusKey: 'player-picture', isPlaceholder: true, hasPreferredFocus: true }}
    style={StyleSheet.absoluteFill}
  />
)
