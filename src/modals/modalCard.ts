import { s } from '../app/layout/sizes'
import type { ModalStyle } from '../styles/globalStyles'
import { pageColors } from '../styles/pageColors'

/** The card that a dialog stands on. Also what has no colour of its own is legible on it. */
export const modalCard = (styling: ModalStyle) => ({
  ...pageColors(styling.background_color),
  backgroundColor: styling.background_color,
  borderColor: styling.border_color,
  borderWidth: s(styling.border_width ?? 0),
  borderRadius: s(styling.border_radius ?? 0),
})
