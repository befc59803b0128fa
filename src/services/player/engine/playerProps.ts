import type { CSSProperties, ReactNode, RefObject } from 'react'
import type { AbrStrategy } from '../media/mediaTypes'
import type { PlayerHandle } from './playerHandle'
import type { StreamSource } from './streamSource'

/** `status`: an HTTP status. 0 stands for a missing response. */
export type PlayerError = { error: string; type: string; status?: number }

/** The props of both player engines. */
export type PlayerProps = {
  /** Undefined stops playback. */
  stream: StreamSource | undefined
  /** Enables ads, side-loaded subtitles and thumbnails. */
  adsEnabled?: boolean
  /** The stream is played for its audio. */
  audioMode?: boolean
  /** Starts muted. */
  audioDisabled?: boolean
  /** The player doesn't publish its state to the player store and the event bus. */
  isolated?: boolean
  autoplay?: boolean
  forbidPip?: boolean
  disableBackgroundAudio?: boolean
  /** Ignored by `RNVideoPlayer`. */
  abrStrategy?: AbrStrategy
  /** In seconds. Ignored by `RNVideoPlayer`. */
  targetBuffer?: number
  /** By default the player fills its parent. */
  style?: CSSProperties
  children?: ReactNode
  handle?: RefObject<PlayerHandle | null>
  onReady?: (handle: PlayerHandle) => void
  /** Also called when playback continues after a stall. */
  onStartPlaying?: () => void
  onLoad?: () => void
  onEnd?: () => void
  onError?: (error: PlayerError) => void
}
