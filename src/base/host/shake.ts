import { createListeners } from './listeners'
import { testSwitch } from './testSwitch'

const listeners = createListeners()

/** Calls the listener when the viewer shakes the device. No browser reports that, but a test can. */
export const onShake = listeners.add

testSwitch('shake', { shake: listeners.emit })
