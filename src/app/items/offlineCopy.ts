// The device's own copy of a picture or a text, for as long as there is no connection.
import { keptFiles } from '../../host/offline/keptFiles'
import { deviceStore } from '../stores/deviceStore'

/** What a picture is kept under: one copy stands in for all its sizes, and one for all that are blurred. */
export const pictureName = (address: string): string =>
  address
    .replace(/&(w|h|format)=[^&]*/g, '')
    .replace(/&blur=[^&]*/, '&blur')
    .replace(/\/cdn\/\d+x\d+\//, '/cdn/')

/** The address itself where there is a connection or no copy. */
export function reachableAddress(address: string): string {
  if (!address || deviceStore.getState().isConnectedToNetwork) return address
  const name = pictureName(address)
  return keptFiles.addressOf(name) ?? keptFiles.addressOf(name.replace('&blur', '')) ?? address
}
