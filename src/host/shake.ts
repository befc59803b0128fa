import { createListeners } from './listeners'
import { testSwitch } from './testSwitch'

const listeners = createListeners()

/** Told when the viewer shakes the device. No browser says so by itself. */
export const onShake = listeners.add

testSwitch('shake', { shake: listeners.emit })
