// Whoever wants to leave an application that can't close itself does so by the next press on back: that one belongs to the
// television.
import { createListeners } from '../listeners'

let isGiven = false
const changes = createListeners()

export const onGivenBack = changes.add
export const isBackGiven = (): boolean => isGiven

export function giveBack(isOn: boolean): void {
  if (isOn === isGiven) return
  isGiven = isOn
  changes.tell()
}
