/*
 * Picks what stands in a button's icon position: a custom icon first, then a spinner while
 * loading, then the normal icon, or nothing. Icon and spinner take their size from the same font
 * size class, so swapping them keeps the size.
 */
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import type { ReactNode } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { ActivityIndicator } from '../../focus/primitives'
import { Icon } from '../icons/Icon'

export type ButtonIconProps = {
  icon?: IconDefinition
  /** Replaces the icon and the spinner. */
  customIcon?: ReactNode
  isLoading?: boolean
}

type Props = ButtonIconProps & { color: string; spinnerColor?: string; sizeClass?: string }

export function ButtonIcon({ icon, customIcon, isLoading, color, spinnerColor = color, sizeClass = 'text-lg' }: Props) {
  if (customIcon) return customIcon
  if (isLoading) return <ButtonSpinner color={spinnerColor} sizeClass={sizeClass} />
  return icon && <Icon icon={icon} color={color} size={getFontSize(sizeClass)} />
}

/**
 * The passed colour is only the fallback for where `--content-color` is not set.
 */
export const ButtonSpinner = ({ color, sizeClass }: { color: string; sizeClass: string }) => (
  <ActivityIndicator color={`var(--content-color, ${color})`} size={getFontSize(sizeClass)} />
)
