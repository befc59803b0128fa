// Implements `PlayerHandle` with a `MediaCore`.
import { Event } from '../../../base/app/event'
import { setPlayerFullScreen } from '../../../base/app/layout/fullScreen'
import { playerStore } from '../../../base/app/stores/playerStore'
import { casting } from '../../../base/host/casting'
import { isFullScreen } from '../../../base/host/window/windowSize'
import type { MediaCore } from '../media/MediaCore'
import { mediaCoreSourceOf, type SourceOptions } from './mediaCoreSource'
import type { PlayerHandle, PresentationMode } from './playerHandle'
import type { StreamSource } from './streamSource'
import { createDisableSubtitle, DISABLE_SUBTITLE_UID, dedupTracks, isThumbnailTrack } from './tracks'

const OBJECT_FIT: Record<string, string> = { Contain: 'contain', Cover: 'cover', Stretch: 'fill' }

export class TheoPlayerHandleAdapter implements PlayerHandle {
  readonly addEventListener: PlayerHandle['addEventListener']
  readonly removeEventListener: PlayerHandle['removeEventListener']

  constructor(
    private readonly core: MediaCore,
    private readonly options: SourceOptions,
  ) {
    const { events } = core
    this.addEventListener = events.add
    this.removeEventListener = events.remove
    events.add(
      'destroy',
      casting.onChange(() => events.emit('castevent', {})),
    )
  }

  play = () => this.core.play()
  pause = () => this.core.pause()
  skipAd = () => this.core.skipAd()
  openAdClickThrough = () => this.core.openAdClickThrough()
  preload = (stream: StreamSource) => this.core.preload(mediaCoreSourceOf(stream, undefined, this.options))

  seek = (seconds: number): void => {
    if (!Number.isFinite(seconds)) return
    if (!this.options.isolated) Event.emit('forcedPositionUpdate', seconds)
    this.core.time = seconds
  }
  get currentTime() {
    return this.core.time
  }
  set currentTime(seconds) {
    this.seek(seconds)
  }
  get duration() {
    return this.core.duration
  }
  get paused() {
    return this.core.paused
  }
  set paused(paused) {
    if (paused) this.pause()
    else this.play()
  }
  get playbackRate() {
    return this.core.video.playbackRate
  }
  set playbackRate(rate) {
    Object.assign(this.core.video, { playbackRate: rate, defaultPlaybackRate: rate })
  }
  get source() {
    const { source } = this.core
    return source && { sources: [{ src: source.url, type: source.type }] }
  }

  get muted() {
    return this.core.video.muted
  }
  set muted(muted) {
    for (const video of [this.core.video, this.core.active]) video.muted = muted
  }
  get volume() {
    return this.core.video.volume
  }
  set volume(volume) {
    this.setVolume(volume)
  }
  setVolume = (volume: number): void => {
    for (const video of [this.core.video, this.core.active]) video.volume = Math.min(1, Math.max(0, volume || 0))
  }

  get presentationMode(): PresentationMode {
    if (document.pictureInPictureElement === this.core.video) return 'pip'
    return isFullScreen() ? 'fullscreen' : 'inline'
  }
  // If a browser refuses picture-in-picture, the error is ignored.
  set presentationMode(mode) {
    if (mode === 'pip') this.core.video.requestPictureInPicture?.().catch(() => {})
    else if (this.presentationMode === 'pip') document.exitPictureInPicture().catch(() => {})
    setPlayerFullScreen(mode === 'fullscreen')
  }
  setTrackStyle = () => this.core.subtitles.setStyle(playerStore.getState().trackStyle)
  setAspectRatio = (): void => {
    this.core.video.style.objectFit = OBJECT_FIT[playerStore.getState().aspectRatio] ?? 'contain'
  }

  getAudioTracks = () => dedupTracks(this.core.streaming?.audioTracks() ?? [])
  getTextTracks = () => {
    const tracks = dedupTracks(this.core.text.list())
    return tracks.every(isThumbnailTrack) ? tracks : [createDisableSubtitle(), ...tracks]
  }
  setAudioTrack = (uid: number | undefined): void => {
    if (uid !== undefined) this.core.streaming?.selectAudio(uid)
  }
  setTextTrack = (uid: number | undefined) => this.core.text.show(uid)
  get audioTrackUid() {
    return this.core.streaming?.audioTracks().find(({ active }) => active)?.uid
  }
  get textTrackUid() {
    return this.core.text.shown() ?? DISABLE_SUBTITLE_UID
  }

  startAirplay = () => this.core.startCasting('Airplay')
  startChromecast = () => this.core.startCasting('Chromecast')
  joinChromecast = this.startChromecast
  stopCasting = () => casting.stop()
  castingStatus = () => casting.status()
  isAirplayAvailable = () => casting.isAvailable('Airplay')
}
