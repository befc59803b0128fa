// Sends errors to the operator's crash service, if config.js contains one.
import { Event } from '../../base/app/event'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { onUncaughtError } from '../../base/host/uncaughtErrors'
import type { CrashClient } from './crashes/crashClient'
import { crashService } from './reportServices'

/** Further uncaught errors aren't reported, as an error may repeat with each frame. */
const MAX_UNCAUGHT = 10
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
  const normalized = error instanceof Error ? error : new Error(String(error))
  await (await getClient())?.notify(normalized, { isHandled, context })
}

let isStarted = false

export function startCrashReporting(): void {
  if (isStarted) return
  isStarted = true
  if (!crashService()) return
  let uncaught = 0
  onUncaughtError(error => {
    uncaught++
    if (uncaught <= MAX_UNCAUGHT) report(error, false).catch(() => {})
  })
  // Loads the client even without an error, as it also records the viewer's navigation.
  const stop = Event.subscribe('routeChange', ({ route }) => {
    if (route !== ScreenNames.Home) return
    stop()
    setTimeout(() => getClient()?.catch(() => {}), AFTER_HOME_MS)
  })
}

/** Reports an error that was caught. */
export function notifyCrashReporting(error: unknown, context?: Record<string, unknown>): void {
  if (import.meta.env?.DEV) console.warn(error, context)
  report(error, true, context).catch(() => {})
}
