// Plays the ads of a break in an element of their own, over the film that is loading beneath.
import { withMacros } from './adMacros'
import type { AdEventType, AdFacts, Emit } from './mediaTypes'
import type { AdPlace, LinearAd } from './vast'

/** An ad that stands still for so long is given up. Those that stand in for another have only what it has left of that. */
const STALL_MS = 6000

/** What VAST calls an ad that can't be shown, and one that doesn't come. */
const FAILED = 400
const TOO_LATE = 402

const QUARTILES = [
  [0.25, 'adfirstquartile', 'firstQuartile'],
  [0.5, 'admidpoint', 'midpoint'],
  [0.75, 'adthirdquartile', 'thirdQuartile'],
] as const

/** A break always ends, whatever becomes of its ads. `onDone` isn't called when it was stopped. */
export function createAdBreak(places: readonly AdPlace[], film: HTMLVideoElement, emit: Emit, onDone: () => void) {
  const video = Object.assign(document.createElement('video'), { className: 'media-ad', playsInline: true })
  Object.assign(video, { muted: film.muted, volume: film.volume })
  film.parentElement?.append(video)
  const tell = (subType: AdEventType, ad: AdFacts = {}) => emit('adevent', { subType, ad })

  const waiting = [...places]
  let current: { ad: LinearAd; spares: AdPlace; hasBegun: boolean; quartiles: number; second: number } | undefined
  let stall: ReturnType<typeof setTimeout> | undefined
  const mayStall = () => {
    clearTimeout(stall)
    const giveUp = () => (video.paused && current?.hasBegun ? mayStall() : next('error', TOO_LATE))
    if (current) stall = setTimeout(giveUp, STALL_MS)
  }
  const isSkippable = () => video.currentTime >= (current?.ad.skipOffset ?? Number.POSITIVE_INFINITY)

  function track({ url: asset, trackers }: LinearAd, name: string, errorCode?: number): void {
    const { currentTime: adTime, clientWidth: width, clientHeight: height } = video
    const moment = { asset, adTime, filmTime: film.currentTime, width, height, errorCode }
    for (const { event, url } of trackers) {
      if (event === name) fetch(withMacros(url, moment), { mode: 'no-cors', keepalive: true }).catch(() => {})
    }
  }

  function play([ad, ...spares]: AdPlace): boolean {
    if (!ad) return false
    current = { ad, spares, hasBegun: false, quartiles: 0, second: 0 }
    video.src = ad.url
    video.play().catch(() => {})
    return true
  }

  function next(outcome?: 'complete' | 'skip' | 'error', errorCode?: number): void {
    if (current && outcome) track(current.ad, outcome, errorCode)
    if (current?.hasBegun) tell(outcome === 'skip' ? 'adskip' : 'adend')
    if (play(waiting.shift() ?? [])) mayStall()
    else {
      stop()
      onDone()
    }
  }

  function fail({ ad, spares, hasBegun }: NonNullable<typeof current>): void {
    if (hasBegun || spares.length === 0) next('error', FAILED)
    else {
      track(ad, 'error', FAILED)
      play(spares)
    }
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
  video.onerror = () => current && fail(current)

  return {
    video,
    stop,
    begin(): void {
      tell('adbreakbegin', { totalAds: places.length })
      next()
    },
    skip: (): void => void (isSkippable() && next('skip')),
  }
}

export type AdBreak = ReturnType<typeof createAdBreak>
