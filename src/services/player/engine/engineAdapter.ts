import type { MediaCoreError, MediaCoreSource } from '../media/mediaTypes'
import type { StreamingOptions } from '../media/streaming'
import type { PlayerMetadata } from './metadata'
import type { PlayerProps } from './playerProps'
import type { StreamSource } from './streamSource'

export type PlayerEngine = 'theo' | 'rn-video'

/** The differences between the two player engines. */
export type EngineAdapter = {
  name: PlayerEngine
  sourceOf(stream: StreamSource, title: PlayerMetadata | undefined, props: PlayerProps): MediaCoreSource
  streamingOptions(stream: StreamSource | undefined, props: PlayerProps): StreamingOptions
  /** The error's code for the viewer and for error reports. */
  errorTypeOf(error: MediaCoreError): string
}
