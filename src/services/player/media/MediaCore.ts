// Plays a stream in a video element. This module must not use the player store: several cores may exist at once.
import { capabilities } from '../../../base/host/capabilities'
import { type CastingKind, casting, castReceiver } from '../../../base/host/casting'
import { type AdBreak, createAdBreak } from './adBreak'
import { requestAudioFocus, updateScreenSaver } from './audioFocus'
import { acquireDecoder } from './decoder'
import { mediaCores } from './mediaCores'
import { createMediaEvents } from './mediaEvents'
import type { MediaCoreError, MediaCoreSource } from './mediaTypes'
import type { Streaming, StreamingOptions } from './streaming'
import { createSubtitles } from './subtitles'
import { createTextTracks } from './textTracks'
import { fetchAds } from './vast'
import { acquireVideo, releaseVideo } from './videoPool'
import './media.css'

export type LoadOptions = StreamingOptions & { autoplay?: boolean }

type Playback = {
  source: MediaCoreSource
  options: StreamingOptions
  shouldPlay: boolean
  /** Also true while the source is being loaded. */
  isLoaded: boolean
  /** Whether the source itself has played since it was loaded, and not only its ads. */
  hasPlayed?: boolean
  ads?: ReturnType<typeof fetchAds>
  attempts: number
}

const FORWARDED_EVENTS = ['play', 'pause', 'playing', 'waiting', 'seeked', 'ended', 'loadeddata', 'canplay'] as const
const FILE_ATTEMPTS = 3
const FILE_RETRY_MS = 700
/** After this time a stalled plain file fails, if playback is waiting for data. */
const FILE_TIMEOUT_MS = 15_000
/** Once the played ranges of a plain file span more than this, its earlier failures no longer count. */
const FILE_RECOVERY_SECONDS = 10
/** The subtitle element's font size, as a share of a 16:9 picture's height. */
const SUBTITLE_HEIGHT_SHARE = 0.042
/** In CSS pixels. */
const MIN_SUBTITLE_SIZE = 14

/** The core that is connected to the casting receiver. */
let castingCore: MediaCore | undefined

const isStreamed = ({ type }: MediaCoreSource) => /mpegurl|dash|offline/i.test(type)

export class MediaCore {
  readonly element = Object.assign(document.createElement('div'), { className: 'media' })
  readonly video = Object.assign(acquireVideo(), { preload: 'auto' as const })
  readonly events = createMediaEvents()
  /** Ends the listeners on the video element, which may be reused after this core is destroyed. */
  private readonly lifetime = new AbortController()
  readonly subtitles = createSubtitles(this.video, this.lifetime.signal)
  readonly text = createTextTracks(
    this.subtitles,
    () => this.streaming,
    () => this.events.emit('texttracklist', {}),
  )
  /** A load replaces this object, so that late results of the previous load can be ignored. */
  private playback: Playback | undefined
  private library: Streaming | undefined
  private attaching: Promise<Streaming> | undefined
  private adBreak: AdBreak | undefined
  /** Disconnects this core from the casting receiver. Undefined while the core isn't casting. */
  private endCast: (() => void) | undefined
  private readonly resizeObserver = new ResizeObserver(([entry]) => {
    // Subtitles are scaled to the picture, which may not fill the element's height on a phone held upright.
    const { width, height } = entry!.contentRect
    const pictureHeight = Math.min(height, (width * 9) / 16)
    const size = Math.max(MIN_SUBTITLE_SIZE, pictureHeight * SUBTITLE_HEIGHT_SHARE)
    this.element.style.setProperty('--subtitle-size', `${size}px`)
    this.element.style.setProperty('--picture-bottom', `${(height - pictureHeight) / 2}px`)
  })

  /** Whether this core belongs to the audio service. */
  readonly isAudioService: boolean

  constructor({ isAudioService = false } = {}) {
    this.isAudioService = isAudioService
    mediaCores.add(this)
    const { video, events } = this
    this.element.append(video, this.subtitles.element)
    this.resizeObserver.observe(this.element)
    const on = (name: string, listener: () => void) =>
      video.addEventListener(name, () => this.playback && listener(), { signal: this.lifetime.signal })
    // At the end of a title the element also emits `pause`, which isn't forwarded.
    const isEnd = (name: string) => name === 'pause' && video.ended
    for (const name of FORWARDED_EVENTS)
      on(name, () => this.adBreak || this.endCast || isEnd(name) || events.emit(name, {}))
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
    on('durationchange', () => this.emitDuration())
    on('playing', () => {
      this.playback!.hasPlayed = true
    })
    on('error', () => this.streaming || this.retryFile())
    on('stalled', () => this.streaming || this.watchStalledFile())
  }

