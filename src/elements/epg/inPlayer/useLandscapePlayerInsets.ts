import { isIOSPhone } from '../../../base/app/device/platform'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'

/** Insets that keep the content over a player clear of a phone's cut-outs in landscape orientation. */
export function useLandscapePlayerInsets(): { left: number; right: number } {
  const { top, bottom, left, right } = useSafeAreaInsets()
  const notch = Math.max(top, bottom)
  return isIOSPhone() ? { left: notch, right: notch } : { left, right }
}
