// Lets the television itself handle the next press on back, to leave an application that can't close itself.
import { createListeners } from '../listeners'

let isReleased = false
const changes = createListeners()

export const onTelevisionHandlesBackChange = changes.add
export const doesTelevisionHandleBack = (): boolean => isReleased

export function setTelevisionHandlesBack(isNowReleased: boolean): void {
  if (isNowReleased === isReleased) return
  isReleased = isNowReleased
  changes.emit()
}
