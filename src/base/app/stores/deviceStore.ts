// Facts about the device and the window.
import { createStore } from './createStore'

export type DeviceState = {
  model: string
  os: string
  deviceOs: string
  osVersion: string
  uniqueId: string
  deviceType: string
  clockSetting: string
  /** Whether this is a browser page with the layout for phones. */
  isPwa: boolean
  /** Whether this is a browser page with the layout for tablets. */
  isPwaTablet: boolean
  cloudBrowser: boolean
  isSetTopBox: boolean
  isTablet: boolean
  isVR: boolean
  deviceToken: string
  version: string
  fontFamily: string
  /** Increases when pages have to re-render for a new window size. */
  layoutEpoch: number
  isConnectedToNetwork: boolean
  ipAddress: string
}

export const deviceStore = createStore<DeviceState>(() => ({
  model: '',
  os: '',
  deviceOs: '',
  osVersion: '',
  uniqueId: '',
  deviceType: '',
  clockSetting: 'hh:mm A',
  isPwa: false,
  isPwaTablet: false,
  cloudBrowser: false,
  isSetTopBox: false,
  isTablet: false,
  isVR: false,
  deviceToken: '',
  version: '',
  fontFamily: 'Lato',
  layoutEpoch: 0,
  isConnectedToNetwork: false,
  ipAddress: '',
}))

export const useDeviceStore = deviceStore

/** Calls the listener each time `isConnectedToNetwork` becomes true. */
export const onConnected = (listener: () => void): (() => void) =>
  deviceStore.subscribe(({ isConnectedToNetwork }, before) => {
    if (isConnectedToNetwork && !before.isConnectedToNetwork) listener()
  })
