// Reuses the video elements of players and ads in Safari, where a new one can't play audio before the next press.
import { capabilities } from '../../../base/host/capabilities'

/** The largest number of unused elements that are kept. */
const MAX_SPARE = 10

const spare: HTMLVideoElement[] = []
/** Elements that no press has unlocked yet. */
const locked = new Set<HTMLVideoElement>()

function makeVideo(): HTMLVideoElement {
  const video = Object.assign(document.createElement('video'), { playsInline: true })
  if (capabilities().unlocksAudioPerElement) locked.add(video)
  return video
}

export const acquireVideo = (): HTMLVideoElement => spare.pop() ?? makeVideo()

/** Call this when the element has released its stream and its listeners. */
export function releaseVideo(video: HTMLVideoElement): void {
  video.remove()
  if (!capabilities().unlocksAudioPerElement || spare.length >= MAX_SPARE) return
  video.removeAttribute('class')
  video.removeAttribute('style')
  spare.push(Object.assign(video, { volume: 1, defaultPlaybackRate: 1 }))
}

function onPress(): void {
  while (spare.length < MAX_SPARE) spare.unshift(makeVideo())
  for (const video of locked) for (const muted of [!video.muted, video.muted]) video.muted = muted
  locked.clear()
}

/** Call this when the application starts: the first press may come before the player's code is loaded. */
export function unlockAudioOnPress(): void {
  if (capabilities().unlocksAudioPerElement)
    for (const type of ['click', 'keydown']) window.addEventListener(type, onPress, true)
}
