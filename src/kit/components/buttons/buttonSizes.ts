import { isBrowser, isPhone, isTV } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'

export const getDetailsButtonHeight = () => s(isBrowser() ? 33 : isTV() ? 35 : 40)

export const getFormButtonHeight = () => (isPhone() ? s(45) : getDetailsButtonHeight())

export const getPlayerButtonHeight = () => s(isBrowser() ? 35 : 42)
