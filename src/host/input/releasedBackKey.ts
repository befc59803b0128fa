// Lets the television itself handle the next press on back. This allows viewers to leave an application that can't
// close itself.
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
