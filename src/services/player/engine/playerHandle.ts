// The interface that controls a player, with positions and durations in seconds.
import type { CastingKind } from '../../../base/host/casting'
import type { MediaEventName, MediaListener, PlayerTrack } from '../media/mediaTypes'
import type { StreamSource } from './streamSource'

export type PresentationMode = 'inline' | 'fullscreen' | 'pip'

export interface PlayerHandle {
  play(): void
  pause(): void
  seek(seconds: number): void
  setVolume(volume: number): void
  paused: boolean
  muted: boolean
  /** From 0 to 1. */
  volume: number
  playbackRate: number
  /** For a programme, positions may count from its start instead of the stream's. */
  currentTime: number
  /** 0 if it is infinite, as for most live streams, or not known yet. */
  readonly duration: number
  presentationMode: PresentationMode
  readonly source: { sources: { src: string; type: string }[] } | undefined
  /** Announces a stream that may be played next. */
  preload(stream: StreamSource): void
  /** Does nothing if the ad can't be skipped yet. */
  skipAd(): void
  /** Returns false if there is no advertiser's page to open. */
  openAdClickThrough(): boolean

  /** Applies the viewer's subtitle style from the player store. */
  setTrackStyle(): void
  setAspectRatio(): void

  getAudioTracks(): PlayerTrack[]
  /** Includes thumbnail tracks and, if there are subtitles, an entry that turns them off. */
  getTextTracks(): PlayerTrack[]
  setAudioTrack(uid: number | undefined): void
  setTextTrack(uid: number | undefined): void
  readonly audioTrackUid: number | undefined
  /** `DISABLE_SUBTITLE_UID` while no subtitles are selected. */
  readonly textTrackUid: number

  startAirplay(): void
  startChromecast(): void
  joinChromecast(): void
  stopCasting(): void
  castingStatus(): CastingKind | undefined
  isAirplayAvailable(): boolean

  addEventListener<Name extends MediaEventName>(type: Name, listener: MediaListener<Name>): void
  removeEventListener<Name extends MediaEventName>(type: Name, listener: MediaListener<Name>): void
}

export type PlayerEvents = Pick<PlayerHandle, 'addEventListener' | 'removeEventListener'>

/** The returned function removes the listeners. */
export function onPlayerEvents(handle: PlayerEvents, listeners: { [Name in MediaEventName]?: MediaListener<Name> }) {
  const entries = Object.entries(listeners) as [MediaEventName, MediaListener<MediaEventName>][]
  for (const [type, listener] of entries) handle.addEventListener(type, listener)
  return (): void => {
    for (const [type, listener] of entries) handle.removeEventListener(type, listener)
  }
}
