// What is watched or heard outlives a loss of the network: it plays on from what is buffered, waits where that ends, and
// goes on by itself. So the viewer is told only when it has stood still for long.
import { DETAILS_ROUTES } from '../../app/routes/contentRoutes'
import { getCurrentScreenNameByRef } from '../../app/routes/currentScreen'
import { ScreenNames } from '../../app/routes/screenNames'
import { audioStore } from '../../audio/service/audioStore'
import { isVideoInFront } from '../../audio/service/blockedRoutes'
import { isPlayingFromDevice, sumOfPositions } from '../../player/service/media/activeSources'
import { isVideoAudible } from '../../player/service/media/audioFocus'

const STANDSTILL_TIMEOUT_MS = 60_000
const POLL_MS = 1000
/** What is tried again begins at its place, which is no movement. */
const JUMP_SECONDS = 5

/** Here whoever has come to what is on the device goes on with it. */
const DEVICE_PAGES: readonly string[] = [
  ScreenNames.Downloads,
  ScreenNames.Library,
  ScreenNames.Library_Section,
  ScreenNames.Playlist_Details,
  ...DETAILS_ROUTES,
]

/** What the loss does to the viewer. "idle": nothing is open that would go on. */
export type ConnectionLossImpact = 'unnoticed' | 'standstill' | 'idle'

/** Also while it is paused. */
const isVideoOpen = (): boolean =>
  isVideoInFront() || getCurrentScreenNameByRef() === ScreenNames.Trailer_Player || isVideoAudible()

/** From the loss until the returned function is called. */
export function trackConnectionLoss(tell: (loss: ConnectionLossImpact) => void): () => void {
  let movedAt = performance.now()
  let places = sumOfPositions()
  let usesDevice = false

  function look(): void {
    const step = sumOfPositions() - places
    places += step
    const isMoving = step > 0 && step < JUMP_SECONDS
    if (isMoving || isPlayingFromDevice()) movedAt = performance.now()
    const page = getCurrentScreenNameByRef()
    usesDevice ||= isPlayingFromDevice() || page === ScreenNames.Downloads
    if (!isVideoOpen() && audioStore.getState().type === undefined)
      tell(usesDevice && DEVICE_PAGES.includes(page) ? 'unnoticed' : 'idle')
    else tell(performance.now() - movedAt < STANDSTILL_TIMEOUT_MS ? 'unnoticed' : 'standstill')
  }

  look()
  const timer = setInterval(look, POLL_MS)
  return () => clearInterval(timer)
}
