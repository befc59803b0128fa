import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { type Style, toCss } from '../../focus/style'

type Props = {
  icon: IconDefinition
  color?: string
  size: number
  /** What it says where no text does. */
  label?: string
  style?: Style
  testID?: string
}

/** A glyph of the icon set or of `glyphs.ts`. Inside a focused element that recolours its content it takes that colour. */
export function Icon({ icon, color, size, label, style, testID }: Props) {
  // The built application knows no more of an icon than this (see tools/iconPathsPlugin.mjs).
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
        // A box of a broken number of pixels would shave the glyph's edge.
        overflow: 'visible',
        fill: color ? `var(--content-color, ${color})` : 'var(--content-color, currentColor)',
        ...toCss(style),
      }}
    >
      <path d={path as string} />
    </svg>
  )
}
