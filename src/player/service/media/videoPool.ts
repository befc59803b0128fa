// The elements in which films, ads and reels play. Safari lets each of them sound once it was muted or unmuted within a
// press, and from then on always. Ads and reels begin long after one, so a press frees all that there are and some to
// spare, and those are used again.
import { capabilities } from '../../../host/capabilities'

/** As many as reels have beside each other, with those that are just leaving, and an ad. */
const SPARE = 10

const spare: HTMLVideoElement[] = []
/** Made since the last press. */
const unheard = new Set<HTMLVideoElement>()

function makeVideo(): HTMLVideoElement {
  const video = Object.assign(document.createElement('video'), { playsInline: true })
  if (capabilities().freesEachSound) unheard.add(video)
  return video
}

export const acquireVideo = (): HTMLVideoElement => spare.pop() ?? makeVideo()

/** Once it has let go of its stream, and nobody listens to it any more. */
export function releaseVideo(video: HTMLVideoElement): void {
  video.remove()
  if (!capabilities().freesEachSound || spare.length >= SPARE) return
  video.removeAttribute('class')
  video.removeAttribute('style')
  spare.push(Object.assign(video, { volume: 1, defaultPlaybackRate: 1 }))
}

function onPress(): void {
  while (spare.length < SPARE) spare.unshift(makeVideo())
  for (const video of unheard) for (const muted of [!video.muted, video.muted]) video.muted = muted
  unheard.clear()
}

/** From the start on: whoever knows where to press is there before the player's code. */
export function unlockAudioOnPress(): void {
  if (capabilities().freesEachSound)
    for (const type of ['click', 'keydown']) window.addEventListener(type, onPress, true)
}
