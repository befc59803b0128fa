import type { KeyboardEvent } from 'react'
import { FocusPressable } from '../../focus/FocusPressable'
import { StyleSheet } from '../../focus/primitives'

/** At a computer Tab shows the controls and keeps them there, as the mouse does. Without any to go to, it stays in the page. */
export const onTab = (show: () => void, staysInPage: boolean) => (event: KeyboardEvent) => {
  if (event.key !== 'Tab') return
  if (staysInPage) event.preventDefault()
  show()
}

/** The picture itself has the focus while nothing is drawn over it. */
export const PictureFocus = () => (
  <FocusPressable
    focusOptions={{ focusKey: 'player-picture', standsIn: true, hasPreferredFocus: true }}
    style={StyleSheet.absoluteFill}
  />
)
