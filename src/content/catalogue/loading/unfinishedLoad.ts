// A load of the catalogue that lacks a file is gone on with later: what has come isn't asked for again.
import { createSignInGuard, type IsCurrent } from '../../../account/service/signIn/signInNumber'
import { appStore } from '../../../app/stores/appStore'

/** By name. `json`: what the file holds, if that isn't kept elsewhere. */
export type LoadedFiles = Map<string, { at: number; json?: unknown }>

/** A file may be broken for good. The others grow old meanwhile. */
const LONGEST_MS = 86_400_000

type Load = { arrived: LoadedFiles; country: string; since: number; isSameSignIn: IsCurrent }
let unfinished: Load | undefined

const isWorthFinishing = ({ country, since, isSameSignIn }: Load) =>
  isSameSignIn() && country === appStore.getState().countryIso2 && Math.abs(Date.now() - since) < LONGEST_MS

/** What has come in the load that this one goes on with. `isAnew`: it goes on with none. */
export function beginOrResumeLoad(isAnew: boolean): LoadedFiles {
  if (isAnew || !unfinished || !isWorthFinishing(unfinished)) {
    const country = appStore.getState().countryIso2
    unfinished = { arrived: new Map(), country, since: Date.now(), isSameSignIn: createSignInGuard() }
  }
  return unfinished.arrived
}

export function markLoadFinished(arrived: LoadedFiles): void {
  if (unfinished?.arrived === arrived) unfinished = undefined
}
