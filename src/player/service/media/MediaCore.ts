// One picture with its sound, subtitles and ads. It knows no store and no screen, so that several can run side by side.
import { capabilities } from '../../../host/capabilities'
import { type CastingStatus, casting, receiver } from '../../../host/casting'
import { setActiveSource } from './activeSources'
import { type AdBreak, createAdBreak } from './adBreak'
import { abandonAudioFocus, requestAudioFocus, updateScreenSaver } from './audioFocus'
import { acquireDecoder, releaseDecoder } from './decoder'
import { createMediaEvents } from './mediaEvents'
import type { MediaCoreError, MediaCoreSource } from './mediaTypes'
import type { Streaming, StreamingOptions } from './streaming'
import { createSubtitles } from './subtitles'
import { createTextTracks } from './textTracks'
import { fetchAds } from './vast'
import { acquireVideo, releaseVideo } from './videoPool'
import './media.css'

export type LoadOptions = StreamingOptions & { autoplay?: boolean }

type Run = {
  source: MediaCoreSource
  options: StreamingOptions
  plays: boolean
  /** It is in the element, or on its way there. */
  isLoaded: boolean
  ads?: ReturnType<typeof fetchAds>
  attempts: number
}

const HANDED_ON = ['play', 'pause', 'playing', 'waiting', 'seeked', 'ended', 'loadeddata', 'canplay'] as const
const FILE_ATTEMPTS = 3
const FILE_RETRY_MS = 700
/** What has played for so long since is over its last failure. */
const FILE_RECOVERY_SECONDS = 10
/** Of the picture's height. */
const SUBTITLE_SHARE = 0.042
/** Stays legible on the low picture of a phone held upright. */
const MIN_SUBTITLE_SIZE = 14

/** The one whose picture a receiver shows. */
let caster: MediaCore | undefined

const isStreamed = ({ type }: MediaCoreSource) => /mpegurl|dash|offline/i.test(type)

export class MediaCore {
  readonly element = Object.assign(document.createElement('div'), { className: 'media' })
  readonly video = Object.assign(acquireVideo(), { preload: 'auto' as const })
  readonly events = createMediaEvents()
  /** Of what listens to the element, which outlives it. */
  private readonly life = new AbortController()
  readonly subtitles = createSubtitles(this.video, this.life.signal)
  readonly text = createTextTracks(
    this.subtitles,
    () => this.streaming,
    () => this.events.emit('texttracklist', {}),
  )
  /** Each load has a record of its own: what comes late for an older one changes nothing. */
  private run: Run | undefined
  private library: Streaming | undefined
  private attaching: Promise<Streaming> | undefined
  private adBreak: AdBreak | undefined
  /** While another device shows it, the picture here stands still. The function ends that. */
  private endCast: (() => void) | undefined
  private readonly resizing = new ResizeObserver(([entry]) => {
    // Held upright, most of the height is empty.
    const { width, height } = entry!.contentRect
    const size = Math.max(MIN_SUBTITLE_SIZE, Math.min(height, (width * 9) / 16) * SUBTITLE_SHARE)
    this.element.style.setProperty('--subtitle-size', `${size}px`)
  })

  /** The core of the audio service is the one that videos take turns with. */
  readonly isAudioService: boolean

  constructor({ isAudioService = false } = {}) {
    this.isAudioService = isAudioService
    const { video, events } = this
    this.element.append(video, this.subtitles.element)
    this.resizing.observe(this.element)
    const on = (name: string, listener: () => void) =>
      video.addEventListener(name, () => this.run && listener(), { signal: this.life.signal })
    // An end is no pause, though the element tells both.
    const isEnd = (name: string) => name === 'pause' && video.ended
    for (const name of HANDED_ON) on(name, () => this.adBreak || this.endCast || isEnd(name) || events.emit(name, {}))
    for (const name of ['volumechange', 'ratechange'] as const) on(name, () => events.emit(name, {}))
    on(
      'timeupdate',
      () =>
        !this.adBreak && !this.endCast && video.readyState > 0 && events.emit('timeupdate', { currentTime: this.time }),
    )
    if (!isAudioService) {
      for (const name of ['play', 'volumechange', 'adevent'] as const) events.add(name, () => requestAudioFocus(this))
      for (const name of ['playing', 'pause', 'ended', 'volumechange', 'adevent', 'sourcechange'] as const)
        events.add(name, updateScreenSaver)
    }
    on('durationchange', () => this.tellDuration())
    on('error', () => this.streaming || this.retryFile())
  }

