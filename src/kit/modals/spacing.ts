import { isPhone } from '../../base/app/device/platform'
import { s } from '../../base/app/layout/sizes'

/** The space between the edge of a dialog and its content. */
export const getModalOuterPadding = () => s(isPhone() ? 20 : 16)
export const getModalButtonGap = () => s(12)
