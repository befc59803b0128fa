// Lets a test read and control the services of the host: before the page loads, the test puts an object `hostSwitches`
// into its window.
import { pageGlobal } from './page'

/**
 * Publishes the controls of a service as `hostSwitches[name]`, and returns them. Values that the test has put there
 * before override those of the service.
 */
export function testSwitch<Controls extends object>(name: string, controls: Controls): Controls {
  const switches = pageGlobal('hostSwitches') as Record<string, object | undefined> | undefined
  if (switches) switches[name] = Object.assign(controls, switches[name])
  return controls
}

/** Whether a test simulates a service that a web page can't have. */
export const hasTestSwitch = (name: string): boolean =>
  (pageGlobal('hostSwitches') as Record<string, object | undefined> | undefined)?.[name] !== undefined
