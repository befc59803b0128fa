// Lets tests control modules of the application, for example to simulate features that a web page doesn't have. Before
// the page loads, a test puts an object `hostSwitches` into its window.
import { pageGlobal } from './page'

/**
 * Publishes the controls of a module as `hostSwitches[name]`, and returns them. Values that the test has set there
 * before replace the module's own.
 */
export function testSwitch<Controls extends object>(name: string, controls: Controls): Controls {
  const switches = pageGlobal('hostSwitches') as Record<string, object | undefined> | undefined
  if (switches) switches[name] = Object.assign(controls, switches[name])
  return controls
}

/** Whether a test can simulate the feature with this name. */
export const hasTestSwitch = (name: string): boolean =>
  (pageGlobal('hostSwitches') as Record<string, object | undefined> | undefined)?.[name] !== undefined
