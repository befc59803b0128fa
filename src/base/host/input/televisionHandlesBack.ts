// Lets the television itself handle back if that is the next key pressed, to leave an application that can't close
// itself.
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
