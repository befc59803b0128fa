import { createListeners } from '../../host/listeners'

/** Tells a field that the on-screen keyboard writes into it no longer. */
export const keyboardCloseListeners = createListeners()
