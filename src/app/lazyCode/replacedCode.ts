// Code that could not be fetched may be that of a version which a newer one has replaced on the server. The newer one is
// then loaded, and opens the page that was asked for.
import { SILENCE_LIMIT_MS } from '../constants'
import { findNewVersion, reloadInto, runningVersion } from '../deployment/updates'
import { inTime } from '../requests/inTime'
import { keepPlace } from './keptPlace'

/** A page that is to go has gone by then. */
const LEAVING_MS = 10_000

let leaving: Promise<void> | undefined

/**
 * Ends when the running version is still the one on the server. Else the page goes: whoever waits for the code has nothing
 * to say to the viewer any more, and a dialog that closed would cancel the reload.
 */
export function leaveReplacedVersion(): Promise<void> {
  leaving ??= leave().finally(() => {
    leaving = undefined
  })
  return leaving
}

/** What is seen or heard has its own code already: it isn't taken away for what nobody has just asked for. */
const isPlaying = () =>
  !navigator.userActivation?.isActive &&
  [...document.querySelectorAll('video')].some(({ paused, currentTime }) => !paused && currentTime > 0)

async function leave(): Promise<void> {
  if (isPlaying()) return
  const version = runningVersion() && (await inTime(findNewVersion(), SILENCE_LIMIT_MS).catch(() => undefined))
  if (!version) return
  keepPlace()
  reloadInto(version)
  await new Promise(resolve => setTimeout(resolve, LEAVING_MS))
}
