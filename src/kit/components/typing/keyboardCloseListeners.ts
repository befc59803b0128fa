import { createListeners } from '../../../base/host/listeners'

/** Notified when the on-screen keyboard closes, so that the field it has edited hides its cursor. */
export const keyboardCloseListeners = createListeners()
