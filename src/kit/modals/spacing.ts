import { isPhone } from '../../base/app/device/platform'
import { s } from '../../base/app/layout/sizes'

export const getModalOuterPadding = () => s(isPhone() ? 20 : 16)
export const getModalButtonGap = () => s(12)
