import { isPhone, isTV } from '../../../base/app/device/platform'
import { OVERSCAN, useContentInset } from '../../../base/app/layout/contentInsets'
import { s } from '../../../base/app/layout/sizes'
import { isPagePortrait } from '../../../base/host/window/pageRotation'

/** The distance between the controls and the left and right edges of the player. */
export function usePlayerInset(): number {
  const inset = useContentInset('player')
  if (isPhone() && isPagePortrait()) return s(16)
  return isTV() ? Math.max(inset, s(OVERSCAN.horizontal)) : inset
}
