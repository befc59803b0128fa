import { useDeviceStore } from '../../app/stores/deviceStore'
import { DetailsScreenShell } from '../core/DetailsScreenShell'
import type { DetailsPresentationProps } from '../core/presentation'
import { MiracleContent } from './MiracleContent'

/** The page of a film, series, course or programme. The form for phones isn't built yet: they get this one, upright. */
export function DetailsMiracle(props: DetailsPresentationProps) {
  const canShowTrailer = useDeviceStore(state => state.isConnectedToNetwork)
  return (
    <DetailsScreenShell
      contentId={props.contentId}
      onDataReady={props.onDataReady}
      reducerOverrides={{ canShowTrailer }}
    >
      {shell => <MiracleContent {...props} shell={shell} />}
    </DetailsScreenShell>
  )
}
