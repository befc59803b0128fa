// Facts about the device and the window. The start fills them; the connection and the orientation follow the device.
import { createStore } from './createStore'

export type DeviceState = {
  model: string
  os: string
  deviceOs: string
  osVersion: string
  uniqueId: string
  deviceType: string
  clockSetting: string
  /** A web page in phone, respectively tablet, layout. */
  isPwa: boolean
  isPwaTablet: boolean
  cloudBrowser: boolean
  isSetTopBox: boolean
  isTablet: boolean
  isVR: boolean
  screenReaderEnabled: boolean
  deviceToken: string
  version: string
  fontFamily: string
  /** Counts the sizes that the pages were drawn for. */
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
  screenReaderEnabled: false,
  deviceToken: '',
  version: '',
  fontFamily: 'Lato',
  layoutEpoch: 0,
  isConnectedToNetwork: false,
  ipAddress: '',
}))

export const useDeviceStore = deviceStore

/** Hears each time that there is a connection again. */
export const onConnected = (listener: () => void): (() => void) =>
  deviceStore.subscribe(({ isConnectedToNetwork }, before) => {
    if (isConnectedToNetwork && !before.isConnectedToNetwork) listener()
  })
