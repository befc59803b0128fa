// How everything outside the engines controls playback. Positions and durations are seconds, in events too.
import type { CastingStatus } from '../../../host/casting'
import type { MediaEventName, MediaListener, PlayerTrack } from '../media/mediaTypes'
import type { StreamSource } from './streamSource'

export type PresentationMode = 'inline' | 'fullscreen' | 'pip'

export interface PlayerHandle {
  play(): void
  pause(): void
  seek(seconds: number): void
  setVolume(volume: number): void
  getCurrentPosition(): number
  paused: boolean
  muted: boolean
  /** From 0 to 1. */
  volume: number
  playbackRate: number
  /** On a channel, in catch-up and in a recording: since the programme's start. */
  currentTime: number
  /** 0 while it isn't known, and for a live stream. */
  readonly duration: number
  presentationMode: PresentationMode
  readonly source: { sources: { src: string; type: string }[] } | undefined
  /** Fetches the beginning of a stream that may be the next one. */
  preload(stream: StreamSource): void
  /** Does nothing before the ad allows it. */
  skipAd(): void
  /** Opens the page of the advertiser in another window. False where there is none. */
  openAdClickThrough(): boolean

  /** These two apply what the player store says. */
  setTrackStyle(): void
  setAspectRatio(): void
  toggleAudio(): void

  getAudioTracks(): PlayerTrack[]
  /** Led by the entry that switches text off, if there is any text. Thumbnails are among them. */
  getTextTracks(): PlayerTrack[]
  setAudioTrack(uid: number | undefined): void
  setTextTrack(uid: number | undefined): void
  readonly audioTrackUid: number | undefined
  /** `DISABLE_SUBTITLE_UID` while none shows. */
  readonly textTrackUid: number

  startAirplay(): void
  startChromecast(): void
  joinChromecast(): void
  stopCasting(): void
  castingStatus(): CastingStatus | undefined
  isAirplayAvailable(): boolean

  addEventListener<Name extends MediaEventName>(type: Name, listener: MediaListener<Name>): void
  removeEventListener<Name extends MediaEventName>(type: Name, listener: MediaListener<Name>): void
}

export type PlayerEvents = Pick<PlayerHandle, 'addEventListener' | 'removeEventListener'>

/** Listens until the returned function is called. */
export function onPlayerEvents(handle: PlayerEvents, listeners: { [Name in MediaEventName]?: MediaListener<Name> }) {
  const entries = Object.entries(listeners) as [MediaEventName, MediaListener<MediaEventName>][]
  for (const [type, listener] of entries) handle.addEventListener(type, listener)
  return (): void => {
    for (const [type, listener] of entries) handle.removeEventListener(type, listener)
  }
}