  get source(): MediaCoreSource | undefined {
    return this.run?.source
  }

  /** The streaming library, while it plays what is loaded. */
  get streaming(): Streaming | undefined {
    return this.run && isStreamed(this.run.source) ? this.library : undefined
  }

  /** The element that is heard. */
  get active(): HTMLVideoElement {
    return this.adBreak?.video ?? this.video
  }

  get isAudible(): boolean {
    const { paused, muted, volume } = this.active
    return !paused && !muted && volume > 0
  }

  /** Or will be, as soon as it is loaded. */
  get isHeard(): boolean {
    const { ended, muted, volume } = this.active
    return this.run?.plays === true && !ended && !muted && volume > 0
  }

  get paused(): boolean {
    return this.endCast ? receiver.paused() : this.active.paused
  }

  /** Fetches the streaming library and ties it to the element, which takes longer than the start of a stream itself. */
  prepare(): Promise<Streaming> {
    this.attaching ??= import('./streaming')
      .then(({ attachStreaming }) =>
        attachStreaming(this.video, this.subtitles, {
          onTracks: () => this.tellTracks(),
          onError: error => this.streaming && this.fail(error),
          signal: this.life.signal,
        }),
      )
      .then(
        library => {
          this.library = library
          return library
        },
        () => {
          this.attaching = undefined
          throw { errorCode: '1002', errorMessage: 'HTTP_ERROR' } satisfies MediaCoreError
        },
      )
    return this.attaching
  }

  load(source: MediaCoreSource | undefined, { autoplay = true, ...options }: LoadOptions = {}): void {
    const before = this.run?.isLoaded ? this.run.source : undefined
    this.adBreak?.stop()
    this.adBreak = undefined
    if (this.endCast) receiver.pause()
    const tags = (!this.endCast && source?.adTags) || []
    const { clientWidth: width, clientHeight: height } = this.element
    const ads = tags.length > 0 ? fetchAds(tags, { filmTime: source?.startAt ?? 0, width, height }) : undefined
    const waits = ads && autoplay && !capabilities().decoder.loadsBesideAd
    this.run = source && { source, options, plays: autoplay, isLoaded: false, ads, attempts: 1 }
    setActiveSource(this, source)
    this.video.autoplay = false
    this.video.pause()
    this.text.reset(source?.textTracks)
    if (before && (waits || !(source && isStreamed(source) && isStreamed(before)))) this.empty(before)
    this.events.emit('sourcechange', {})
    if (!this.run) return

    void this.showAds()
    if (!waits) this.fillElement(this.run)
    else if (isStreamed(this.run.source)) this.prepare().catch(() => {})
  }

  preload(source: MediaCoreSource): void {
    if (isStreamed(source)) this.library?.preload(source)
  }

  play(): void {
    if (!this.run) return
    this.run.plays = true
    if (this.endCast) return void receiver.play()
    if (this.run.ads && !this.adBreak) return void this.showAds()
    if (!this.run.isLoaded && !this.adBreak) return void this.fillElement(this.run)
    // A browser plays no sound before the viewer has touched the page: then it stands paused, and says so.
    this.active.play().catch(error => error?.name === 'NotAllowedError' && this.events.emit('autoplayrefused', {}))
  }

  pause(): void {
    if (this.run) this.run.plays = false
    this.video.autoplay = false
    if (this.endCast) return void receiver.pause()
    this.active.pause()
    this.streaming?.leaveLiveEdge()
  }

  /** Whoever plays it afterwards loads it again, where it stood. */
  letGo(): void {
    if (!this.run?.isLoaded && !this.adBreak) return
    this.pause()
    this.adBreak?.stop()
    this.adBreak = undefined
    this.emptyElement()
  }

