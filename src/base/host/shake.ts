import { createListeners } from './listeners'
import { testSwitch } from './testSwitch'

const listeners = createListeners()

/** Calls the listener when a test simulates that the viewer shakes the device. */
export const onShake = listeners.add

testSwitch('shake', { shake: listeners.emit })
