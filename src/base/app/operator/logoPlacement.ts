import { isPhone } from '../device/platform'

type Placement = { show_logo_portrait?: unknown; show_logo_landscape?: unknown }

/** Logos show unless the descriptor hides them for this kind of device. */
export const shouldShowLogo = (placement: Placement | null | undefined): boolean =>
  (isPhone() ? placement?.show_logo_portrait : placement?.show_logo_landscape) !== false
