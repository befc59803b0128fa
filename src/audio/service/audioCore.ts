// The one media element of all audio. It is made with the first sound and lasts as long as the page.
import { THEO_PORTAL_KEY } from '../../app/constants'
import { debugSwitches } from '../../app/deployment/debugSwitches'
import { getCurrentScreenNameByRef } from '../../app/routes/currentScreen'
import type { PlayerHandle } from '../../player/service/engine/playerHandle'
import { TheoPlayerHandleAdapter } from '../../player/service/engine/TheoPlayerHandleAdapter'
import { MediaCore } from '../../player/service/media/MediaCore'
import { audioStore } from './audioStore'

let made: { core: MediaCore; handle: PlayerHandle; home: HTMLElement } | undefined

export function audioCore() {
  if (made) return made
  const core = new MediaCore({ isAudioService: true })
  core.video.disablePictureInPicture = true
  // Out of sight, but in the document: a browser pauses an element that is taken out.
  const home = Object.assign(document.createElement('div'), { id: 'audio-player-root-view', hidden: true })
  home.dataset.testid = home.id
  home.append(core.element)
  document.body.append(home)
  if (debugSwitches().playback) {
    const screenName = getCurrentScreenNameByRef()
    void import('../../player/service/diagnostics/playbackDiagnostics').then(({ attachPlaybackDiagnostics }) =>
      attachPlaybackDiagnostics(core, 'audio', screenName),
    )
  }
  // Isolated: its seeks and its volume are nobody else's.
  made = { core, home, handle: new TheoPlayerHandleAdapter(core, { isolated: true, audioMode: true }) }
  return made
}

/** For volume, subtitles and casting. Playing, pausing and seeking go through the transport. */
export const getAudioHandle = (): PlayerHandle => audioCore().handle

/**
 * Lets the picture fill a positioned element, without a break in the sound. The returned function takes it back, and
 * must be called before that element leaves the document: from a layout effect.
 */
export function attachVideoTo(place: HTMLElement): () => void {
  const { core, home, handle } = audioCore()
  place.append(core.element)
  handle.setAspectRatio()
  audioStore.setState({ playerHost: THEO_PORTAL_KEY })
  return () => {
    if (core.element.parentElement !== place) return
    home.append(core.element)
    audioStore.setState({ playerHost: undefined })
  }
}
