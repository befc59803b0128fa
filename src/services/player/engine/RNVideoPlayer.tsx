// A player engine that sets its own buffer sizes.
import { isWebTV } from '../../../base/app/device/platform'
import { FAIRPLAY } from '../../../base/host/capabilities'
import { getBufferProfile } from './bufferProfile'
import { EngineView } from './EngineView'
import type { EngineAdapter } from './engineAdapter'
import { mediaCoreSourceOf } from './mediaCoreSource'
import type { PlayerProps } from './playerProps'

const ADAPTER: EngineAdapter = {
  name: 'rn-video',
  errorTypeOf: ({ errorCode }) => errorCode,
  sourceOf(stream, title, props) {
    const { contentProtection: protection, adTags, ...source } = mediaCoreSourceOf(stream, title, props)
    const certificateUrl = protection?.keySystem === FAIRPLAY ? protection.certificateUrl : undefined
    return {
      ...source,
      contentProtection: protection && { ...protection, certificateUrl },
      adTags: isWebTV() ? undefined : adTags?.slice(0, 1),
    }
  },
  streamingOptions: stream => ({
    buffer: stream && getBufferProfile(stream.contentType, stream.lowLatencyMode),
  }),
}

export const RNVideoPlayer = (props: PlayerProps) => <EngineView {...props} adapter={ADAPTER} />
