// Whoever wants to leave an application that can't close itself does so by the next press on back: that one belongs to the
// television.
import { createListeners } from '../listeners'

let isGiven = false
const changes = createListeners()

export const onBackKeyReleased = changes.add
export const isBackKeyReleased = (): boolean => isGiven

export function releaseBackKey(isOn: boolean): void {
  if (isOn === isGiven) return
  isGiven = isOn
  changes.emit()
}
