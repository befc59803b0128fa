import { capabilities } from './capabilities'
import { releaseBackKey } from './input/releasedBackKey'
import { testSwitch } from './testSwitch'

/** A test may put its own `close` here, to keep its page. */
const controls = testSwitch('exitApp', {
  close(): boolean {
    if (typeof window === 'undefined') return false
    const application = capabilities().application?.()
    application?.exit()
    if (application) return true
    window.close()
    return window.closed
  },
})

/** Whether the application ends: a browser closes only windows that a script opened, or that went nowhere else. */
export function exitApp(): boolean {
  const ends = controls.close()
  releaseBackKey(!ends)
  return ends
}
