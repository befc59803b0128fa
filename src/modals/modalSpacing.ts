import { isPhone } from '../app/device/platform'
import { s } from '../app/layout/sizes'

/** Between the edge of a dialog and what it holds. */
export const getModalOuterPadding = () => s(isPhone() ? 20 : 16)
export const getModalButtonGap = () => s(12)
