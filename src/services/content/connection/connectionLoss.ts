// Determines how a lost connection affects the viewer.
import { awakeTimeMs } from '../../../base/app/clocks/deviceClock'
import { DETAILS_ROUTES } from '../../../base/app/routes/contentRoutes'
import { getCurrentScreenNameByRef } from '../../../base/app/routes/currentScreen'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { audioStore } from '../../audio/audioStore'
import { isVideoInFront } from '../../audio/blockedRoutes'
import { isPlayingFromDevice, sumOfPlaybackPositions } from '../../player/media/activeSources'
import { isVideoAudible } from '../../player/media/audioFocus'

const STALL_TIMEOUT_MS = 60_000
const POLL_MS = 1000
/** If the position changes by this much within a second, it has jumped, which doesn't count as playback. */
const JUMP_SECONDS = 5

/** Pages on which a viewer who has used downloads can continue with them. */
const DEVICE_PAGES: readonly string[] = [
  ScreenNames.Downloads,
  ScreenNames.Library,
  ScreenNames.Library_Section,
  ScreenNames.Playlist_Details,
  ...DETAILS_ROUTES,
]

/** "idle": there is no playback that could continue. */
export type ConnectionLossImpact = 'unnoticed' | 'stalled' | 'idle'

const isVideoOpen = (): boolean =>
  isVideoInFront() || getCurrentScreenNameByRef() === ScreenNames.Trailer_Player || isVideoAudible()

/** Reports the impact every second, until the returned function is called. */
export function trackConnectionLoss(report: (loss: ConnectionLossImpact) => void): () => void {
  let movedAt = awakeTimeMs()
  let positions = sumOfPlaybackPositions()
  let usesDownloads = false

  function check(): void {
    const step = sumOfPlaybackPositions() - positions
    positions += step
    const isMoving = step > 0 && step < JUMP_SECONDS
    if (isMoving || isPlayingFromDevice()) movedAt = awakeTimeMs()
    const page = getCurrentScreenNameByRef()
    usesDownloads ||= isPlayingFromDevice() || page === ScreenNames.Downloads
    if (!isVideoOpen() && audioStore.getState().type === undefined)
      report(usesDownloads && DEVICE_PAGES.includes(page) ? 'unnoticed' : 'idle')
    else report(awakeTimeMs() - movedAt < STALL_TIMEOUT_MS ? 'unnoticed' : 'stalled')
  }

  check()
  const timer = setInterval(check, POLL_MS)
  return () => clearInterval(timer)
}
