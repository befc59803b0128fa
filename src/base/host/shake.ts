import { createListeners } from './listeners'
import { testSwitch } from './testSwitch'

const listeners = createListeners()

/** Calls the listener when the viewer shakes the device, which tests simulate. */
export const onShake = listeners.add

testSwitch('shake', { shake: listeners.emit })
