import { isPersonalDevice } from '../device/platform'
import { deviceStore } from '../stores/deviceStore'
import { type ScreenName, ScreenNames } from './screenNames'

/**
 * The first page after a profile is chosen. Without a connection, phones, tablets and browsers open the downloads
 * instead of Home.
 */
export const landingScreen = (): ScreenName =>
  isPersonalDevice() && !deviceStore.getState().isConnectedToNetwork ? ScreenNames.Downloads : ScreenNames.Home
