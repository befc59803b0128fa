import { isPhone } from '../../app/device/platform'
import type { DetailsPresentationProps } from '../core/presentation'
import { useIsUprightTablet } from '../trailer/TrailerProvider'
import { DetailsStandardLandscape } from './DetailsStandardLandscape'
import { DetailsStandardPortrait } from './DetailsStandardPortrait'

/** The page of a film, series, course or programme, with its texts and buttons in one column. */
export function DetailsStandard(props: DetailsPresentationProps) {
  const Form = useIsUprightTablet() || isPhone() ? DetailsStandardPortrait : DetailsStandardLandscape
  return <Form {...props} />
}
