// Reloads the page if a newer version has replaced its code on the server, unless that would interrupt playback.

import { playbackState } from '../../host/mediaSession'
import { OFFLINE_FALLBACK_MS } from '../constants'
import { findNewVersion, reloadToVersion, runningVersion } from '../deployment/updates'
import { withTimeout } from '../requests/withTimeout'
import { Navigation } from '../routes/navigation'
import { isPlayerRoute } from '../routes/routeNames'
import { saveRoute } from './savedRoute'

/** The time that a browser may need to leave the page. */
const RELOAD_TIMEOUT_MS = 10_000

let reloading: Promise<void> | undefined

/**
 * During a reload, the promise stays pending for `RELOAD_TIMEOUT_MS`, so that the caller doesn't report the missing
 * code as an error meanwhile.
 */
export function reloadIfOutdated(): Promise<void> {
  reloading ??= reload().finally(() => {
    reloading = undefined
  })
  return reloading
}

/** Whether a reload would interrupt playback. Outside of players, paused and muted videos don't count. */
function isPlaying(): boolean {
  const isInPlayer = isPlayerRoute(Navigation.getCurrentRoute()?.name ?? '')
  const isInUse = ({ paused, currentTime, muted }: HTMLVideoElement) =>
    currentTime > 0 && (isInPlayer || !(paused || muted))
  return playbackState() === 'playing' || [...document.querySelectorAll('video')].some(isInUse)
}

async function reload(): Promise<void> {
  if (isPlaying()) return
  const version =
    runningVersion() && (await withTimeout(findNewVersion(true), OFFLINE_FALLBACK_MS).catch(() => undefined))
  if (!version) return
  saveRoute()
  reloadToVersion(version)
  await new Promise(resolve => setTimeout(resolve, RELOAD_TIMEOUT_MS))
}
