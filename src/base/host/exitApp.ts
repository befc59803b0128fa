import { capabilities } from './capabilities'
import { setTelevisionHandlesBack } from './input/televisionHandlesBack'
import { testSwitch } from './testSwitch'

/** A test may replace `close`, to keep its page open. */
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

/**
 * Closes the application. Returns whether that worked, because browsers only close windows that a script has opened, or
 * that have shown no other page.
 */
export function exitApp(): boolean {
  const ends = controls.close()
  setTelevisionHandlesBack(!ends)
  return ends
}
