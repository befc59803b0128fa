// Leaves the next press on back to the television. That is how a viewer leaves an application that can't close itself.
import { createListeners } from '../listeners'

let isReleased = false
const changes = createListeners()

export const onBackKeyReleased = changes.add
export const isBackKeyReleased = (): boolean => isReleased

export function releaseBackKey(isNowReleased: boolean): void {
  if (isNowReleased === isReleased) return
  isReleased = isNowReleased
  changes.emit()
}
