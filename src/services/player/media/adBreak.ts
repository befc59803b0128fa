// Plays the ads of a break in a video element of their own.
import { awakeTimeMs } from '../../../base/app/clocks/deviceClock'
import { openExternally } from '../../../base/host/window/openAddress'
import { type AdMacroContext, fireAdTrackers, replaceAdMacros } from './adMacros'
import type { AdEventDetails, AdEventType, Emit } from './mediaTypes'
import type { AdWithFallbacks, LinearAd } from './vast'
import { acquireVideo, releaseVideo } from './videoPool'

/** An ad that stalls for this long ends. Ads in a row that don't begin to play share this time. */
const STALL_TIMEOUT_MS = 6000

/** VAST error codes. */
const PLAYBACK_FAILED = 400
const LOADING_TIMEOUT = 402

const QUARTILES = [
  [0.25, 'adfirstquartile', 'firstQuartile'],
  [0.5, 'admidpoint', 'midpoint'],
  [0.75, 'adthirdquartile', 'thirdQuartile'],
] as const

/** An ad is removed from `slots` once it is over, so an interrupted break can continue with the same ad. */
export function createAdBreak(slots: AdWithFallbacks[], film: HTMLVideoElement, emit: Emit, onDone: () => void) {
  const video = Object.assign(acquireVideo(), { className: 'media-ad', muted: film.muted, volume: film.volume })
  film.parentElement?.append(video)
  const emitAdEvent = (subType: AdEventType, ad: AdEventDetails = {}) => emit('adevent', { subType, ad })

  /** `files`, then `spares`, are tried after an `error` event before the ad has begun. */
  let current: { ad: LinearAd; files: string[]; spares: LinearAd[]; hasBegun: boolean; reached: number } | undefined
  const duration = () => (Number.isFinite(video.duration) ? video.duration : (current?.ad.duration ?? Number.NaN))
  const isSkippable = () => video.currentTime >= (current?.ad.skipOffset ?? Number.POSITIVE_INFINITY)

  /** Unlike `video.paused`, false for an ad that the browser refuses to play. */
  let hasPaused = false

  /** When the time limit for loading ads began. */
  let loadingSince = awakeTimeMs()
  let stallTimer: ReturnType<typeof setTimeout> | undefined
  function restartStallTimer(): void {
    clearTimeout(stallTimer)
    const giveUp = () => {
      if (!hasPaused || !video.paused) return next('error', LOADING_TIMEOUT)
      loadingSince = awakeTimeMs()
      restartStallTimer()
    }
    const loadingTimeLeft = loadingSince + STALL_TIMEOUT_MS - awakeTimeMs()
    const loadingTimeout = slots.length > 1 ? loadingTimeLeft / 2 : loadingTimeLeft
    if (current) stallTimer = setTimeout(giveUp, current.hasBegun ? STALL_TIMEOUT_MS : loadingTimeout)
  }

  function macroContextOf({ files }: LinearAd): AdMacroContext {
    const { currentTime: adTime, clientWidth: width, clientHeight: height } = video
    return { asset: video.src || files[0], adTime, filmTime: film.currentTime, width, height }
  }
  const track = (ad: LinearAd, event: string, errorCode?: number) =>
    fireAdTrackers(ad.trackers, event, { ...macroContextOf(ad), errorCode })

  function playFile(ad: LinearAd, [file = '', ...files]: string[], spares: LinearAd[]): void {
    current = { ad, files, spares, hasBegun: false, reached: -1 }
    hasPaused &&= video.paused
    video.src = file
    if (hasPaused) return
    video.play().catch(error => {
      // Before the viewer's first press, a browser may refuse to play audio: the ad is then started muted.
      if (error?.name !== 'NotAllowedError' || video.muted) return
      video.muted = true
      video.play().catch(() => {})
    })
  }

  function next(outcome?: 'complete' | 'skip' | 'error', errorCode?: number): void {
    if (current && outcome) track(current.ad, outcome, errorCode)
    if (current?.hasBegun) {
      emitAdEvent(outcome === 'skip' ? 'adskip' : 'adend')
      loadingSince = awakeTimeMs()
    }
    if (current) slots.shift()
    const [ad, ...spares] = slots[0] ?? []
    if (ad) {
      playFile(ad, ad.files, spares)
      restartStallTimer()
    } else {
      stop()
      onDone()
    }
  }

  function fail({ ad, files, spares, hasBegun }: NonNullable<typeof current>): void {
    const [spare, ...others] = spares
    if (!hasBegun && files.length > 0) playFile(ad, files, spares)
    else if (hasBegun || !spare) next('error', PLAYBACK_FAILED)
    else {
      track(ad, 'error', PLAYBACK_FAILED)
      playFile(spare, spare.files, others)
    }
  }

  function stop(): void {
    if (!current) return
    current = undefined
    clearTimeout(stallTimer)
    video.removeAttribute('src')
    video.load()
    Object.assign(video, { onplaying: null, ontimeupdate: null, onpause: null, onended: null, onerror: null })
    releaseVideo(video)
    emitAdEvent('adbreakend')
  }

  /** Reports the quartiles and progress marks between the last position and this one. */
  function reportProgress(position: number): void {
    if (!current?.hasBegun) return
    const { ad, reached } = current
    current.reached = position
    const isPassed = (mark = Number.NaN) => reached < mark && mark <= position
    for (const [share, subType, event] of QUARTILES) {
      if (!isPassed(share * duration())) continue
      track(ad, event)
      emitAdEvent(subType)
    }
    const progressTrackers = ad.trackers.filter(({ event, offset }) => event === 'progress' && isPassed(offset))
    fireAdTrackers(progressTrackers, 'progress', macroContextOf(ad))
    if (Math.floor(position) === Math.floor(reached)) return
    emitAdEvent('updateadbreak', {
      maxDuration: duration(),
      remainingDuration: duration() - position,
      skippable: isSkippable(),
    })
  }

  video.onplaying = () => {
    hasPaused = false
    if (current && !current.hasBegun) {
      current.hasBegun = true
      restartStallTimer()
      for (const event of ['impression', 'creativeView', 'start']) track(current.ad, event)
      // An ad that begins again after an interruption is still the same impression.
      current.ad.trackers = current.ad.trackers.filter(({ event }) => event !== 'impression')
      emitAdEvent('adbegin', { duration: duration() })
    }
    if (current) emit('playing', {})
  }
  video.ontimeupdate = () => {
    if (current?.hasBegun) restartStallTimer()
    reportProgress(video.currentTime)
  }
  video.onpause = () => {
    if (!current || video.ended) return
    hasPaused = true
    emit('pause', {})
  }
  video.onended = () => {
    reportProgress(video.duration)
    if (current) next('complete')
  }
  video.onerror = () => current && fail(current)

  return {
    video,
    stop,
    begin(): void {
      emitAdEvent('adbreakbegin', { totalAds: slots.length })
      next()
    },
    skip: (): void => void (isSkippable() && next('skip')),
    /** Opens the advertiser's page, if the ad has begun and has one. */
    openClickThrough(): boolean {
      const { ad } = current ?? {}
      if (!ad?.clickThroughUrl || !current?.hasBegun) return false
      track(ad, 'click')
      openExternally(replaceAdMacros(ad.clickThroughUrl, macroContextOf(ad)))
      return true
    },
  }
}

export type AdBreak = ReturnType<typeof createAdBreak>
