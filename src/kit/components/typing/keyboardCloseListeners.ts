import { createListeners } from '../../../base/host/listeners'

/** Notified when a `Keyboard` closes. */
export const keyboardCloseListeners = createListeners()
