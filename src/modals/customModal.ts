import type { ModalStyle } from '../styles/globalStyles'

/** What a dialog gets that comes from the registry. */
export type CustomModalProps = {
  styling: ModalStyle
  submitChoice?: () => void
  onPressClose: () => void
}
