import { testSwitch } from './testSwitch'
import { exitTizenApp } from './tizen'

/** A test may put its own `close` here, to keep its page. */
const controls = testSwitch('exitApp', {
  close(): boolean {
    if (typeof window === 'undefined') return false
    if (exitTizenApp()) return true
    window.close()
    return window.closed
  },
})

/** Whether the application ends: a browser closes only windows that a script opened, or that went nowhere else. */
export const exitApp = (): boolean => controls.close()