  get source(): MediaCoreSource | undefined {
    return this.playback?.source
  }

  /** Undefined for plain files. */
  get streaming(): Streaming | undefined {
    return this.playback && isStreamed(this.playback.source) ? this.library : undefined
  }

  /** The video element that plays: that of the ad during an ad break. */
  get active(): HTMLVideoElement {
    return this.adBreak?.video ?? this.video
  }

  /** The end of what a live stream offers so far, if it is known. */
  get availableEnd(): number | undefined {
    return this.adBreak ? undefined : this.streaming?.availableEnd()
  }

  get isAudible(): boolean {
    const { paused, muted, volume } = this.active
    return !paused && !muted && volume > 0
  }

  /** Whether the core should play audibly, even if its source is still loading. */
  get willBeAudible(): boolean {
    const { ended, muted, volume } = this.active
    return this.playback?.shouldPlay === true && !ended && !muted && volume > 0
  }

  get paused(): boolean {
    return this.endCast ? castReceiver.paused() : this.active.paused
  }

  /** Loads the streaming library and attaches it to the video element. */
  prepare(): Promise<Streaming> {
    this.attaching ??= import('./streaming')
      .then(({ attachStreaming }) =>
        attachStreaming(this.video, this.subtitles, {
          onTracks: () => this.emitTracks(),
          onError: error => this.streaming && this.fail(error),
          signal: this.lifetime.signal,
        }),
      )
      .then(
        library => {
          this.library = library
          return library
        },
        () => {
          this.attaching = undefined
          throw { errorCode: '1002', errorMessage: 'HTTP_ERROR', status: 0 } satisfies MediaCoreError
        },
      )
    return this.attaching
  }

  load(source: MediaCoreSource | undefined, { autoplay = true, ...options }: LoadOptions = {}): void {
    const previousSource = this.playback?.isLoaded ? this.playback.source : undefined
    this.adBreak?.stop()
    this.adBreak = undefined
    if (this.endCast) castReceiver.pause()
    const tags = (!this.endCast && source?.adTags) || []
    const { clientWidth: width, clientHeight: height } = this.element
    const ads = tags.length > 0 ? fetchAds(tags, { filmTime: source?.startAt ?? 0, width, height }) : undefined
    const loadsAfterAds = ads && autoplay && !capabilities().decoder.canLoadDuringAd
    this.playback = source && { source, options, shouldPlay: autoplay, isLoaded: false, ads, attempts: 1 }
    this.video.autoplay = false
    this.video.pause()
    this.text.reset(source?.textTracks)
    if (previousSource && (loadsAfterAds || !(source && isStreamed(source) && isStreamed(previousSource))))
      this.unloadSource(previousSource)
    this.events.emit('sourcechange', {})
    if (!this.playback) return

    void this.showAds()
    if (!loadsAfterAds) this.fillElement(this.playback)
    else if (isStreamed(this.playback.source)) this.prepare().catch(() => {})
  }

  preload(source: MediaCoreSource): void {
    if (isStreamed(source)) this.library?.preload(source)
  }

  play(): void {
    if (!this.playback) return
    this.playback.shouldPlay = true
    if (this.endCast) return void castReceiver.play()
    if (this.playback.ads && !this.adBreak) return void this.showAds()
    if (!this.playback.isLoaded && !this.adBreak) return void this.fillElement(this.playback)
    // Before the viewer's first press, a browser may refuse to play audio.
    this.active.play().catch(error => error?.name === 'NotAllowedError' && this.events.emit('autoplayrefused', {}))
  }

  pause(): void {
    if (this.playback) this.playback.shouldPlay = false
    this.video.autoplay = false
    if (this.endCast) return void castReceiver.pause()
    this.active.pause()
    this.streaming?.leaveLiveEdge()
  }

  /** Frees the decoder by emptying the element. */
  suspend(): void {
    if (!this.playback?.isLoaded && !this.adBreak) return
    this.pause()
    this.adBreak?.stop()
    this.adBreak = undefined
    this.emptyElement()
  }

  skipAd(): void {
    this.adBreak?.skip()
  }

  openAdClickThrough = (): boolean => this.adBreak?.openClickThrough() ?? false

  /** Whether positions count from a programme's start. */
  get hasProgramTime(): boolean {
    return this.programTime() !== undefined
  }

  get time(): number {
    if (this.video.readyState === 0) return this.source?.startAt ?? 0
    const time = this.programTime() ?? this.video.currentTime
    return this.endCast ? time + this.streamTime - this.video.currentTime : time
  }

