// Lets a test see and drive a service of the host: before the page loads, it puts an object `hostSwitches` into it.
import { pageGlobal } from './page'

/**
 * Attaches the controls of a service as `hostSwitches[name]`. What the test has put there before is laid over them, so
 * a service reads preset values from its own controls. Returns the controls.
 */
export function testSwitch<Controls extends object>(name: string, controls: Controls): Controls {
  const switches = pageGlobal('hostSwitches') as Record<string, object | undefined> | undefined
  if (switches) switches[name] = Object.assign(controls, switches[name])
  return controls
}

/** Whether a test has brought a service that a web page can't have. */
export const hasTestSwitch = (name: string): boolean =>
  (pageGlobal('hostSwitches') as Record<string, object | undefined> | undefined)?.[name] !== undefined
