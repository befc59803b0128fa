// The default engine.
import { appStore } from '../../../base/app/stores/appStore'
import { EngineView } from './EngineView'
import type { EngineAdapter } from './engineAdapter'
import { mapCmsAbrStrategy, mediaCoreSourceOf } from './mediaCoreSource'
import type { PlayerProps } from './playerProps'

const ADAPTER: EngineAdapter = {
  name: 'theo',
  errorTypeOf: ({ errorCode }) => `ERROR - ${errorCode}`,
  sourceOf: mediaCoreSourceOf,
  streamingOptions: (_stream, { targetBuffer, abrStrategy }) => ({
    targetBuffer,
    abrStrategy: abrStrategy ?? mapCmsAbrStrategy(appStore.getState().application.settings?.abr_strategy),
  }),
}

export const TheoPlayer = (props: PlayerProps) => <EngineView {...props} adapter={ADAPTER} />
