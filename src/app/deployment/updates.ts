// New versions of the application. A build has a name: it stands in its page, and in version.json on the server.
import { reloadPage } from '../../host/page'
import { browserStorage } from '../../host/stored/storage'
import { asText } from '../../schemas/values'
import { cacheBustTime } from '../clocks/serviceClock'
import { fetchWithTimeout, HttpError } from '../requests/fetchWithTimeout'
import { config } from './config'

/** The version that a reload was to bring last, and when. */
const TRIED_KEY = 'tried_update'
const NEXT_TRY_MS = 60 * 60_000

/** The name of the running build; the development server has none. */
export const runningVersion = () => document.querySelector<HTMLMetaElement>('meta[name="build"]')?.content

/** Whether viewers are told of new versions. */
export const areUpdatesEnabled = (): boolean => config('updates') && runningVersion() !== undefined

let triedAt = 0

/** Whether this page was loaded anew for it, in vain. What another tab has tried since then says nothing about this one. */
function wasJustTried(version: string): boolean {
  const [tried, time] = readNote()?.split(' ') ?? []
  const at = Number(time)
  const isOwn = at <= Math.max(performance.timeOrigin, triedAt)
  return tried === version && isOwn && Math.abs(Date.now() - at) < NEXT_TRY_MS
}

function readNote(): string | undefined {
  try {
    return browserStorage.get(TRIED_KEY)
  } catch {
    return undefined
  }
}

/**
 * The version on the server, if it isn't the running one. It fails where that can't be told. A version that a reload
 * has not brought doesn't count for an hour: the viewer would be asked again and again. `isMissed`: somebody waits for it,
 * so no cache on the way may answer with the one before.
 */
export async function findNewVersion(isMissed = false): Promise<string | undefined> {
  const time = isMissed ? Date.now() : cacheBustTime()
  const answer = await fetchWithTimeout(`version.json?${time}`, { cache: 'no-store' })
  const version = answer.ok ? asText((await answer.json()).version) : undefined
  if (!version) throw new HttpError(answer.status, ', no version')
  return version === runningVersion() || wasJustTried(version) ? undefined : version
}

export function reloadToVersion(version: string): void {
  triedAt = Date.now()
  try {
    browserStorage.set(TRIED_KEY, `${version} ${triedAt}`)
  } catch {
    // A full device gets it all the same.
  }
  reloadPage()
}
