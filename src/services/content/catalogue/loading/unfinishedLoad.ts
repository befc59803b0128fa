// Remembers which files an incomplete load of the catalogue has received, so that the next load needn't request them
// again.

import { elapsedTimeMs } from '../../../../base/app/clocks/deviceClock'
import { appStore } from '../../../../base/app/stores/appStore'
import { createSignInGuard, type IsCurrent } from '../../../account/signIn/signInGuard'

/** What a load has received. `json` is the content, if the next load needs it again. */
export type LoadedFiles = Map<string, { at: number; json?: unknown }>

/** After this time, the next load requests the received files again. */
const MAX_AGE_MS = 86_400_000

type UnfinishedLoad = { loadedFiles: LoadedFiles; country: string; since: number; isSameSignIn: IsCurrent }
let unfinished: UnfinishedLoad | undefined

const canResume = ({ country, since, isSameSignIn }: UnfinishedLoad) =>
  isSameSignIn() && country === appStore.getState().countryIso2 && elapsedTimeMs() - since < MAX_AGE_MS

/**
 * The files that the unfinished load has received, if this load continues it. Otherwise an empty map, which the new
 * load fills.
 */
export function beginOrResumeLoad(isFullReload: boolean): LoadedFiles {
  if (isFullReload || !unfinished || !canResume(unfinished)) {
    const country = appStore.getState().countryIso2
    unfinished = { loadedFiles: new Map(), country, since: elapsedTimeMs(), isSameSignIn: createSignInGuard() }
  }
  return unfinished.loadedFiles
}

export function markLoadFinished(loadedFiles: LoadedFiles): void {
  if (unfinished?.loadedFiles === loadedFiles) unfinished = undefined
}
