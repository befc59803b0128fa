import type { CSSProperties, ReactNode, RefObject } from 'react'
import type { AbrStrategy } from '../media/mediaTypes'
import type { PlayerContentInfo } from './metadata'
import type { PlayerHandle } from './playerHandle'
import type { StreamSource } from './streamSource'

export type PlayerError = { error: string; type: string }

/** What every engine takes. */
export type PlayerProps = {
  /** None stops playback. */
  stream: StreamSource | undefined
  /** Ads, and the subtitles and thumbnails beside the stream. */
  adsEnabled?: boolean
  /** The hidden player of the audio service. */
  audioMode?: boolean
  /** Starts muted. */
  audioDisabled?: boolean
  /** One of several, such as a tile's preview: it writes no store and no report, and neither hears nor tells the bus. */
  isolated?: boolean
  autoplay?: boolean
  loopVideo?: boolean
  forbidPip?: boolean
  disableBackgroundAudio?: boolean
  /** In place of the descriptor's choice. */
  abrStrategy?: AbrStrategy
  /** Seconds. */
  targetBuffer?: number
  /** What reports name, in place of the stream's own title. */
  content?: PlayerContentInfo
  /** Seconds: shorter viewings aren't reported. */
  watchedMinDuration?: number
  /** Absent: it fills its parent. */
  style?: CSSProperties
  children?: ReactNode
  handle?: RefObject<PlayerHandle | null>
  onReady?: (handle: PlayerHandle) => void
  /** Each time that playback runs: after the start, a pause, a seek or a wait. */
  onStartPlaying?: () => void
  onLoad?: () => void
  onEnd?: () => void
  /** Whether an error follows one that was reported, without a picture in between. */
  isErrorKnown?: () => boolean
  onError?: (error: PlayerError) => void
}
