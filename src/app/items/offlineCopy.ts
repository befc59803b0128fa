// The device's own copy of a picture or a text, for as long as there is no connection.
import { offlineFiles } from '../../host/offline/offlineFiles'
import { deviceStore } from '../stores/deviceStore'

/** What a picture is kept under: one copy stands in for all its sizes, and one for all that are blurred. */
export const offlinePictureName = (address: string): string =>
  address
    .replace(/&(w|h|format)=[^&]*/g, '')
    .replace(/&blur=[^&]*/, '&blur')
    .replace(/\/cdn\/\d+x\d+\//, '/cdn/')

/** The address itself where there is a connection or no copy. */
export function addressOrOfflineCopy(address: string): string {
  if (!address || deviceStore.getState().isConnectedToNetwork) return address
  const name = offlinePictureName(address)
  return offlineFiles.addressOf(name) ?? offlineFiles.addressOf(name.replace('&blur', '')) ?? address
}