  skipAd(): void {
    this.adBreak?.skip()
  }

  openAdClickThrough = (): boolean => this.adBreak?.follow() ?? false

  /** Whether positions count from a programme's start. */
  get hasProgramTime(): boolean {
    return this.programTime() !== undefined
  }

  get time(): number {
    if (this.video.readyState === 0) return this.source?.startAt ?? 0
    const time = this.programTime() ?? this.video.currentTime
    return this.endCast ? time + this.shownTime - this.video.currentTime : time
  }

  set time(seconds: number) {
    const { video, run } = this
    if (run && !run.isLoaded) {
      run.source = { ...run.source, startAt: seconds }
      return
    }
    const { start, end } = this.streaming?.seekRange() ?? { start: 0, end: video.duration }
    const target = this.shownTime + seconds - this.time
    const place = end > start ? Math.min(Math.max(target, start), end) : Math.max(0, seconds)
    if (this.endCast) receiver.seek(place)
    else {
      video.currentTime = place
      this.streaming?.leaveLiveEdge()
    }
  }

  /** 0 while it isn't known, and for what has no end. */
  get duration(): number {
    const { duration } = this.video
    return Number.isFinite(duration) && !this.streaming?.isLive() ? duration : 0
  }

  /** Hands what plays to another device, if there is one, and takes it back where that has got to. */
  startCasting(kind: CastingStatus): void {
    if (this.endCast || !casting.isAvailable(kind)) return
    const { paused } = this.active
    const ends = [
      receiver.onEvent(event => {
        if (event === 'time') this.events.emit('timeupdate', { currentTime: this.time })
        else this.events.emit(event, {})
      }),
      casting.onChange(() => casting.status() || this.takeBack()),
    ]
    caster?.takeBack(false)
    caster = this
    this.endCast = () => {
      for (const end of ends) end()
      this.endCast = undefined
      caster = undefined
    }
    this.adBreak?.stop()
    this.adBreak = undefined
    if (this.run) this.run.ads = undefined
    this.video.pause()
    casting.start(kind)
    if (this.run) this.showOnReceiver(paused)
  }

  /** Lets go of the receiver, unless that shows another. */
  endCasting(): void {
    if (this.endCast) casting.stop()
  }

  destroy(): void {
    this.load(undefined)
    this.endCast?.()
    abandonAudioFocus(this)
    releaseDecoder(this)
    this.events.emit('destroy', {})
    this.events.clear()
    this.resizing.disconnect()
    // Its small window would stay open without it.
    if (document.pictureInPictureElement === this.video) document.exitPictureInPicture().catch(() => {})
    this.life.abort()
    this.element.remove()
    const isFree = Promise.resolve(this.attaching?.then(library => library.destroy())).catch(() => {})
    void isFree.then(() => releaseVideo(this.video))
  }

  /** The place in the stream itself. */
  private get shownTime(): number {
    return this.endCast ? receiver.position() : this.video.currentTime
  }

  private showOnReceiver(paused: boolean): void {
    const { url, type } = this.source!
    receiver.load({ url, type, position: this.video.currentTime, duration: this.lastingDuration, paused })
  }

  /** A receiver would take the newest moment of a broadcast for its end. */
  private get lastingDuration(): number {
    return this.streaming?.isInProgress() ? 0 : this.duration
  }

  private takeBack(goesOn = !receiver.paused()): void {
    if (this.run) this.video.currentTime = receiver.position()
    this.endCast?.()
    if (goesOn) this.play()
    else this.events.emit('pause', {})
  }

  private programTime(): number | undefined {
    const origin = this.source?.timeOrigin?.()
    const date = origin === undefined ? undefined : this.streaming?.playheadDate()
    return date === undefined ? undefined : date - origin!
  }

