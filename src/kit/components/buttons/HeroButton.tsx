import { s } from '../../../base/app/layout/sizes'
import { DetailsButton, type DetailsButtonProps } from './DetailsButton'

type Props = Omit<DetailsButtonProps, 'buttonKey' | 'literalText' | 'iconColor' | 'contentColor' | 'progressWidth'>

/** A details button in the hero. Its progress bar has the same width for short and long labels. */
export const HeroButton = (props: Props) => <DetailsButton {...props} progressWidth={s(100)} />
