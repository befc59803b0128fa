import { createListeners } from '../../../base/host/listeners'

/** Notified when the on-screen keyboard closes. */
export const keyboardCloseListeners = createListeners()
