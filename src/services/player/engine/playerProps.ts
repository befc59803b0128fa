import type { CSSProperties, ReactNode, RefObject } from 'react'
import type { AbrStrategy } from '../media/mediaTypes'
import type { PlayerHandle } from './playerHandle'
import type { StreamSource } from './streamSource'

/** `status`: as in `MediaCoreError`. */
export type PlayerError = { error: string; type: string; status?: number }

/** The props of both player engines. */
export type PlayerProps = {
  /** Undefined stops playback. */
  stream: StreamSource | undefined
  /** Enables ads, side-loaded subtitles and thumbnails. Trailers have none of these. */
  adsEnabled?: boolean
  /** The player is hidden and only provides audio. */
  audioMode?: boolean
  /** Starts muted. */
  audioDisabled?: boolean
  /**
   * The player writes to no store, sends no reports and doesn't use the event bus. Set for previews, trailers and
   * vertical videos.
   */
  isolated?: boolean
  autoplay?: boolean
  forbidPip?: boolean
  disableBackgroundAudio?: boolean
  /** Overrides the descriptor's setting. */
  abrStrategy?: AbrStrategy
  /** In seconds. */
  targetBuffer?: number
  /** By default the player fills its parent. */
  style?: CSSProperties
  children?: ReactNode
  handle?: RefObject<PlayerHandle | null>
  onReady?: (handle: PlayerHandle) => void
  /** Called each time that playback starts or continues, also after a pause, a seek or a stall. */
  onStartPlaying?: () => void
  onLoad?: () => void
  onEnd?: () => void
  onError?: (error: PlayerError) => void
}
