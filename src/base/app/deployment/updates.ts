// Finds and loads new versions of the application.
import { reloadPage } from '../../host/page'
import { browserStorage } from '../../host/stored/storage'
import { asText } from '../../schemas/values'
import { deviceTimeMs } from '../clocks/deviceClock'
import { cacheBustTime, serviceTimeMs } from '../clocks/serviceClock'
import { fetchWithTimeout, HttpError } from '../requests/fetchWithTimeout'
import { config } from './config'

/** The version that the last reload for an update should have loaded, and the time of that reload. */
const TRIED_KEY = 'tried_update'
const RETRY_AFTER_MS = 60 * 60_000

/** The name of the running build; undefined on the development server. */
export const runningVersion = () => document.querySelector<HTMLMetaElement>('meta[name="build"]')?.content

export const areUpdatesEnabled = (): boolean => config('updates') && runningVersion() !== undefined

let triedAt = 0

/** Whether a recent reload was meant to load that version. Other tabs' reloads since this page loaded don't count. */
function wasJustTried(version: string): boolean {
  const [tried, time] = readLastReload()?.split(' ') ?? []
  const at = Number(time)
  const isOfThisPage = at <= Math.max(performance.timeOrigin, triedAt)
  return tried === version && isOfThisPage && Math.abs(deviceTimeMs() - at) < RETRY_AFTER_MS
}

function readLastReload(): string | undefined {
  try {
    return browserStorage.get(TRIED_KEY)
  } catch {
    return undefined
  }
}

/** The version on the server; undefined if it is running already, or if a recent reload failed to load it. */
export async function findNewVersion(skipCaches = false): Promise<string | undefined> {
  const time = skipCaches ? serviceTimeMs() : cacheBustTime()
  const response = await fetchWithTimeout(`version.json?${time}`, { cache: 'no-store' })
  const version = response.ok ? asText((await response.json()).version) : undefined
  if (!version) throw new HttpError(response.status, ', no version')
  return version === runningVersion() || wasJustTried(version) ? undefined : version
}

export function reloadToVersion(version: string): void {
  triedAt = deviceTimeMs()
  try {
    browserStorage.set(TRIED_KEY, `${version} ${triedAt}`)
  } catch {
    // The reload takes place even if it can't be recorded.
  }
  reloadPage()
}
