import { s } from '../../base/app/layout/sizes'
import type { ModalStyle } from '../styles/globalStyles'
import { pageColors } from '../styles/pageColors'

/** The style of a dialog's box, with colours for texts that have none of their own. */
export const modalCardStyle = (styling: ModalStyle) => ({
  ...pageColors(styling.background_color),
  backgroundColor: styling.background_color,
  borderColor: styling.border_color,
  borderWidth: s(styling.border_width ?? 0),
  borderRadius: s(styling.border_radius ?? 0),
})
