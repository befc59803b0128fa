import { isPersonalDevice } from '../device/platform'
import { deviceStore } from '../stores/deviceStore'
import { type ScreenName, ScreenNames } from './screenNames'

/** Home or, on phones, tablets and browsers without a connection, the page with the downloads. */
export const landingScreen = (): ScreenName =>
  isPersonalDevice() && !deviceStore.getState().isConnectedToNetwork ? ScreenNames.Downloads : ScreenNames.Home
