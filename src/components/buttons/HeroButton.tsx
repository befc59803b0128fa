import { s } from '../../app/layout/sizes'
import { DetailsButton, type DetailsButtonProps } from './DetailsButton'

type Props = Omit<DetailsButtonProps, 'buttonKey' | 'literalText' | 'iconColor' | 'contentColor' | 'progressWidth'>

/** A details button in the hero, where short labels have a bar of the same length as long ones. */
export const HeroButton = (props: Props) => <DetailsButton {...props} progressWidth={s(100)} />
