// Plays the ads of a break in an element of their own, over the film that is loading beneath.
import type { AdEventType, AdFacts, Emit } from './mediaTypes'
import type { LinearAd } from './vast'

/** An ad that stands still for so long is given up. */
const STALL_MS = 6000

const QUARTILES = [
  [0.25, 'adfirstquartile', 'firstQuartile'],
  [0.5, 'admidpoint', 'midpoint'],
  [0.75, 'adthirdquartile', 'thirdQuartile'],
] as const

function track({ trackers }: LinearAd, name: string): void {
  for (const { event, url } of trackers) {
    if (event === name) fetch(url, { mode: 'no-cors', keepalive: true }).catch(() => {})
  }
}

/** A break always ends, whatever becomes of its ads. `onDone` isn't called when it was stopped. */
export function createAdBreak(ads: readonly LinearAd[], film: HTMLVideoElement, emit: Emit, onDone: () => void) {
  const video = Object.assign(document.createElement('video'), { className: 'media-ad', playsInline: true })
  Object.assign(video, { muted: film.muted, volume: film.volume })
  film.parentElement?.append(video)
  const tell = (subType: AdEventType, ad: AdFacts = {}) => emit('adevent', { subType, ad })

  const waiting = [...ads]
  let current: { ad: LinearAd; hasBegun: boolean; quartiles: number; second: number } | undefined
  let stall: ReturnType<typeof setTimeout> | undefined
  const mayStall = () => {
    clearTimeout(stall)
    if (current) stall = setTimeout(() => (video.paused && current?.hasBegun ? mayStall() : next('error')), STALL_MS)
  }
  const isSkippable = () => video.currentTime >= (current?.ad.skipOffset ?? Number.POSITIVE_INFINITY)

  function next(outcome?: 'complete' | 'skip' | 'error'): void {
    if (current && outcome) track(current.ad, outcome)
    if (current?.hasBegun) tell(outcome === 'skip' ? 'adskip' : 'adend')
    const ad = waiting.shift()
    if (!ad) {
      stop()
      onDone()
      return
    }
    current = { ad, hasBegun: false, quartiles: 0, second: 0 }
    video.src = ad.url
    video.play().catch(() => {})
    mayStall()
  }

  function stop(): void {
    if (!current) return
    current = undefined
    clearTimeout(stall)
    video.removeAttribute('src')
    video.load()
    video.remove()
    tell('adbreakend')
  }

  video.onplaying = () => {
    if (current && !current.hasBegun) {
      current.hasBegun = true
      for (const event of ['impression', 'start']) track(current.ad, event)
      tell('adbegin', { duration: current.ad.duration ?? video.duration })
    }
    if (current) emit('playing', {})
  }
  video.ontimeupdate = () => {
    if (!current?.hasBegun) return
    mayStall()
    const duration = current.ad.duration ?? video.duration
    for (const [share, subType, event] of QUARTILES.slice(current.quartiles)) {
      if (video.currentTime < share * duration) break
      current.quartiles += 1
      track(current.ad, event)
      tell(subType)
    }
    if (Math.floor(video.currentTime) === current.second) return
    current.second = Math.floor(video.currentTime)
    tell('updateadbreak', {
      maxDuration: duration,
      remainingDuration: duration - video.currentTime,
      skippable: isSkippable(),
    })
  }
  video.onpause = () => current && !video.ended && emit('pause', {})
  video.onended = () => current && next('complete')
  video.onerror = () => current && next('error')

  return {
    video,
    stop,
    begin(): void {
      tell('adbreakbegin', { totalAds: ads.length })
      next()
    },
    skip: (): void => void (isSkippable() && next('skip')),
  }
}

export type AdBreak = ReturnType<typeof createAdBreak>
