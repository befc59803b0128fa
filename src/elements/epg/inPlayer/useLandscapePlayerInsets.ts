import { isIOSPhone } from '../../../base/app/device/platform'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'

/** Side insets for content over a player. On iPhones, both are the larger of the top and bottom insets. */
export function useLandscapePlayerInsets(): { left: number; right: number } {
  const { top, bottom, left, right } = useSafeAreaInsets()
  const notch = Math.max(top, bottom)
  return isIOSPhone() ? { left: notch, right: notch } : { left, right }
}
