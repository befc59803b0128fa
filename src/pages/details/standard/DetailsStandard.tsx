import { isPhone } from '../../../base/app/device/platform'
import { DeferWhileDialogOpen } from '../../../base/app/routes/DeferWhileDialogOpen'
import type { DetailsPresentationProps } from '../core/presentation'
import { useIsPortraitTablet } from '../trailer/TrailerProvider'
import { DetailsStandardLandscape } from './DetailsStandardLandscape'
import { DetailsStandardPortrait } from './DetailsStandardPortrait'

/** A details page with its texts and buttons in one column. */
export const DetailsStandard = (props: DetailsPresentationProps) => (
  <DeferWhileDialogOpen value={useIsPortraitTablet() || isPhone()}>
    {isPortrait => (isPortrait ? <DetailsStandardPortrait {...props} /> : <DetailsStandardLandscape {...props} />)}
  </DeferWhileDialogOpen>
)
