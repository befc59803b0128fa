import { isIOSPhone } from '../../app/device/platform'
import { useSafeAreaInsets } from '../../app/layout/insets'

/** What keeps a player's controls clear of the cut-outs of a phone that is held sideways. */
export function useLandscapePlayerInsets(): { left: number; right: number } {
  const { top, bottom, left, right } = useSafeAreaInsets()
  const notch = Math.max(top, bottom)
  return isIOSPhone() ? { left: notch, right: notch } : { left, right }
}
