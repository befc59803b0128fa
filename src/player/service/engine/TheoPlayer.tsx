// The engine of every descriptor that names no other.
import { appStore } from '../../../app/stores/appStore'
import { EngineView } from './EngineView'
import type { EngineFace } from './engineFace'
import { mapCmsAbrStrategy, mediaSourceOf } from './mediaSourceOf'
import type { PlayerProps } from './playerProps'

const FACE: EngineFace = {
  name: 'theo',
  errorPrefix: 'error - ',
  errorTypeOf: ({ errorCode }) => `ERROR - ${errorCode}`,
  sourceOf: mediaSourceOf,
  streamingOptions: (_stream, { targetBuffer, abrStrategy }) => ({
    targetBuffer,
    abrStrategy: abrStrategy ?? mapCmsAbrStrategy(appStore.getState().application.settings?.abr_strategy),
  }),
}

export const TheoPlayer = (props: PlayerProps) => <EngineView {...props} face={FACE} />
