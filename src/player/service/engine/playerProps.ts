import type { CSSProperties, ReactNode, RefObject } from 'react'
import type { AbrStrategy } from '../media/mediaTypes'
import type { PlayerHandle } from './playerHandle'
import type { StreamSource } from './streamSource'

export type PlayerError = { error: string; type: string }

/** What every engine takes. */
export type PlayerProps = {
  /** None stops playback. */
  stream: StreamSource | undefined
  /** Ads, the subtitles and thumbnails beside the stream, and a report of the viewing: all that a trailer lacks. */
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
  /** Absent: it fills its parent. */
  style?: CSSProperties
  children?: ReactNode
  handle?: RefObject<PlayerHandle | null>
  onReady?: (handle: PlayerHandle) => void
  /** Each time that playback runs: after the start, a pause, a seek or a wait. */
  onStartPlaying?: () => void
  onLoad?: () => void
  onEnd?: () => void
  /** Whether an error follows one that was reported, without much of a picture in between. */
  isErrorKnown?: () => boolean
  onError?: (error: PlayerError) => void
}
