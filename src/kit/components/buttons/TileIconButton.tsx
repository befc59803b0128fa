import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import type { ReactNode } from 'react'
import { s } from '../../../base/app/layout/sizes'
import { a11yProps } from '../../../base/app/testId'
import type { ButtonKey } from '../../styles/elementStyles'
import { ButtonFrame, type ButtonFrameProps } from './ButtonFrame'
import { ButtonIcon } from './ButtonIcon'
import { type ButtonStyling, buttonLook } from './buttonLook'

type Props = Pick<ButtonFrameProps, 'onPress' | 'hasPreferredFocus' | 'disabled'> & {
  styling: ButtonStyling
  buttonKey?: ButtonKey
  icon?: IconDefinition
  customIcon?: ReactNode
  /** Text key of the accessibility label. */
  labelKey?: string
  idParts: readonly (string | number)[]
  size?: number
  iconSize?: string
  marginLeft?: number
}

export function TileIconButton(props: Props) {
  const { styling, buttonKey = 'button_3rd', icon, customIcon, labelKey, idParts, ...others } = props
  const { size = s(46), iconSize, marginLeft = s(10), ...press } = others
  const { box, color } = buttonLook(styling, buttonKey)
  return (
    <ButtonFrame {...press} {...a11yProps(idParts, labelKey)} style={[box, { width: size, height: size, marginLeft }]}>
      <ButtonIcon icon={icon} customIcon={customIcon} color={color} sizeClass={iconSize} />
    </ButtonFrame>
  )
}
