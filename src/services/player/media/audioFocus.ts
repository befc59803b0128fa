// Prevents a video and the audio service from being heard together.
import { capabilities } from '../../../base/host/capabilities'
import { createListeners } from '../../../base/host/listeners'
import { mediaCores } from './mediaCores'

const listeners = createListeners<[]>()

export const onAudioFocusRequest = listeners.add

const audibleVideos = () => [...mediaCores].filter(({ isAudioService, isAudible }) => !isAudioService && isAudible)

export function requestAudioFocus(video: { readonly isAudible: boolean }): void {
  if (video.isAudible) listeners.emit()
}

export const isVideoAudible = (): boolean => audibleVideos().length > 0

/** Where the application has to control the screen saver, it is disabled while a video is audible. */
export const updateScreenSaver = () => capabilities().setScreenSaver?.(!isVideoAudible())

/** Returns whether a video may now show a frozen frame. */
export function pauseAudibleVideos(): boolean {
  const videos = audibleVideos()
  for (const video of videos) video.pause()
  return videos.length > 0 || capabilities().decoder.isUsedByAudio
}
