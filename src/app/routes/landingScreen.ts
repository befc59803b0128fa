import { isPersonalDevice } from '../device/platform'
import { deviceStore } from '../stores/deviceStore'
import { type ScreenName, ScreenNames } from './screenNames'

/** Without a connection, what is on the device takes the place of Home. */
export const landingScreen = (): ScreenName =>
  isPersonalDevice() && !deviceStore.getState().isConnectedToNetwork ? ScreenNames.Downloads : ScreenNames.Home
