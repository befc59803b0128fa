// Messages that the operator sends to a device. A web page without a service for them gets none; a test sends them.
import { createListeners } from './listeners'
import { testSwitch } from './testSwitch'

export type PushMessage = { id?: string; data?: Record<string, unknown> }

const presses = createListeners<[PushMessage]>()

const controls = testSwitch('pushMessages', {
  /** The one whose press has opened the application. */
  launching: undefined as PushMessage | undefined,
  press: (message: PushMessage) => presses.emit(message),
})

/** Tells of each notification that the viewer has pressed, also of the one that has opened the application. */
export function onPushMessagePressed(listener: (message: PushMessage) => void): () => void {
  if (controls.launching) listener(controls.launching)
  controls.launching = undefined
  return presses.add(listener)
}