  set time(seconds: number) {
    const { video, playback, time } = this
    // Also after loading: the source may be loaded again before it plays.
    if (playback) playback.source = { ...playback.source, startAt: seconds }
    if (playback && !playback.isLoaded) return
    const { start, end } = this.streaming?.seekRange() ?? { start: 0, end: video.duration }
    const target = this.streamTime + seconds - time
    const position = end > start ? Math.min(Math.max(target, start), end) : Math.max(0, seconds)
    if (this.endCast) castReceiver.seek(position)
    else {
      video.currentTime = position
      this.streaming?.leaveLiveEdge()
    }
  }

  /** 0 if it is infinite, as for most live streams, or not known yet. */
  get duration(): number {
    const { duration } = this.video
    return Number.isFinite(duration) && !this.streaming?.isLive() ? duration : 0
  }

  /** Continues playback on another device, if one is available. */
  startCasting(kind: CastingKind): void {
    if (this.endCast || !casting.isAvailable(kind)) return
    const { paused } = this.active
    const cleanups = [
      castReceiver.onEvent(event => {
        if (event === 'time') this.events.emit('timeupdate', { currentTime: this.time })
        else this.events.emit(event, {})
      }),
      casting.onChange(() => casting.status() || this.continueLocally()),
    ]
    castingCore?.continueLocally(false)
    castingCore = this
    this.endCast = () => {
      for (const cleanup of cleanups) cleanup()
      this.endCast = undefined
      castingCore = undefined
    }
    this.adBreak?.stop()
    this.adBreak = undefined
    if (this.playback) this.playback.ads = undefined
    this.video.pause()
    casting.start(kind)
    if (this.playback) this.showOnReceiver(paused)
  }

  /** Ends casting if this core is connected to the receiver. */
  endCasting(): void {
    if (this.endCast) casting.stop()
  }

  destroy(): void {
    this.load(undefined)
    this.endCast?.()
    mediaCores.delete(this)
    this.events.emit('destroy', {})
    this.events.clear()
    this.resizeObserver.disconnect()
    if (document.pictureInPictureElement === this.video) document.exitPictureInPicture().catch(() => {})
    this.lifetime.abort()
    this.element.remove()
    const isFree = Promise.resolve(this.attaching?.then(library => library.destroy())).catch(() => {})
    void isFree.then(() => releaseVideo(this.video))
  }

  /** The position in the stream itself, not since a programme's start. */
  private get streamTime(): number {
    return this.endCast ? castReceiver.position() : this.video.currentTime
  }

  private showOnReceiver(paused: boolean): void {
    const { url, type } = this.source!
    castReceiver.load({ url, type, position: this.video.currentTime, duration: this.receiverDuration, paused })
  }

  /** 0 for a programme that is still on air, as a receiver would take its live edge for the end. */
  private get receiverDuration(): number {
    return this.streaming?.isOnAir() ? 0 : this.duration
  }

  private continueLocally(shouldPlay = !castReceiver.paused()): void {
    if (this.playback) this.video.currentTime = castReceiver.position()
    this.endCast?.()
    if (shouldPlay) this.play()
    else this.events.emit('pause', {})
  }

  private programTime(): number | undefined {
    const origin = this.source?.timeOrigin?.()
    const date = origin === undefined ? undefined : this.streaming?.playheadDate()
    return date === undefined ? undefined : date - origin!
  }

  private fillElement(playback: Playback): void {
    if (!acquireDecoder(this)) return
    const { source, options } = playback
    const isWanted = () => this.playback === playback
    playback.isLoaded = true
    this.video.autoplay = playback.shouldPlay && !playback.ads && !this.endCast
    // `waiting` is emitted here, as an element that starts by `autoplay` doesn't emit it while it loads.
    if (this.video.autoplay) this.events.emit('waiting', {})
    const loading = isStreamed(source)
      ? this.prepare().then(library => library.load(source, options, isWanted))
      : this.loadFile(source, isWanted)
    loading.then(
      () => isWanted() && this.onLoaded(source),
      error => isWanted() && this.fail(error),
    )
  }

  private emptyElement(): void {
    const { playback } = this
    if (!playback?.isLoaded) return
    this.playback = {
      ...playback,
      source: { ...playback.source, startAt: this.resumeAt },
      isLoaded: false,
      hasPlayed: false,
    }
    this.text.reset(playback.source.textTracks)
    this.unloadSource(playback.source)
    // The library unloads asynchronously, but the decoder has to be free at once.
    this.video.removeAttribute('src')
    this.video.load()
    this.events.emit('sourcechange', {})
  }

