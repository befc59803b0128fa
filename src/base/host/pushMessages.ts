// Push messages from the operator, which tests simulate.
import { createListeners } from './listeners'
import { testSwitch } from './testSwitch'

export type PushMessage = { id?: string; data?: Record<string, unknown> }

const presses = createListeners<[PushMessage]>()

const controls = testSwitch('pushMessages', {
  /** The message that the viewer has pressed to open the application. */
  launching: undefined as PushMessage | undefined,
  press: (message: PushMessage) => presses.emit(message),
})

/** The first listener also gets the notification that has opened the application. */
export function onPushMessagePressed(listener: (message: PushMessage) => void): () => void {
  if (controls.launching) listener(controls.launching)
  controls.launching = undefined
  return presses.add(listener)
}
