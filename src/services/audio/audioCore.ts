// Owns the media element for audio.
import { THEO_PORTAL_KEY } from '../../base/app/constants'
import { debugSwitches } from '../../base/app/deployment/debugSwitches'
import { getCurrentScreenNameByRef } from '../../base/app/routes/currentScreen'
import type { PlayerHandle } from '../player/engine/playerHandle'
import { TheoPlayerHandleAdapter } from '../player/engine/TheoPlayerHandleAdapter'
import { MediaCore } from '../player/media/MediaCore'
import { audioStore } from './audioStore'

let instance: { core: MediaCore; handle: PlayerHandle; hiddenParent: HTMLElement } | undefined

export function audioCore() {
  if (instance) return instance
  const core = new MediaCore({ isAudioService: true })
  core.video.disablePictureInPicture = true
  // Hidden, but in the document: browsers pause a media element that is removed.
  const hiddenParent = Object.assign(document.createElement('div'), { id: 'audio-player-root-view', hidden: true })
  hiddenParent.dataset.testid = hiddenParent.id
  hiddenParent.append(core.element)
  document.body.append(hiddenParent)
  if (debugSwitches().playback) {
    const screenName = getCurrentScreenNameByRef()
    void import('../player/diagnostics/playbackDiagnostics').then(({ attachPlaybackDiagnostics }) =>
      attachPlaybackDiagnostics(core, 'audio', screenName),
    )
  }
  instance = {
    core,
    hiddenParent,
    handle: new TheoPlayerHandleAdapter(core, { isolated: true, audioMode: true }),
  }
  return instance
}

/** To play, pause or seek, use `services/audio/transport.ts` instead. */
export const getAudioHandle = (): PlayerHandle => audioCore().handle

/**
 * Shows the video in a positioned element. Call the returned function before that element leaves the document, which
 * would pause the audio.
 */
export function attachVideoTo(container: HTMLElement): () => void {
  const { core, hiddenParent, handle } = audioCore()
  container.append(core.element)
  handle.setAspectRatio()
  audioStore.setState({ playerHost: THEO_PORTAL_KEY })
  return () => {
    if (core.element.parentElement !== container) return
    hiddenParent.append(core.element)
    audioStore.setState({ playerHost: undefined })
  }
}
