import { isHandheld, isPhone, isTablet, isTV } from '../base/app/device/platform'
import { Event } from '../base/app/event'
import { getResolvedNavigatorType } from '../base/app/layout/useResolvedNavigatorType'
import { isMenuRoute } from '../base/app/routes/routeNames'
import { ScreenNames } from '../base/app/routes/screenNames'
import { onKey } from '../base/host/input/keys'
import { TVGuide_Horizontal } from '../elements/epg/guides/lazyGuides'
import { MultirailLayout } from '../elements/rails/multirail/lazyMultirail'
import { preloadSpecialRails } from '../elements/rails/special/lazyRails'
import { preloadCodeForm } from '../kit/modals/parental/Parental'
import { AudioControls, loadAudioService } from '../pages/audio/AudioPlayerProvider'
import { preloadMiniPlayer } from '../pages/audio/mini/MiniPlayerHost'
import { unlockAudioOnPress } from '../services/player/media/videoPool'
import { AudioPlayerScreen, DetailsMiracle, HeroSingle, HeroSleek, HeroSlider, PlayerSelector } from './layouts'
import { preloadMenu } from './menus/MenuNavigator'
import { MiniPlayerButton } from './menus/nowPlaying/NowPlayingEntry'

/** `warmUp` waits for a pause of this length, because executing code blocks a slow device for a moment. */
const IDLE_MS = 2500

/** Preloads the menu and the heroes for both orientations of a tablet. */
function preloadOrientations(): void {
  for (const orientation of ['landscape', 'portrait'] as const) {
    preloadMenu(getResolvedNavigatorType(orientation))
    for (const hero of [HeroSingle, HeroSlider, HeroSleek]) hero.preload(orientation)
  }
}

async function warmUp(): Promise<void> {
  DetailsMiracle.preload()
  preloadCodeForm()
  MultirailLayout.preload()
  if (isTablet()) preloadOrientations()
  if (isTV()) TVGuide_Horizontal.preload()
  const { warmUpPlayback } = await import('../services/player/media/prewarmedCore')
  PlayerSelector.preload()
  warmUpPlayback()
  // Code for streams with a signed address, separate subtitle files or thumbnails.
  await Promise.all([import('../services/player/addresses/hmacSha256'), import('../services/player/media/webVtt')])
  await loadAudioService()
  AudioPlayerScreen.preload()
  // The code of these controls is preloaded, because a new version may delete it from the server.
  if (isTV()) {
    MiniPlayerButton.preload()
    preloadMiniPlayer()
    return
  }
  AudioControls.preload()
  if (!isHandheld()) return
  const { AudioStandardVertical, PlayerUI } = await import('../pages/audio/screen/AudioPlayerScreen')
  PlayerUI.preload()
  if (isPhone()) AudioStandardVertical.preload()
}

export function warmUpWhenIdle(): void {
  unlockAudioOnPress()
  let hasSeenHome = false
  let timer: ReturnType<typeof setTimeout> | undefined

  function schedule(): void {
    clearTimeout(timer)
    timer = setTimeout(() => {
      timer = undefined
      warmUp().catch(() => {})
    }, IDLE_MS)
  }

  // `warmUp` runs repeatedly, because a player uses up the prepared media core.
  Event.subscribe('routeChange', ({ route }) => {
    hasSeenHome ||= route === ScreenNames.Home
    clearTimeout(timer)
    timer = undefined
    if (hasSeenHome && isMenuRoute(route)) schedule()
  })
  const postpone = () => timer === undefined || schedule()
  onKey(postpone)
  // The load event of an image postpones the preloading too.
  for (const name of ['touchstart', 'touchmove', 'load'])
    document.addEventListener(name, postpone, { capture: true, passive: true })
  // The special rails don't wait for a pause: their code is small, and a viewer who starts to navigate may soon reach
  // one of them.
  onKey(() => hasSeenHome && preloadSpecialRails())
}
