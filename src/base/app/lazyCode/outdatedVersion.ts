// Reloads the page if code is missing on the server because a newer version has replaced it. The requested page is
// saved, so that it can open in the new version.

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
 * Resolves if the page doesn't reload, because no newer version was found or something is playing. During a reload it
 * stays pending for `RELOAD_TIMEOUT_MS`: a caller that reported an error and closed its dialog would cancel the reload.
 */
export function reloadIfOutdated(): Promise<void> {
  reloading ??= reload().finally(() => {
    reloading = undefined
  })
  return reloading
}

/**
 * Whether a reload would interrupt the viewer: audible playback, music between two songs, or a title in a player, even
 * if it is paused. Muted videos on other pages don't count.
 */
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
