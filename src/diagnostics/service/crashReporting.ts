// Sends the application's faults to the operator's crash service, if config.js names one. Nothing here ever fails, and
// the code that writes a report is only loaded after the first screens.
import { Event } from '../../app/event'
import { ScreenNames } from '../../app/routes/screenNames'
import { onUncaughtError } from '../../host/uncaughtErrors'
import type { CrashClient } from './crashes/crashClient'
import { crashService } from './reportServices'

/** A fault that repeats with each frame says nothing new. */
const MOST_UNCAUGHT = 10
const AFTER_HOME_MS = 5000

let client: Promise<CrashClient> | undefined

function getClient(): Promise<CrashClient> | undefined {
  const service = crashService()
  if (!service) return undefined
  client ??= import('./crashes/startClient').then(({ startCrashClient }) => startCrashClient(service))
  client.catch(() => {
    client = undefined
  })
  return client
}

async function report(error: unknown, isHandled: boolean, context?: Record<string, unknown>): Promise<void> {
  const given = error instanceof Error ? error : new Error(String(error))
  await (await getClient())?.notify(given, { isHandled, context })
}

let isStarted = false

export function startCrashReporting(): void {
  if (isStarted) return
  isStarted = true
  if (!crashService()) return
  let uncaught = 0
  onUncaughtError(error => {
    uncaught++
    if (uncaught <= MOST_UNCAUGHT) report(error, false).catch(() => {})
  })
  // From then on it notes the viewer's steps.
  const stop = Event.subscribe('routeChange', ({ route }: { route: string }) => {
    if (route !== ScreenNames.Home) return
    stop()
    setTimeout(() => getClient()?.catch(() => {}), AFTER_HOME_MS)
  })
}

/** Takes every fault that was caught before it could take more than its own place. */
export function notifyCrashReporting(error: unknown, context?: Record<string, unknown>): void {
  if (import.meta.env?.DEV) console.warn(error, context)
  report(error, true, context).catch(() => {})
}
