// Prevents a video and the audio service from being heard together: an audible video pauses the audio service, and
// audio that starts pauses such a video. Muted videos are ignored.
import { capabilities } from '../../../base/host/capabilities'
import { createListeners } from '../../../base/host/listeners'
import { mediaCores } from './mediaCores'

const listeners = createListeners<[]>()

export const onAudioFocusRequest = listeners.add

const audibleVideos = () => [...mediaCores].filter(({ isAudioService, isAudible }) => !isAudioService && isAudible)

/** Called when a video, or an ad before it, may have become audible. */
export function requestAudioFocus(video: { readonly isAudible: boolean }): void {
  if (video.isAudible) listeners.emit()
}

export const isVideoAudible = (): boolean => audibleVideos().length > 0

/** The screen saver is only disabled while a video with audio plays. */
export const updateScreenSaver = () => capabilities().setScreenSaver?.(!isVideoAudible())

/**
 * Pauses all audible videos. Returns whether a video may now show a frozen frame, because it was paused here or because
 * audio takes its decoder.
 */
export function pauseAudibleVideos(): boolean {
  const videos = audibleVideos()
  for (const video of videos) video.pause()
  return videos.length > 0 || capabilities().decoder.isUsedByAudio
}