  private fillElement(run: Run): void {
    if (!acquireDecoder(this)) return
    const { source, options } = run
    const isWanted = () => this.run === run
    run.isLoaded = true
    this.video.autoplay = run.plays && !run.ads && !this.endCast
    const loading = isStreamed(source)
      ? this.prepare().then(library => library.load(source, options, isWanted))
      : this.loadFile(source, isWanted)
    loading.then(
      () => isWanted() && this.onLoaded(source),
      error => isWanted() && this.fail(error),
    )
  }

  private emptyElement(): void {
    const { run } = this
    if (!run?.isLoaded) return
    const isNow = run.source.isLive || (this.streaming?.isLive() && !this.hasProgramTime)
    const source = { ...run.source, startAt: isNow || this.video.ended ? undefined : this.time }
    this.run = { ...run, source, isLoaded: false }
    this.text.reset(source.textTracks)
    this.empty(run.source)
    // The library takes its time, and the decoder is needed at once.
    this.video.removeAttribute('src')
    this.video.load()
    this.events.emit('sourcechange', {})
  }

  private empty(source: MediaCoreSource): void {
    if (isStreamed(source)) this.library?.unload()
    // One that was overtaken on its way isn't there, and the library may be at work in its place.
    else if (this.video.getAttribute('src') === source.url) {
      this.video.removeAttribute('src')
      this.video.load()
    }
  }

  /** A plain file needs no library, and one that holds the element lets go of it. */
  private async loadFile({ url, startAt }: MediaCoreSource, isWanted: () => boolean): Promise<void> {
    if (this.attaching) await this.attaching.then(library => library.release()).catch(() => {})
    if (!isWanted()) return
    this.video.src = url
    if (startAt) this.video.currentTime = startAt
  }

  private retryFile(): void {
    const { run, video } = this
    const { error, currentTime, played } = video
    if (!run || !error) return
    if (played.length > 0 && played.end(played.length - 1) - played.start(0) > FILE_RECOVERY_SECONDS) run.attempts = 1
    if (error.code === error.MEDIA_ERR_DECODE || run.attempts >= FILE_ATTEMPTS) {
      this.fail({ errorCode: `300${error.code}`, errorMessage: 'VIDEO_ERROR' })
      return
    }
    run.attempts += 1
    setTimeout(() => {
      if (this.run !== run) return
      video.load()
      if (!run.source.isLive) video.currentTime = currentTime || (run.source.startAt ?? 0)
      if (run.plays) this.play()
    }, FILE_RETRY_MS)
  }

  private onLoaded({ startAt, timeOrigin }: MediaCoreSource): void {
    // The start was asked for by its date, and the stream has none.
    if (startAt && timeOrigin && this.video.readyState > 0 && !this.hasProgramTime) this.time = startAt
    this.tellTracks()
    this.text.loadThumbnails()
    if (this.endCast) this.showOnReceiver(!this.run?.plays)
    else if (this.run?.plays && !this.adBreak) this.play()
  }

  /** They wait, as the film does, while that is to stand still. */
  private async showAds(): Promise<void> {
    const { run } = this
    const ads = await run?.ads
    if (!ads || this.run !== run || !run?.ads || !run.plays || this.adBreak) return
    const goOn = () => {
      this.adBreak = undefined
      if (!this.run) return
      this.run.ads = undefined
      this.tellDuration()
      if (this.run.plays) this.play()
    }
    if (ads.length === 0) goOn()
    else {
      if (!capabilities().decoder.loadsBesideAd) this.emptyElement()
      acquireDecoder(this)
      this.adBreak = createAdBreak(ads, this.video, this.events.emit, goOn)
      this.adBreak.begin()
    }
  }

  private tellDuration(): void {
    const { duration } = this
    if (this.adBreak || !duration) return
    if (this.endCast) receiver.setDuration(this.lastingDuration)
    this.events.emit('durationchange', { duration })
  }

  private tellTracks(): void {
    this.events.emit('mediatracklist', {})
    this.events.emit('texttracklist', {})
  }

  private fail(error: MediaCoreError): void {
    this.adBreak?.stop()
    this.adBreak = undefined
    this.pause()
    if (this.run) this.run.ads = undefined
    this.events.emit('error', { error })
  }
}
