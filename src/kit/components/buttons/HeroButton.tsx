import { s } from '../../../base/app/layout/sizes'
import { DetailsButton, type DetailsButtonProps } from './DetailsButton'

type Props = Omit<DetailsButtonProps, 'buttonKey' | 'literalText' | 'iconColor' | 'contentColor' | 'progressWidth'>

/** A details button whose progress bar has a fixed width. */
export const HeroButton = (props: Props) => <DetailsButton {...props} progressWidth={s(100)} />
