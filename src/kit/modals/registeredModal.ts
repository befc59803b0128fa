import type { ModalStyle } from '../styles/globalStyles'

/** Props of the dialogs in the `modalRegistry`. */
export type RegisteredModalProps = {
  styling: ModalStyle
  onPressClose: () => void
}
