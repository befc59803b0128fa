import type { KeyboardEvent } from 'react'
import { isTV, isWebBased } from '../../../base/app/device/platform'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { isUsingTouch } from '../../../kit/focus/moving/touch'
import { StyleSheet } from '../../../kit/focus/primitives'

/** `staysInPage`: keeps the browser from moving the focus out of the document. */
export const showControlsOnTab = (show: () => void, staysInPage: boolean) => (event: KeyboardEvent) => {
  if (event.key !== 'Tab') return
  if (staysInPage) event.preventDefault()
  show()
}

/**
 * While the controls are hidden, the `mousemove` before the click of a tap must not show them: the click could press
 * one of them.
 */
export const showControlsOnMouseMove = (show: () => void, isShown: () => boolean) =>
  isWebBased()
    ? () => {
        if (isShown() || !isUsingTouch()) show()
      }
    : undefined

/** Covers the player to hold the focus while the controls are hidden. Its clicks bubble to the parent. */
export const VideoFocusTarget = ({ title }: { title: string | undefined }) => (
  <FocusPressable
    {...(!isTV() && { role: 'button', accessibilityLabel: title })}
    focusOptions={{ focusKey: 'player-picture', isPlaceholder: true, hasPreferredFocus: true }}
    style={StyleSheet.absoluteFill}
  />
)
