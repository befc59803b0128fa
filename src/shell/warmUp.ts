// Fetches the details page, the video player and its library while the viewer is reading: that halves the first start.
// Never before Home, nor while keys or a finger are at work: reading the library stops a slow device for a moment.
import { isHandheld, isPhone, isTV } from '../app/device/platform'
import { Event } from '../app/event'
import { isMenuRoute } from '../app/routes/routeNames'
import { ScreenNames } from '../app/routes/screenNames'
import { AudioControls, loadAudioService } from '../audio/AudioPlayerProvider'
import { preloadMiniPlayer } from '../audio/mini/MiniPlayerHost'
import { TVGuide_Horizontal } from '../epg/guides/lazyGuides'
import { onKey } from '../host/input/keys'
import { MiniPlayerButton } from '../menus/nowPlaying/NowPlayingEntry'
import { preloadCodeForm } from '../modals/parental/Parental'
import { unlockAudioOnPress } from '../player/service/media/videoPool'
import { MultirailLayout } from '../rails/multirail/lazyMultirail'
import { preloadSpecialRails } from '../rails/special/lazyRails'
import { AudioPlayerScreen, DetailsMiracle, PlayerSelector } from './layouts'

const QUIET_MS = 2500

async function warmUp(): Promise<void> {
  DetailsMiracle.preload()
  preloadCodeForm()
  MultirailLayout.preload()
  if (isTV()) TVGuide_Horizontal.preload()
  const { warmUpPlayback } = await import('../player/service/media/prewarmedCore')
  PlayerSelector.preload()
  warmUpPlayback()
  // For signed titles, and those with texts beside them.
  await Promise.all([import('../player/service/addresses/hmacSha256'), import('../player/service/media/webVtt')])
  await loadAudioService()
  AudioPlayerScreen.preload()
  // What shows the sound elsewhere: were its code gone from the server, the page would be loaded anew in mid-song.
  if (isTV()) {
    MiniPlayerButton.preload()
    preloadMiniPlayer()
    return
  }
  AudioControls.preload()
  if (!isHandheld()) return
  const { AudioStandardVertical, PlayerUI } = await import('../audio/screen/AudioPlayerScreen')
  PlayerUI.preload()
  if (isPhone()) AudioStandardVertical.preload()
}

export function warmUpWhenIdle(): void {
  unlockAudioOnPress()
  let hasSeenHome = false
  let timer: ReturnType<typeof setTimeout> | undefined

  function wait(): void {
    clearTimeout(timer)
    timer = setTimeout(() => {
      timer = undefined
      warmUp().catch(() => {})
    }, QUIET_MS)
  }

  // Each player uses up what was prepared, so every page after it prepares again.
  Event.subscribe('routeChange', ({ route }: { route: string }) => {
    hasSeenHome ||= route === ScreenNames.Home
    clearTimeout(timer)
    timer = undefined
    if (hasSeenHome && isMenuRoute(route)) wait()
  })
  const putOff = () => timer === undefined || wait()
  onKey(putOff)
  // The page itself comes first: each picture that arrives puts this off too.
  for (const name of ['touchstart', 'touchmove', 'load'])
    document.addEventListener(name, putOff, { capture: true, passive: true })
  // They are small, and a viewer who has begun to move is soon there.
  onKey(() => hasSeenHome && preloadSpecialRails())
}
