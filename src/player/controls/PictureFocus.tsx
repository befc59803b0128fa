import type { KeyboardEvent } from 'react'
import { FocusPressable } from '../../focus/FocusPressable'
import { StyleSheet } from '../../focus/primitives'

/** At a computer Tab shows the controls and keeps them there, as the mouse does. */
export const onTab = (action: (event: KeyboardEvent) => void) => (event: KeyboardEvent) => {
  if (event.key === 'Tab') action(event)
}

const stayInPage = onTab(event => event.preventDefault())

/** The picture itself has the focus while nothing is drawn over it. */
export const PictureFocus = () => (
  <FocusPressable
    focusOptions={{ focusKey: 'player-picture', standsIn: true, hasPreferredFocus: true }}
    onKeyDown={stayInPage}
    style={StyleSheet.absoluteFill}
  />
)
