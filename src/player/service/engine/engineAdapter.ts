import type { MediaCoreError, MediaCoreSource } from '../media/mediaTypes'
import type { StreamingOptions } from '../media/streaming'
import type { PlayerMetadata } from './metadata'
import type { PlayerProps } from './playerProps'
import type { StreamSource } from './streamSource'

export type PlayerEngine = 'theo' | 'rn-video'

/** All in which the two engines that a descriptor can name differ. */
export type EngineAdapter = {
  name: PlayerEngine
  sourceOf(stream: StreamSource, title: PlayerMetadata | undefined, props: PlayerProps): MediaCoreSource
  streamingOptions(stream: StreamSource | undefined, props: PlayerProps): StreamingOptions
  /** What the player's error box shows above the message. */
  errorTypeOf(error: MediaCoreError): string
  /** How the operator's reports of an error begin. */
  errorPrefix: string
}
