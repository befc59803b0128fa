// Ensures that only one player is heard: an audible video pauses the audio service, and audio that starts pauses such a
// video. Muted videos are ignored.
import { capabilities } from '../../../base/host/capabilities'
import { createListeners } from '../../../base/host/listeners'

type Video = { readonly isAudible: boolean; pause(): void }

const videos = new Set<Video>()
const listeners = createListeners<[]>()

export const onAudioFocusRequest = listeners.add

/** Called whenever a video begins to play, or is unmuted. */
export function requestAudioFocus(video: Video): void {
  videos.add(video)
  if (video.isAudible) listeners.emit()
}

export const abandonAudioFocus = (video: Video): void => void videos.delete(video)

export const isVideoAudible = (): boolean => [...videos].some(video => video.isAudible)

/** The screen saver is only disabled while a video with audio plays. */
export const updateScreenSaver = () => capabilities().setScreenSaver?.(!isVideoAudible())

/**
 * Pauses all audible videos. Returns whether a video may now show a frozen frame, because it was paused here or because
 * audio takes its decoder.
 */
export function pauseAudibleVideos(): boolean {
  const audible = [...videos].filter(video => video.isAudible)
  for (const video of audible) video.pause()
  return audible.length > 0 || capabilities().decoder.isUsedByAudio
}
