// Plays the ads of a break in an element of their own, over the film that is loading beneath.
import { openExternally } from '../../../host/window/openAddress'
import { type AdMacroContext, fireAdTrackers, withMacros } from './adMacros'
import type { AdEventType, AdFacts, Emit } from './mediaTypes'
import type { AdSlot, LinearAd } from './vast'
import { acquireVideo, releaseVideo } from './videoPool'

/** For how long a break may stand still. All its ads share that to begin, and one leaves half of the rest to the others. */
const STALL_TIMEOUT_MS = 6000

/** What VAST calls an ad that can't be shown, and one that doesn't come. */
const FAILED = 400
const TOO_LATE = 402

const QUARTILES = [
  [0.25, 'adfirstquartile', 'firstQuartile'],
  [0.5, 'admidpoint', 'midpoint'],
  [0.75, 'adthirdquartile', 'thirdQuartile'],
] as const

/** A break always ends, whatever becomes of its ads. `onDone` isn't called when it was stopped. */
export function createAdBreak(places: readonly AdSlot[], film: HTMLVideoElement, emit: Emit, onDone: () => void) {
  const video = Object.assign(acquireVideo(), { className: 'media-ad', muted: film.muted, volume: film.volume })
  film.parentElement?.append(video)
  const tell = (subType: AdEventType, ad: AdFacts = {}) => emit('adevent', { subType, ad })

  const waiting = [...places]
  /** `files`: those that are still untried. `reached`: how far it has played. */
  let current: { ad: LinearAd; files: string[]; spares: AdSlot; hasBegun: boolean; reached: number } | undefined
  const duration = () => (Number.isFinite(video.duration) ? video.duration : (current?.ad.duration ?? Number.NaN))
  const isSkippable = () => video.currentTime >= (current?.ad.skipOffset ?? Number.POSITIVE_INFINITY)

  let patience = STALL_TIMEOUT_MS
  let stillSince = performance.now()
  let stall: ReturnType<typeof setTimeout> | undefined
  function spendPatience(): void {
    patience -= performance.now() - stillSince
    stillSince = performance.now()
  }
  function mayStall(): void {
    stillSince = performance.now()
    clearTimeout(stall)
    const giveUp = () => (video.paused && current?.hasBegun ? mayStall() : next('error', TOO_LATE))
    const toBegin = waiting.length > 0 ? patience / 2 : patience
    if (current) stall = setTimeout(giveUp, current.hasBegun ? STALL_TIMEOUT_MS : toBegin)
  }

  function momentOf({ files }: LinearAd): AdMacroContext {
    const { currentTime: adTime, clientWidth: width, clientHeight: height } = video
    return { asset: video.src || files[0], adTime, filmTime: film.currentTime, width, height }
  }
  const track = (ad: LinearAd, event: string, errorCode?: number) =>
    fireAdTrackers(ad.trackers, event, { ...momentOf(ad), errorCode })

  function playFile(ad: LinearAd, [file = '', ...files]: string[], spares: AdSlot): void {
    current = { ad, files, spares, hasBegun: false, reached: -1 }
    video.src = file
    video.play().catch(error => {
      // A browser that allows no sound yet allows the picture.
      if (error?.name !== 'NotAllowedError' || video.muted) return
      video.muted = true
      video.play().catch(() => {})
    })
  }

  function next(outcome?: 'complete' | 'skip' | 'error', errorCode?: number): void {
    if (current && outcome) track(current.ad, outcome, errorCode)
    if (current?.hasBegun) tell(outcome === 'skip' ? 'adskip' : 'adend')
    if (outcome === 'error') spendPatience()
    const [ad, ...spares] = waiting.shift() ?? []
    if (ad) {
      playFile(ad, ad.files, spares)
      mayStall()
    } else {
      stop()
      onDone()
    }
  }

  function fail({ ad, files, spares, hasBegun }: NonNullable<typeof current>): void {
    const [spare, ...others] = spares
    if (!hasBegun && files.length > 0) playFile(ad, files, spares)
    else if (hasBegun || !spare) next('error', FAILED)
    else {
      track(ad, 'error', FAILED)
      playFile(spare, spare.files, others)
    }
  }

  function stop(): void {
    if (!current) return
    current = undefined
    clearTimeout(stall)
    video.removeAttribute('src')
    video.load()
    Object.assign(video, { onplaying: null, ontimeupdate: null, onpause: null, onended: null, onerror: null })
    releaseVideo(video)
    tell('adbreakend')
  }

  /** Tells what lies between there and where it was. */
  function reach(now: number): void {
    if (!current?.hasBegun) return
    const { ad, reached } = current
    current.reached = now
    const isPassed = (place = Number.NaN) => reached < place && place <= now
    for (const [share, subType, event] of QUARTILES) {
      if (!isPassed(share * duration())) continue
      track(ad, event)
      tell(subType)
    }
    const marks = ad.trackers.filter(({ event, offset }) => event === 'progress' && isPassed(offset))
    fireAdTrackers(marks, 'progress', momentOf(ad))
    if (Math.floor(now) === Math.floor(reached)) return
    tell('updateadbreak', { maxDuration: duration(), remainingDuration: duration() - now, skippable: isSkippable() })
  }

  video.onplaying = () => {
    if (current && !current.hasBegun) {
      spendPatience()
      current.hasBegun = true
      for (const event of ['impression', 'creativeView', 'start']) track(current.ad, event)
      tell('adbegin', { duration: duration() })
    }
    if (current) emit('playing', {})
  }
  video.ontimeupdate = () => {
    if (current?.hasBegun) mayStall()
    reach(video.currentTime)
  }
  video.onpause = () => current && !video.ended && emit('pause', {})
  video.onended = () => {
    reach(video.duration)
    if (current) next('complete')
  }
  video.onerror = () => current && fail(current)

  return {
    video,
    stop,
    begin(): void {
      tell('adbreakbegin', { totalAds: places.length })
      next()
    },
    skip: (): void => void (isSkippable() && next('skip')),
    /** Opens the advertiser's page, if there is one. */
    follow(): boolean {
      const { ad } = current ?? {}
      if (!ad?.page || !current?.hasBegun) return false
      track(ad, 'click')
      openExternally(withMacros(ad.page, momentOf(ad)))
      return true
    },
  }
}

export type AdBreak = ReturnType<typeof createAdBreak>
