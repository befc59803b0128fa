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

/** Returns false if the application stays open. */
export function exitApp(): boolean {
  const ends = controls.close()
  setTelevisionHandlesBack(!ends)
  return ends
}
