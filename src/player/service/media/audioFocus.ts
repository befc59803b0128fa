// One sound at a time: a video that is heard pauses the audio service, and audio that starts pauses such a video.
// A muted video is nobody's business.
import { capabilities } from '../../../host/capabilities'
import { createListeners } from '../../../host/listeners'

type Video = { readonly isAudible: boolean; pause(): void }

const videos = new Set<Video>()
const listeners = createListeners<[]>()

export const onAudioFocusRequest = listeners.add

/** Whenever a video begins to play, or is unmuted. */
export function requestAudioFocus(video: Video): void {
  videos.add(video)
  if (video.isAudible) listeners.emit()
}

export const abandonAudioFocus = (video: Video): void => void videos.delete(video)

export const isVideoAudible = (): boolean => [...videos].some(video => video.isAudible)

/** It stays away from a film that somebody watches, and from nothing else. */
export const updateScreenSaver = () => capabilities().setScreenSaver?.(!isVideoAudible())

/** Gives whether one stands still now: it was heard, or the sound takes its decoder. */
export function pauseAudibleVideos(): boolean {
  const heard = [...videos].filter(video => video.isAudible)
  for (const video of heard) video.pause()
  return heard.length > 0 || capabilities().decoder.servesSound
}
