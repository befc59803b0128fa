// Code that is gone from the server may be that of a version which a newer one has replaced there. The newer one is then
// loaded, and opens the page that was asked for.

import { playbackState } from '../../host/mediaSession'
import { OFFLINE_FALLBACK_MS } from '../constants'
import { findNewVersion, reloadToVersion, runningVersion } from '../deployment/updates'
import { withTimeout } from '../requests/withTimeout'
import { Navigation } from '../routes/navigation'
import { isPlayerRoute } from '../routes/routeNames'
import { saveRoute } from './savedRoute'

/** A page that is to go has gone by then. */
const LEAVING_MS = 10_000

let leaving: Promise<void> | undefined

/**
 * Ends when the running version is still the one on the server. Else the page goes: whoever waits for the code has nothing
 * to say to the viewer any more, and a dialog that closed would cancel the reload.
 */
export function reloadIfOutdated(): Promise<void> {
  leaving ??= leave().finally(() => {
    leaving = undefined
  })
  return leaving
}

/**
 * What is seen or heard is never ended, also by a press, nor is music between two songs. A player's page keeps what is paused
 * there; behind all others a silent picture doesn't count.
 */
function isPlaying(): boolean {
  const isInPlayer = isPlayerRoute(Navigation.getCurrentRoute()?.name ?? '')
  const counts = ({ paused, currentTime, muted }: HTMLVideoElement) =>
    currentTime > 0 && (isInPlayer || !(paused || muted))
  return playbackState() === 'playing' || [...document.querySelectorAll('video')].some(counts)
}

async function leave(): Promise<void> {
  if (isPlaying()) return
  const version =
    runningVersion() && (await withTimeout(findNewVersion(true), OFFLINE_FALLBACK_MS).catch(() => undefined))
  if (!version) return
  saveRoute()
  reloadToVersion(version)
  await new Promise(resolve => setTimeout(resolve, LEAVING_MS))
}
