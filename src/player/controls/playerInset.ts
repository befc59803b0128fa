import { isPhone, isTV } from '../../app/device/platform'
import { OVERSCAN, useContentInset } from '../../app/layout/contentInsets'
import { s } from '../../app/layout/sizes'
import { isPageUpright } from '../../host/window/pageRotation'

/** How far controls stay from the sides. */
export function usePlayerInset(): number {
  const inset = useContentInset('player')
  if (isPhone() && isPageUpright()) return s(16)
  return isTV() ? Math.max(inset, s(OVERSCAN.horizontal)) : inset
}
