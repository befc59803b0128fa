import { useAppStore } from '../../../base/app/stores/appStore'
import { REELS_ACCENT_BLUE } from '../../../services/verticals/reelsLook'

/** The background of the theme's focused buttons, or a default blue. */
export const useAccentColor = (): string =>
  useAppStore(state => state.application.theme?.focus?.buttons?.focus?.backgroundColor) || REELS_ACCENT_BLUE
