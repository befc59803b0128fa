// Sources and events of the media core, with times in seconds.

export type MediaCoreSource = {
  url: string
  /** The MIME type. */
  type: string
  /** By default the beginning, or the live edge. */
  startAt?: number
  /** The programme's start as a Unix time, from which positions count if the stream carries dates. */
  timeOrigin?: () => number | undefined
  lowLatency?: boolean
  /** Set for a radio station, which continues live after an interruption. */
  isLive?: boolean
  contentProtection?: ContentProtection
  textTracks?: readonly SideLoadedTrack[]
  /** VAST addresses of the ads that play before the stream. */
  adTags?: readonly string[]
}

export type ContentProtection = {
  keySystem: string
  licenseUrl: string
  certificateUrl?: string
  headers?: Record<string, string>
}

export type SideLoadedTrack = {
  default: boolean
  src: string
  label: string
  /** Thumbnail tracks have the kind "metadata". */
  kind: 'subtitles' | 'captions' | 'metadata'
  format: 'webvtt'
  language?: string
  /** The language's code, such as "en". */
  srclang?: string
}

export type Cue = { startTime: number; endTime: number; content: string }

export type PlayerTrack = {
  uid: number
  /** Such as "en", or "English" for a side-loaded track without a code. */
  language: string
  label: string
  kind: string
  /** The file of a side-loaded track. */
  src?: string
  cues?: readonly Cue[]
}

export type AbrStrategy = 'performance' | 'bandwidth' | 'quality'

/** `status`: the HTTP status of a failed request. 0 stands for a missing response. */
export type MediaCoreError = { errorCode: string; errorMessage: string; status?: number }

export type AdEventType =
  | 'adbreakbegin'
  | 'adbegin'
  | 'adfirstquartile'
  | 'admidpoint'
  | 'adthirdquartile'
  | 'adend'
  | 'adskip'
  | 'updateadbreak'
  | 'adbreakend'

/** The ad, or the break, that an event is about. */
export type AdEventDetails = {
  totalAds?: number
  duration?: number
  maxDuration?: number
  remainingDuration?: number
  skippable?: boolean
}

type Plain = 'play' | 'pause' | 'playing' | 'waiting' | 'seeked' | 'ended' | 'loadeddata' | 'canplay' | 'volumechange'
type Lifecycle = 'sourcechange' | 'destroy' | 'texttracklist' | 'mediatracklist' | 'castevent'

type MediaEvents = Record<Plain | Lifecycle | 'ratechange' | 'autoplayrefused', object> & {
  timeupdate: { currentTime: number }
  durationchange: { duration: number }
  error: { error: MediaCoreError }
  adevent: { subType: AdEventType; ad: AdEventDetails }
}

export type MediaEventName = keyof MediaEvents
export type MediaListener<Name extends MediaEventName> = (event: MediaEvents[Name] & { type: Name }) => void
export type Emit = <Name extends MediaEventName>(type: Name, details: MediaEvents[Name]) => void
