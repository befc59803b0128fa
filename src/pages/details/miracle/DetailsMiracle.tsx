import { isPhone } from '../../../base/app/device/platform'
import { DetailsScreenShell } from '../core/DetailsScreenShell'
import type { DetailsPresentationProps } from '../core/presentation'
import { TrailerProvider } from '../trailer/TrailerProvider'
import { DetailsMiraclePortrait } from './DetailsMiraclePortrait'
import { MiracleContent } from './MiracleContent'

/** A details page with a large background image. */
export function DetailsMiracle(props: DetailsPresentationProps) {
  if (isPhone()) return <DetailsMiraclePortrait {...props} />
  return (
    <DetailsScreenShell contentId={props.contentId} onDataReady={props.onDataReady}>
      {shell => (
        <TrailerProvider data={shell.data} screenName={shell.screenName} isDialogOpen={shell.isDialogOpen}>
          <MiracleContent {...props} shell={shell} />
        </TrailerProvider>
      )}
    </DetailsScreenShell>
  )
}
