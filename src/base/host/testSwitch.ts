// Lets tests control modules of the application, by an object `hostSwitches` that they put into the window before the
// page loads.
import { pageGlobal } from './page'

/** Publishes the controls of a module as `hostSwitches[name]`, where a test may already have set values. */
export function testSwitch<Controls extends object>(name: string, controls: Controls): Controls {
  const switches = pageGlobal('hostSwitches') as Record<string, object | undefined> | undefined
  if (switches) switches[name] = Object.assign(controls, switches[name])
  return controls
}

export const hasTestSwitch = (name: string): boolean =>
  (pageGlobal('hostSwitches') as Record<string, object | undefined> | undefined)?.[name] !== undefined
