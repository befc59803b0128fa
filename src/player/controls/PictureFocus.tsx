import type { KeyboardEvent } from 'react'
import { FocusPressable } from '../../focus/FocusPressable'
import { StyleSheet } from '../../focus/primitives'

/** At a computer Tab shows the controls and keeps them there, as the mouse does. `hasNone`: it doesn't leave the page. */
export const onTab = (show: () => void, hasNone: boolean) => (event: KeyboardEvent) => {
  if (event.key !== 'Tab') return
  if (hasNone) event.preventDefault()
  show()
}

/** The picture itself has the focus while nothing is drawn over it. */
export const PictureFocus = () => (
  <FocusPressable
    focusOptions={{ focusKey: 'player-picture', standsIn: true, hasPreferredFocus: true }}
    style={StyleSheet.absoluteFill}
  />
)
