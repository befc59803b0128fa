import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { type Style, toCss } from '../../focus/style'

type Props = {
  icon: IconDefinition
  color?: string
  size: number
  /** The accessible name. Without it, screen readers skip the icon. */
  label?: string
  style?: Style
  testID?: string
}

/** Inside a control that changes its text colour with the focus, the icon takes that colour. */
export function Icon({ icon, color, size, label, style, testID }: Props) {
  // In the built application, icons of the icon set have only these fields (see tools/iconPathsPlugin.mjs).
  const [width, height, , , path] = icon.icon
  return (
    <svg
      data-testid={testID}
      role={label && 'img'}
      aria-label={label}
      aria-hidden={!label}
      width={size}
      height={size}
      viewBox={`0 0 ${width} ${height}`}
      style={{
        flexShrink: 0,
        // A box with a fractional size could clip the edge of the icon.
        overflow: 'visible',
        fill: color ? `var(--content-color, ${color})` : 'var(--content-color, currentColor)',
        ...toCss(style),
      }}
    >
      <path d={path as string} />
    </svg>
  )
}
