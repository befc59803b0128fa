import { isPhone } from '../../app/device/platform'
import { BetweenDialogs } from '../../app/routes/BetweenDialogs'
import type { DetailsPresentationProps } from '../core/presentation'
import { useIsUprightTablet } from '../trailer/TrailerProvider'
import { DetailsStandardLandscape } from './DetailsStandardLandscape'
import { DetailsStandardPortrait } from './DetailsStandardPortrait'

/** The page of a film, series, course or programme, with its texts and buttons in one column. */
export const DetailsStandard = (props: DetailsPresentationProps) => (
  <BetweenDialogs value={useIsUprightTablet() || isPhone()}>
    {isUpright => (isUpright ? <DetailsStandardPortrait {...props} /> : <DetailsStandardLandscape {...props} />)}
  </BetweenDialogs>
)