  /** Where the source continues after an ad, a failure or the loss of its decoder. By default, where it would start. */
  private get resumeAt(): number | undefined {
    const { video, streaming, source } = this
    // The element's own `played` also grows when the library seeks to the live edge.
    if (!this.playback?.hasPlayed) return source?.startAt
    // A film without an end marker counts as live, but always has a start position.
    const hasPosition = source?.startAt !== undefined || !streaming?.isLive() || this.hasProgramTime
    return source?.isLive || !hasPosition || video.ended ? undefined : this.time
  }

  private unloadSource(source: MediaCoreSource): void {
    if (isStreamed(source)) this.library?.unload()
    // The element may not have this file yet: `loadFile` first waits for the library.
    else if (this.video.getAttribute('src') === source.url) {
      this.video.removeAttribute('src')
      this.video.load()
    }
  }

  /** A plain file plays without the library, which has to release the element first. */
  private async loadFile({ url, startAt }: MediaCoreSource, isWanted: () => boolean): Promise<void> {
    if (this.attaching) await this.attaching.then(library => library.release()).catch(() => {})
    if (!isWanted()) return
    this.video.src = url
    if (startAt) this.video.currentTime = startAt
  }

  private watchStalledFile(): void {
    const { playback, video } = this
    const check = () => {
      if (this.playback !== playback) return
      if (playback?.shouldPlay && video.readyState < video.HAVE_FUTURE_DATA)
        this.fail({ errorCode: '1003', errorMessage: 'TIMEOUT', status: 0 })
      else timer = setTimeout(check, FILE_TIMEOUT_MS)
    }
    let timer = setTimeout(check, FILE_TIMEOUT_MS)
    video.addEventListener('progress', () => clearTimeout(timer), { once: true, signal: this.lifetime.signal })
  }

  private retryFile(): void {
    const { playback, video } = this
    const { error, currentTime, played } = video
    if (!playback || !error) return
    if (played.length > 0 && played.end(played.length - 1) - played.start(0) > FILE_RECOVERY_SECONDS)
      playback.attempts = 1
    if (error.code === error.MEDIA_ERR_DECODE || playback.attempts >= FILE_ATTEMPTS) {
      this.fail({ errorCode: `300${error.code}`, errorMessage: 'VIDEO_ERROR' })
      return
    }
    playback.attempts += 1
    setTimeout(() => {
      if (this.playback !== playback) return
      video.load()
      if (!playback.source.isLive) video.currentTime = currentTime || (playback.source.startAt ?? 0)
      if (playback.shouldPlay) this.play()
    }, FILE_RETRY_MS)
  }

  private onLoaded({ startAt, timeOrigin }: MediaCoreSource): void {
    // Sets the start of a stream without dates: with a browser's own HLS player, the library ignores the start date.
    if (startAt !== undefined && timeOrigin && this.video.readyState > 0 && !this.hasProgramTime) this.time = startAt
    this.emitTracks()
    this.text.loadThumbnails()
    if (this.endCast) this.showOnReceiver(!this.playback?.shouldPlay)
    else if (this.playback?.shouldPlay && !this.adBreak) this.play()
  }

  /** Ads don't begin while playback is paused. */
  private async showAds(): Promise<void> {
    const { playback } = this
    const ads = await playback?.ads
    if (!ads || this.playback !== playback || !playback?.ads || !playback.shouldPlay || this.adBreak) return
    const hasAds = ads.length > 0
    const endAds = () => {
      this.adBreak = undefined
      if (!this.playback) return
      this.playback.ads = undefined
      this.emitDuration()
      const { streaming } = this
      // The broadcast has moved on during the ads.
      if (hasAds && this.resumeAt === undefined && streaming?.isOnAir())
        this.video.currentTime = streaming.seekRange().end
      if (this.playback.shouldPlay) this.play()
    }
    if (!hasAds) endAds()
    else {
      if (!capabilities().decoder.canLoadDuringAd) this.emptyElement()
      acquireDecoder(this)
      this.adBreak = createAdBreak(ads, this.video, this.events.emit, endAds)
      this.adBreak.begin()
    }
  }

  private emitDuration(): void {
    const { duration } = this
    if (this.adBreak || !duration) return
    if (this.endCast) castReceiver.setDuration(this.receiverDuration)
    this.events.emit('durationchange', { duration })
  }

  private emitTracks(): void {
    this.events.emit('mediatracklist', {})
    this.events.emit('texttracklist', {})
  }

  private fail(error: MediaCoreError): void {
    if (this.adBreak) {
      // The ads continue, and the title is loaded again after them.
      this.emptyElement()
      return
    }
    this.pause()
    if (this.playback) this.playback.ads = undefined
    this.events.emit('error', { error })
  }
}
