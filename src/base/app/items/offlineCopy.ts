// Finds the stored copies of images while the device has no connection.
import { offlineFiles } from '../../host/offline/offlineFiles'
import { deviceStore } from '../stores/deviceStore'

/** The name under which an image is stored: its address without parameters for size, format and blur strength. */
export const offlineImageName = (address: string): string =>
  address
    .replace(/&(w|h|format)=[^&]*/g, '')
    .replace(/&blur=[^&]*/, '&blur')
    .replace(/\/cdn\/\d+x\d+\//, '/cdn/')

/** Returns the address unchanged if there is a connection, or no copy. */
export function addressOrOfflineCopy(address: string): string {
  if (!address || deviceStore.getState().isConnectedToNetwork) return address
  const name = offlineImageName(address)
  return offlineFiles.addressOf(name) ?? offlineFiles.addressOf(name.replace('&blur', '')) ?? address
}
